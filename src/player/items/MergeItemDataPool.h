// A weighted choice of items, as one cell of a table: "1|1002|5:10;2|101551|1:3;-1:30". The entry
// -1 is a blank.
#pragma once

#include <string_view>
#include <vector>

#include "tables/items/MergeItemData.h"

class MergeItemDataPool {
public:
    explicit MergeItemDataPool(std::string_view text);
    // None for a blank, and for a pool without entries. The first entry has one chance more than
    // its weight.
    const MergeItemData* RandomItem() const;

    struct Entry {
        MergeItemData item;
        bool isBlank = false;
        int weight = 0;
    };
    const std::vector<Entry>& Entries() const { return entries; }
    int MaxExclusive() const { return maxExclusive; }  // 0 when the text was malformed

private:
    std::vector<Entry> entries;
    int maxExclusive = 0;
};
