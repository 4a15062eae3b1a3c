/*
 * Converts items between text and numbers, and maps key ids to the offers they unlock. Table cells
 * go through the constructor, singly or by way of ForEachEntry for lists, while saved strings have
 * their own reader. The two differ on failure: a table cell that fails gives all zeros, a saved
 * string keeps the numbers read so far. The key methods share Numbered and answer -1 for an id
 * outside their range.
 */
#include "tables/items/MergeItemData.h"

#include "engine/base/Format.h"
#include "framework/core/Log.h"
#include "framework/util/Split.h"
#include "framework/util/WholeNumber.h"
#include "tables/fronts/SideBoards.h"

namespace {
void LogFailure(const std::exception& failure, std::string_view text) {
    Log::Error("MergeItemData Parse Failed {0} inputString = {1}", failure.what(), text);
}
void LogError(std::string_view text) {
    Log::Error("MergeItemData Parse Error inputString = {0}", text);
}

template <class Each>
void ForEachEntry(std::string_view text, Each each) {
    // An empty cell means no items, so it must not reach the constructor, which would log it and
    // add an item of zeros.
    if (text.empty()) return;
    for (std::string_view entry : Split(text, ';')) each(MergeItemData(entry));
}
}  // namespace

MergeItemData::MergeItemData(std::string_view text) {
    int numbers[3] = {};
    int count = 0;
    try {
        for (std::string_view piece : Split(text, '|')) {
            numbers[count++] = ReadWholeNumber(piece);
            // Further pieces are ignored; reading on would write past the array.
            if (count == 3) break;
        }
        if (count < 2) LogError(text);
    } catch (const std::exception& failure) {
        LogFailure(failure, text);
        // Drops what was read. If the third number of "1|1002|x" fails, count is already 2, and
        // without this the item would pass for prop 1, 1002 times.
        count = 0;
    }
    // "101551|1" becomes type 2, id 101551, count 1.
    if (count == 2) *this = {MergeItemDataType::MergeProp, numbers[0], numbers[1]};
    if (count == 3) *this = {numbers[0], numbers[1], numbers[2]};
}

std::string MergeItemData::ToString() const {
    return Format("{0}|{1}|{2}", itemType, itemID, itemNum);
}

std::string MergeItemData::ToSaveDataString() const {
    return Format("{0};{1};{2}", itemType, itemID, itemNum);
}

MergeItemData MergeItemData::FromSaveDataString(std::string_view text) {
    std::vector<std::string_view> pieces = SplitAll(text, ';');
    MergeItemData item;
    if (pieces.size() == 1) {
        LogError(text);
        return item;
    }
    // What was read before a failure stays.
    try {
        if (pieces.empty()) throw std::invalid_argument("nothing to read");
        if (pieces.size() == 2) {
            item.itemType = static_cast<int>(MergeItemDataType::MergeProp);
        } else {
            item.itemType = ReadWholeNumber(pieces[0]);
            // With the type removed, id and count stand at 0 and 1 in both the long and the short
            // form.
            pieces.erase(pieces.begin());
        }
        item.itemID = ReadWholeNumber(pieces[0]);
        item.itemNum = ReadWholeNumber(pieces[1]);
    } catch (const std::exception& failure) {
        LogFailure(failure, text);
    }
    return item;
}

void MergeItemData::ParseMergeItemDataList(std::string_view text,
                                           std::vector<MergeItemData>& list) {
    list.clear();
    ForEachEntry(text, [&](MergeItemData item) { list.push_back(item); });
}

void MergeItemData::ParseMergeItemDataListToIntList(std::string_view text, std::vector<int>& ids) {
    ids.clear();
    // A malformed entry adds id 0, so places in the list still match the entries of the cell.
    ForEachEntry(text, [&](MergeItemData item) { ids.push_back(item.itemID); });
}

bool MergeItemData::IsBubbleInSmallBoard() const {
    // The ranges go by id alone, whatever the type. An id between them, such as 600500, is left to
    // the side boards to decide.
    const bool isKnown = IsIn(100500, 100544) || IsIn(300001, 399999) || IsIn(501001, 600000) ||
                         IsIn(601001, 700000) || IsIn(701001, 800000);
    return !isKnown && !SideBoards::Get().IsSideBoardProp(itemID);
}

// Keys whose ids follow each other: the first one gives `first`.
int MergeItemData::Numbered(int from, int to, int first) const {
    // Both ends belong to the range: with 7001, 7017 and 5101, id 7003 gives 5103 and 7018 gives
    // -1.
    return IsIn(from, to) ? itemID - from + first : -1;
}

int MergeItemData::GetSpirePackConfigID() const {
    return IsIAPKey() ? Numbered(SPIRE_PACK_IAP_KEY_1, SPIRE_PACK_IAP_KEY_6, 1) : -1;
}
int MergeItemData::GetTaskPassKey() const {
    // 0 is a valid answer here, so callers must compare with -1.
    return Numbered(TASKPASS_VIP_TICKET, TASKPASS_UPGRADE_TICKET, 0);
}
int MergeItemData::GetEndlessTreasureKey() const {
    return Numbered(7001, 7017, 5101);
}
int MergeItemData::GetEndlessTreasureType2Key() const {
    // Two separate id ranges give one unbroken run: 3009 gives 2709 and 3020 gives 2710, while
    // 3010 to 3019 give -1.
    return IsIn(3001, 3009) ? Numbered(3001, 3009, 2701) : Numbered(3020, 3027, 2710);
}
int MergeItemData::GetComboFivePackKey() const {
    return Numbered(COMBO_FIVE_IAP_KEY_99, COMBO_FIVE_IAP_KEY_1999, 7901);
}
int MergeItemData::IsGeneralOnePlusTwoPackKey() const {
    // A level, not a yes or no: -1 counts as true in a condition.
    return Numbered(GENERAL_ONEPLUSTWO_PACK_KEY_Lv1, GENERAL_ONEPLUSTWO_PACK_KEY_Lv13, 1);
}
int MergeItemData::IsEnergyChallengeKey() const {
    return Numbered(ENERGY_CHALLENGE_TICKET_FREE, ENERGY_CHALLENGE_TICKET_PURCHASE_LV6, 1);
}
int MergeItemData::IsPackChallengeKey() const {
    return Numbered(PACK_CHALLENGE_TICKET_PURCHASE_LV1, PACK_CHALLENGE_TICKET_PURCHASE_LV4, 2);
}
int MergeItemData::WeeklyPassID() const {
    return Numbered(WEEKLY_PASS_KEY_ID_0, WEEKLY_PASS_KEY_ID_1, 0);
}
int MergeItemData::IsDiamondPassV2Key() const {
    return Numbered(DIAMOND_PASS_V2_KEY_1, DIAMOND_PASS_V2_KEY_6, 1);
}
int MergeItemData::IsWC26ActivityStagePackKey() const {
    return Numbered(WC26_ACTIVITY_KEY_STAGE1, WC26_ACTIVITY_KEY_STAGE7, 1);
}
