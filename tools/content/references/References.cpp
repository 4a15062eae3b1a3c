#include "References.h"

#include "../Phrase.h"
#include "tables/items/MergeItemData.h"

namespace content {

References::References(Compiler& compiler) : props(compiler), items(compiler), compiler(compiler) {
    for (const MergePropData& prop : props->mergePropData) {
        if (prop.skip > 0) continue;
        propOf.try_emplace(prop.ID, &prop);
        if (prop.Series > 0) propsOf[prop.Series].push_back(prop.ID);
    }
    for (auto& [series, ids] : propsOf)
        std::ranges::stable_sort(ids, {}, [this](int id) { return propOf[id]->Level; });
    for (const DTMergeItemData& item : items->mergeItemData) itemIDs.insert(item.ID);
}

void References::Error(Place place, std::string_view column, const std::string& text) const {
    place.cell = column;
    compiler.Errors().Error(place, text);
}

const MergePropData* References::FindProp(int id) const {
    const auto found = propOf.find(id);
    return found == propOf.end() ? nullptr : found->second;
}

const MergePropData* References::Prop(int id, const Place& place, std::string_view column) const {
    const MergePropData* prop = FindProp(id);
    if (!prop) Error(place, column, "there is no prop " + std::to_string(id));
    return prop;
}

const std::vector<int>& References::SeriesOf(int series) const {
    static const std::vector<int> none;
    const auto found = propsOf.find(series);
    return found == propsOf.end() ? none : found->second;
}

void References::Term(const std::string& term, const Place& place, std::string_view column) const {
    if (!compiler.Offers().terms.contains(term))
        Error(place, column, "there is no text for \"" + term + "\"");
}

void References::Picture(const std::string& address, const Place& place,
                         std::string_view column) const {
    if (!compiler.Offers().pictures.contains(address))
        Error(place, column, "there is no picture " + address);
}

void References::Items(const std::string& text, const Place& place, std::string_view column) const {
    std::vector<MergeItemData> given;
    MergeItemData::ParseMergeItemDataList(text, given);
    for (const MergeItemData& item : given) {
        if (item.itemNum < 1)
            Error(place, column, "\"" + text + "\" is no list of items");
        else if (item.IsMergeProp())
            Prop(item.itemID, place, column);
        else if (item.itemType == static_cast<int>(MergeItemDataType::Item) &&
                 !itemIDs.contains(item.itemID))
            Error(place, column, "there is no item " + std::to_string(item.itemID));
    }
}

std::vector<std::pair<int, int>> References::Pairs(const std::string& text, const Place& place,
                                                   std::string_view column) const {
    std::vector<std::pair<int, int>> pairs;
    if (text.empty()) return pairs;
    for (const std::string_view piece : Split(text, ';')) {
        const auto numbers = Split(piece, '|');
        const auto first = ParseNumber(numbers[0]);
        const auto second = numbers.size() == 2 ? ParseNumber(numbers[1]) : std::nullopt;
        if (first && second)
            pairs.emplace_back(static_cast<int>(*first), static_cast<int>(*second));
        else
            Error(place, column,
                  "\"" + std::string(piece) + "\" is not two numbers with | between");
    }
    return pairs;
}

void References::Sound(const std::string& name, const Place& place, std::string_view column) const {
    if (!compiler.Offers().sounds.contains(name)) Error(place, column, "there is no sound " + name);
}

}  // namespace content
