// Props and items themselves, what can lie on them, and the first board.
#include "References.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/cooking/PropOrigins.h"
#include "tables/generators/DTMergePropGenerateData.h"
#include "tables/props/DTLevelGoodsIllustrated.h"
#include "tables/props/DTLevelItemEffect.h"
#include "tables/props/DTMergeAttachmentData.h"
#include "tables/props/DTMergeLevelGoodsCollect.h"
#include "tables/props/DTMergeLevelInit.h"
#include "tables/props/DTMergePropMergeData.h"

namespace content {

namespace {

// Merging into the prop of the n-th level sounds a step higher than into the one before.
constexpr int HighestMergeSound = 11;

// Checks what one prop refers to: its texts, picture, sources and sounds. Props of a series are
// also checked for their place in it.
void CheckProp(const MergePropData& prop, const References& known, const Place& place) {
    known.Term(prop.PropName, place, "PropName");
    // The word "null" in the table stands for a prop without a description, so it is not looked up
    // as a term.
    if (prop.PropDescription != "null") known.Term(prop.PropDescription, place, "PropDescription");
    // The pictures of events change with the event.
    if (!prop.Atlas.starts_with("Dynamic_"))
        known.Picture((prop.Atlas.empty() ? "PropAtlas" : prop.Atlas) + "[" + prop.AssetName + "]",
                      place, "AssetName");
    for (const int source : prop.SourceIntList()) known.Prop(source, place, "Source");
    if (prop.IsCookingInstrument()) known.Sound(prop.SoundOfWork(), place, "AssetName");
    // A prop outside any series has no levels to compare and no merge sound.
    if (prop.Series < 1) return;

    const std::vector<int>& series = known.SeriesOf(prop.Series);
    const auto own = std::ranges::find(series, prop.ID) - series.begin();
    // The position in the series has to match the level: the third prop listed must be of level 3.
    // A gap or a repeated level shifts those behind it, so one mistake can be reported at several
    // props.
    if (own + 1 != prop.Level)
        known.Error(
            place, "Level",
            "the levels of series " + std::to_string(prop.Series) + " do not go 1, 2, 3 ...");
    if (prop.ID == series.back() && known.SpeaksOfMerging(prop.PropDescription))
        known.Error(place, "PropDescription",
                    "the last of a chain cannot be merged, as this text says");
    // Level 2 needs merge_1 and level 12 needs merge_11, which all higher levels share. Nothing
    // merges into level 1, so it needs no sound.
    if (prop.Level > 1)
        known.Sound("merge_" + std::to_string(std::min(prop.Level - 1, HighestMergeSound)), place,
                    "Level");
}

// The storage sorts by the prop book, apart from tools, boxes and what is collected.
bool IsSortedByBook(PropType type) {
    // Depends on the order of the enum: AddTimesProp_15 and every type after it are left out, so a
    // new type added at the end is not expected in the book.
    return type < PropType::AddTimesProp_15 && type != PropType::Box_10 &&
           type != PropType::DynamicBox_14 && type != PropType::CollectaleProp_9;
}

// Checks both directions: first that each row of the book points to things that exist, then that
// each prop that belongs in the book has a row there.
void CheckBook(Compiler& compiler, const References& known) {
    const TableSheets<DTLevelGoodsIllustrated> book(compiler);
    book.Each("levelGoodsIllustratedData", book->levelGoodsIllustratedData,
              [&](const LevelGoodsIllustrated& row, const Place& place) {
                  known.Prop(row.goodsID, place, "goodsID");
                  known.Items(row.reward, place, "reward");
                  const MergePropData* prop = known.FindProp(row.goodsID);
                  // A classification given in the row wins over the series of the prop. It is also
                  // used when the prop is unknown, which keeps the null pointer from being read.
                  const int chain =
                      row.CustomClassifyID > 0 || !prop ? row.CustomClassifyID : prop->Series;
                  // Dishes take their heading from other terms than the rest: chain 3 needs
                  // "cuisine_name3" for a dish and "seriesname_3" otherwise.
                  const bool isDish = row.label == DTLevelGoodsIllustrated::DishesLabel;
                  if (chain > 0 && row.skip <= 0)
                      known.Term((isDish ? "cuisine_name" : "seriesname_") + std::to_string(chain),
                                 place, "CustomClassifyID");
              });
    // Without any rows, the check below would report every sorted prop as missing.
    if (book->levelGoodsIllustratedData.empty()) return;
    known.props.Each("mergePropData", known.props->mergePropData,
                     [&](const MergePropData& prop, const Place& place) {
                         // Props of event boards, which have atlases of their own, stand in their events' books.
                         if (prop.skip <= 0 && prop.Atlas.empty() &&
                             IsSortedByBook(prop.propType) &&
                             !book->GetLevelGoodsIllustratedData(prop.ID))
                             known.Error(place, "ID", "the prop book has no place for it");
                     });
}

// Checks the props and attachments that lie on the board at the start. The attachments are passed
// in because CheckProps has already loaded them.
void CheckFirstBoard(Compiler& compiler, const References& known,
                     const DTMergeAttachmentData& attachments) {
    constexpr std::size_t BoardRows = 9;
    const TableSheets<DTMergeLevelInit> boards(compiler);
    const auto check = [&](const MergeLevelInitData& row, const Place& place) {
        for (auto& cell : row.Cells()) {
            // Only ids above 0 are looked up; in a cell, 0 or less means that nothing of this kind
            // lies there.
            if (cell.propID > 0) known.Prop(cell.propID, place, "Column");
            if (cell.attachmentID > 0 && !attachments.GetDataRow(cell.attachmentID))
                known.Error(place, "Column",
                            "there is no attachment " + std::to_string(cell.attachmentID));
        }
    };
    // The overriding sheet goes through the same checks, and each sheet is held to the 9 rows by
    // itself.
    for (auto& [sheet, rows] :
         {std::pair("mergeLevelInitData", &boards->mergeLevelInitData),
          std::pair("mergeLevelInitDataOverrider", &boards->mergeLevelInitDataOverrider)}) {
        boards.Each(sheet, *rows, check);
        if (rows->size() > BoardRows) known.Error({sheet, 0, {}}, "", "the board has only 9 rows");
    }
}

}  // namespace

// Runs all checks on props and items. Mistakes are reported through `known` and do not stop the
// run, so one pass shows them all.
void CheckProps(Compiler& compiler, const References& known) {
    const TableSheets<DTMergeLevelGoodsCooking> recipes(compiler);
    const TableSheets<DTMergePropGenerateData> conversions(compiler);
    // Built once, ahead of the loop, because the search for circles follows sources, recipes and
    // conversions across all props.
    PropOrigins origins(*known.props, *recipes, &*conversions);
    known.props.Each("mergePropData", known.props->mergePropData,
                     [&](const MergePropData& prop, const Place& place) {
                         // Skipped props are not checked themselves, though other rows may still
                         // refer to them.
                         if (prop.skip > 0) return;
                         CheckProp(prop, known, place);
                         // A prop that can only be traced back to itself is reported along with
                         // the circle that was found.
                         if (const auto circle = origins.FindCircle(prop.ID))
                             known.Error(place, "Source", "these lead to each other: " + *circle);
                     });

    CheckBook(compiler, known);

    const TableSheets<DTMergePropMergeData> routes(compiler);
    routes.Each("propMergeData", routes->propMergeData,
                [&](const PropMergeData& route, const Place& place) {
                    // The ID of a route is the number of a series, not of a prop, so it is good
                    // when that series has at least one member.
                    if (known.SeriesOf(route.ID).empty())
                        known.Error(place, "ID", "no prop is of this series");
                });

    const TableSheets<DTMergeAttachmentData> attachments(compiler);
    attachments.Each("mergeAttachmentData", attachments->mergeAttachmentData,
                     [&](const MergeAttachmentData& row, const Place& place) {
                         // Attachments without an atlas of their own are drawn from PropAtlas; for
                         // those that name one, the picture is not checked here.
                         if (row.Atlas.empty())
                             known.Picture("PropAtlas[" + row.AssetName + "]", place, "AssetName");
                     });
    CheckFirstBoard(compiler, known, *attachments);

    const TableSheets<DTMergeLevelGoodsCollect> collect(compiler);
    collect.Each("levelGoodsCollectData", collect->levelGoodsCollectData,
                 [&](const LevelGoodsCollectData& row, const Place& place) {
                     const MergePropData* prop = known.Prop(row.goodsID, place, "goodsID");
                     // The checks below read the type and texts of the prop, so they need one that
                     // exists.
                     if (!prop) return;
                     // The item id is wrapped in the form that Items reads: id 5 becomes "1|5|1".
                     // Only collectable props have their item checked.
                     if (prop->propType == PropType::CollectaleProp_9)
                         known.Items("1|" + std::to_string(row.itemId) + "|1", place, "itemId");
                     // The name and the description are both compared with the amount in the row,
                     // so that a text cannot promise another number than the table gives.
                     known.Amount(prop->PropName, row.amount, true);
                     // "Two merged are worth more": words count nothing there.
                     known.Amount(prop->PropDescription, row.amount, false);
                 });
    const TableSheets<DTLevelItemEffect> effects(compiler);
    effects.Each("levelItemEffectData", effects->levelItemEffectData,
                 [&](const LevelItemEffectData& row, const Place& place) {
                     known.Prop(row.goodsID, place, "goodsID");
                 });

    // Items follow the same rule as props: icons that begin with "Dynamic_" are left out, and all
    // others must be in ItemAtlas.
    known.items.Each("mergeItemData", known.items->mergeItemData,
                     [&](const DTMergeItemData& item, const Place& place) {
                         known.Term(item.name, place, "name");
                         known.Term(item.describe, place, "describe");
                         if (!item.icon.starts_with("Dynamic_"))
                             known.Picture("ItemAtlas[" + item.icon + "]", place, "icon");
                     });
}

}  // namespace content
