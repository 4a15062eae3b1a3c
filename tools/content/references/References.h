// What sheets may name, and how a missing one is said.
#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "tables/items/DTMergeItem.h"
#include "tables/props/DTMergePropData.h"

#include "TableSheets.h"

namespace content {

class References {
public:
    explicit References(Compiler& compiler);

    const TableSheets<DTMergePropData> props;
    const TableSheets<DTMergeItem> items;

    // None, with an error, when there is no such prop.
    const MergePropData* Prop(int id, const Place& place, std::string_view column) const;
    const MergePropData* FindProp(int id) const;
    const std::vector<int>& SeriesOf(int series) const;  // its props by level
    void Term(const std::string& term, const Place& place, std::string_view column) const;
    // The numbers that its texts name must be this amount; one of seconds may be told in minutes or
    // hours. Spelt out ("Two Coins") they count too, if `asWords`.
    void Amount(const std::string& term, int amount, bool asWords) const;
    // Whether one of its texts speaks of merging.
    bool SpeaksOfMerging(const std::string& term) const;
    void Picture(const std::string& address, const Place& place, std::string_view column) const;
    // "2|101551|1;1|1002|5": all that can be given.
    void Items(const std::string& text, const Place& place, std::string_view column) const;

    // "101580|8;101581|2".
    std::vector<std::pair<int, int>> Pairs(const std::string& text, const Place& place,
                                           std::string_view column) const;
    void Sound(const std::string& name, const Place& place, std::string_view column) const;

    void Error(Place place, std::string_view column, const std::string& text) const;

private:
    Compiler& compiler;
    std::map<int, const MergePropData*> propOf;
    std::map<int, std::vector<int>> propsOf;
    std::set<int> itemIDs;
};

// The rules, by what they look at.
void CheckProps(Compiler& compiler, const References& known);
void CheckMaking(Compiler& compiler, const References& known);
void CheckTrade(Compiler& compiler, const References& known);

}  // namespace content
