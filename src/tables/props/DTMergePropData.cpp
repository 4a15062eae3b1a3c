/*
 * Turns the raw columns of a prop row into usable answers, and finds rows by id, by a mark or by
 * instrument series. TableChoices decides which of two columns counts for the custom text and for
 * the bubble prices. Lists inside a text are split anew at each call, and nothing of them is kept.
 * The rows handed out are pointers into mergePropData, so they hold only as long as that list is
 * not changed.
 */
#include "tables/props/DTMergePropData.h"

#include <charconv>

#include "engine/base/Lists.h"
#include "framework/core/Log.h"
#include "framework/util/Split.h"
#include "tables/fronts/DynamicAtlases.h"
#include "tables/fronts/TableChoices.h"
#include "tables/items/MergeItemData.h"
#include "tables/reading/Cells.h"

FIELDS_OF(MergePropData, ID, PropName, PropDescription, Atlas, AssetName,
          propType | Named("PropType"), Series, Level, Source, SalePrice, RecycleValue,
          ProductionType, customString, customString_IAP, unlock, bubblePossibilityString, buy,
          sale, buy_ABTest, sale_ABTest, adBuy, banSplit, rareItem, mustDropBubble, canAutoMerge,
          canPutBackToRewardArea, useSteamEffect, skip, dynamicAtlasKey)

const std::string& MergePropData::CustomString() const {
    // Code that reads the custom text should come through here, as the reward, key and Names
    // methods do. An empty customString_IAP is returned as it is, without falling back to
    // customString.
    return TableChoices::Get().PlayerIsIAPScheme() ? customString_IAP : customString;
}
int MergePropData::DiaBuyPropBuy() const {
    // The same switch decides in DiaBuyPropSale, so the price and the sale price come from the
    // same pair of columns.
    return TableChoices::Get().UseDiaBuyPropABTestColumns() ? buy_ABTest : buy;
}
int MergePropData::DiaBuyPropSale() const {
    return TableChoices::Get().UseDiaBuyPropABTestColumns() ? sale_ABTest : sale;
}

std::vector<MergeItemData> MergePropData::RewardWhenMergeList() const {
    std::vector<MergeItemData> items;
    // Other kinds use the custom text for other things, such as the chests that a key opens, so it
    // is read as rewards for these two kinds only.
    const bool canReward =
        propType == PropType::DefaultProp_1 || propType == PropType::BattleBoardRewardProp_121;
    if (canReward && !CustomString().empty())
        MergeItemData::ParseMergeItemDataList(CustomString(), items);
    return items;
}

// A name without "_" is used whole, since substr then gets npos as its length: "Oven" also gives
// "SFX_Oven_Making".
std::string MergePropData::SoundOfWork() const {
    return "SFX_" + AssetName.substr(0, AssetName.find('_')) + "_Making";
}

std::string MergePropData::GetAtlasName() const {
    if (Atlas.empty()) return "PropAtlas";
    return DynamicAtlases::Get().Resolve(Atlas, dynamicAtlasKey);
}

std::vector<int> MergePropData::SourceIntList() const {
    return Cells::Ints(Source, {"MergePropData", ID, "Source"});
}

std::vector<float> MergePropData::BubblePossibilities() const {
    std::vector<float> chances;
    for (const std::string_view piece : Split(bubblePossibilityString, ';')) {
        float chance = 0;
        const char* end = piece.data() + piece.size();
        // The number must fill the whole piece: "0.5x" stops at the x and is reported. An empty
        // piece needs its own test, because there the reading stops at once, which is also the
        // end.
        if (std::from_chars(piece.data(), end, chance).ptr == end && !piece.empty()) {
            chances.push_back(chance);
        } else {
            CellPlace("MergePropData", ID, "bubblePossibilityString").Report(piece, "no number");
        }
    }
    return chances;
}

bool MergePropData::MatchesMultiUseKeyChest(int chestID, int boardType) const {
    constexpr int ColossalBoard = 10;
    // Board and kind are tested first, so the custom text is only read as a list of chests when it
    // belongs to such a key.
    if (boardType != ColossalBoard || propType != PropType::MultiUseKey_36) return false;
    const std::vector<int> chests =
        Cells::Ints(CustomString(), {"MergePropData", ID, "customString"});
    return Contains(chests, chestID);
}

const MergePropData* DTMergePropData::GetDataRow(int id, bool skipNotFoundError) const {
    // Rows that are switched off never enter the index, so they look just like unknown ids. The
    // index is remade only when the number of rows changes; a change of skip or ID alone is not
    // noticed.
    const MergePropData* found = index.Find(
        mergePropData, id, [](const MergePropData& row) { return row.ID; },
        [](const MergePropData& row) { return row.skip <= 0; });
    if (!found && !skipNotFoundError) Log::Error("{0} Not Found In DTMergePropData", id);
    return found;
}

namespace {
// Rows are chosen by the given mark alone, in table order; skip plays no part here.
std::vector<const MergePropData*> RowsWith(const std::vector<MergePropData>& rows,
                                           int MergePropData::*mark) {
    std::vector<const MergePropData*> marked;
    for (auto& row : rows)
        if (row.*mark > 0) marked.push_back(&row);
    return marked;
}
}  // namespace

std::vector<const MergePropData*> DTMergePropData::GetCanAutoMergePropList() const {
    return RowsWith(mergePropData, &MergePropData::canAutoMerge);
}
std::vector<const MergePropData*> DTMergePropData::GetCanAutoMergePropList_OnlyPart() const {
    return RowsWith(mergePropData, &MergePropData::canPutBackToRewardArea);
}

// Called once for each usable row of the series, in table order. With levels 1 to 6 in order and 2
// and 5 owned, chosen goes from 2 to 4 to 5. With only 2 owned it ends at 4, as the usual level is
// taken whether owned or not.
void DTMergePropData::InstrumentSearch::Look(const MergePropData& row, bool has) {
    constexpr int UsualLevel = 4;
    if (row.Level == UsualLevel) chosen = &row;
    if (!has) {
        fallback = &row;
    } else if (row.Level > highestLevel) {
        chosen = &row;
        highestLevel = row.Level;
    }
}
// The fallback, the last row that the player lacks, counts only when there is neither a level 4
// nor an owned row. Null means that no row was looked at.
const MergePropData* DTMergePropData::InstrumentSearch::End(int instrumentType) const {
    if (!chosen && !fallback)
        Log::Error("instrumentType {0} Not Found In DTMergePropData", instrumentType);
    return chosen ? chosen : fallback;
}
