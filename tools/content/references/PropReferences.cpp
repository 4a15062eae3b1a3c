// Props and items themselves, what can lie on them, and the first board.
#include <functional>
#include <optional>

#include "References.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTLevelItemEffect.h"
#include "tables/props/DTMergeAttachmentData.h"
#include "tables/props/DTMergeLevelGoodsCollect.h"
#include "tables/props/DTMergeLevelInit.h"
#include "tables/props/DTMergePropMergeData.h"

namespace content {

namespace {

// Merging into the prop of the n-th level sounds a step higher than into the one before.
constexpr int HighestMergeSound = 11;

void CheckProp(const MergePropData& prop, const References& known, const Place& place) {
    known.Term(prop.PropName, place, "PropName");
    if (prop.PropDescription != "null") known.Term(prop.PropDescription, place, "PropDescription");
    // The pictures of events change with the event.
    if (!prop.Atlas.starts_with("Dynamic_"))
        known.Picture((prop.Atlas.empty() ? "PropAtlas" : prop.Atlas) + "[" + prop.AssetName + "]",
                      place, "AssetName");
    for (const int source : prop.SourceIntList()) known.Prop(source, place, "Source");
    if (prop.Series < 1) return;

    const std::vector<int>& series = known.SeriesOf(prop.Series);
    const auto own = std::ranges::find(series, prop.ID) - series.begin();
    if (own + 1 != prop.Level)
        known.Error(
            place, "Level",
            "the levels of series " + std::to_string(prop.Series) + " do not go 1, 2, 3 ...");
    if (prop.Level > 1)
        known.Sound("merge_" + std::to_string(std::min(prop.Level - 1, HighestMergeSound)), place,
                    "Level");
}

// Follows each prop to what it comes from: the level below it, its sources, its ingredients.
class Origins {
public:
    Origins(Compiler& compiler, const References& known) : known(known), recipes(compiler) {}

    // The way back to the prop itself, "101 < 102 < 101"; none when it ends somewhere.
    std::optional<std::string> FindCircle(int id) {
        if (finished.contains(id)) return std::nullopt;
        const auto open = std::ranges::find(way, id);
        if (open != way.end()) {
            std::string circle;
            for (auto each = open; each != way.end(); ++each)
                circle += std::to_string(*each) + " < ";
            return circle + std::to_string(id);
        }
        way.push_back(id);
        std::optional<std::string> circle;
        for (const int origin : Of(id))
            if (!circle) circle = FindCircle(origin);
        way.pop_back();
        finished.insert(id);
        return circle;
    }

private:
    std::vector<int> Of(int id) const {
        const MergePropData* prop = known.FindProp(id);
        if (!prop) return {};
        std::vector<int> origins = prop->SourceIntList();
        const std::vector<int>& series = known.SeriesOf(prop->Series);
        if (prop->Level > 1 && prop->Level <= static_cast<int>(series.size()))
            origins.push_back(series[prop->Level - 2]);
        if (const auto* recipe = recipes->GetDataRowFromProductID(id))
            origins.insert(origins.end(), recipe->MaterialIDList().begin(),
                           recipe->MaterialIDList().end());
        return origins;
    }

    const References& known;
    const TableSheets<DTMergeLevelGoodsCooking> recipes;
    std::vector<int> way;
    std::set<int> finished;
};

void CheckFirstBoard(Compiler& compiler, const References& known,
                     const DTMergeAttachmentData& attachments) {
    constexpr std::size_t BoardRows = 9;
    const TableSheets<DTMergeLevelInit> boards(compiler);
    const auto check = [&](const MergeLevelInitData& row, const Place& place) {
        for (auto& cell : row.Cells()) {
            if (cell.propID > 0) known.Prop(cell.propID, place, "Column");
            if (cell.attachmentID > 0 && !attachments.GetDataRow(cell.attachmentID))
                known.Error(place, "Column",
                            "there is no attachment " + std::to_string(cell.attachmentID));
        }
    };
    for (auto& [sheet, rows] :
         {std::pair("mergeLevelInitData", &boards->mergeLevelInitData),
          std::pair("mergeLevelInitDataOverrider", &boards->mergeLevelInitDataOverrider)}) {
        boards.Each(sheet, *rows, check);
        if (rows->size() > BoardRows) known.Error({sheet, 0, {}}, "", "the board has only 9 rows");
    }
}

}  // namespace

void CheckProps(Compiler& compiler, const References& known) {
    Origins origins(compiler, known);
    known.props.Each("mergePropData", known.props->mergePropData,
                     [&](const MergePropData& prop, const Place& place) {
                         if (prop.skip > 0) return;
                         CheckProp(prop, known, place);
                         if (const auto circle = origins.FindCircle(prop.ID))
                             known.Error(place, "Source", "these lead to each other: " + *circle);
                     });

    const TableSheets<DTMergePropMergeData> routes(compiler);
    routes.Each("propMergeData", routes->propMergeData,
                [&](const PropMergeData& route, const Place& place) {
                    if (known.SeriesOf(route.ID).empty())
                        known.Error(place, "ID", "no prop is of this series");
                });

    const TableSheets<DTMergeAttachmentData> attachments(compiler);
    attachments.Each("mergeAttachmentData", attachments->mergeAttachmentData,
                     [&](const MergeAttachmentData& row, const Place& place) {
                         if (row.Atlas.empty())
                             known.Picture("PropAtlas[" + row.AssetName + "]", place, "AssetName");
                     });
    CheckFirstBoard(compiler, known, *attachments.operator->());

    const TableSheets<DTMergeLevelGoodsCollect> collect(compiler);
    collect.Each("levelGoodsCollectData", collect->levelGoodsCollectData,
                 [&](const LevelGoodsCollectData& row, const Place& place) {
                     const MergePropData* prop = known.Prop(row.goodsID, place, "goodsID");
                     if (prop && prop->propType == PropType::CollectaleProp_9)
                         known.Items("1|" + std::to_string(row.itemId) + "|1", place, "itemId");
                 });
    const TableSheets<DTLevelItemEffect> effects(compiler);
    effects.Each("levelItemEffectData", effects->levelItemEffectData,
                 [&](const LevelItemEffectData& row, const Place& place) {
                     known.Prop(row.goodsID, place, "goodsID");
                 });

    known.items.Each("mergeItemData", known.items->mergeItemData,
                     [&](const DTMergeItemData& item, const Place& place) {
                         known.Term(item.name, place, "name");
                         known.Term(item.describe, place, "describe");
                         if (!item.icon.starts_with("Dynamic_"))
                             known.Picture("ItemAtlas[" + item.icon + "]", place, "icon");
                     });
}

}  // namespace content
