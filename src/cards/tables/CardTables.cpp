/*
 * Answers lookups in the tables of cards and card sets. Results are pointers to the rows
 * themselves, in table order, so they hold only while the table's vector is neither changed nor
 * moved away. A search for one row gives null when nothing fits, and a search for several gives an
 * empty list.
 */
#include "cards/tables/CardTables.h"

namespace {
// The rows must be those of a living table, not a temporary, because their addresses are handed
// out.
template <class Row, class Fits>
std::vector<const Row*> Select(const std::vector<Row>& rows, Fits fits) {
    std::vector<const Row*> found;
    for (auto& row : rows)
        if (fits(row)) found.push_back(&row);
    return found;
}
}  // namespace

const CardInfoData* DTCardConfig::GetCardInfoData(int cardID) const {
    // Goes through an index by ID instead of a scan, unlike the other lookups here.
    return cardInfoDic.Find(cardInfoData, cardID, [](const CardInfoData& card) { return card.ID; });
}

std::vector<const CardInfoData*> DTCardConfig::GetAllCardInfoOfGroup(int infoID,
                                                                     int groupID) const {
    return Select(cardInfoData, [=](const CardInfoData& card) {
        return card.infoID == infoID && card.cardGroup == groupID;
    });
}

std::vector<const CardInfoData*> DTCardConfig::GetAllCardInfoOfTargetInfoID(int infoID) const {
    return Select(cardInfoData, [=](const CardInfoData& card) { return card.infoID == infoID; });
}

const std::vector<MergeItemData>& CardCollectionGroupData::GetGroupReward(int albumLevel) const {
    // Level 0 gives the plain reward, 1 the upgraded one, and 2 or higher the second upgraded one.
    if (albumLevel > 1) return rewardsUpgraded2.Of(rewardStringUpgraded2);
    return albumLevel == 1 ? rewardsUpgraded.Of(rewardStringUpgraded) : rewards.Of(rewardString);
}

const CardCollectionGroupData* DTCardCollectionGroupConfig::GetCardGroup(int infoID,
                                                                         int groupID) const {
    // Both numbers must match, since the table holds the sets of all albums.
    for (auto& group : cardCollectionGroupData)
        if (group.infoID == infoID && group.groupID == groupID) return &group;
    return nullptr;
}

std::vector<const CardCollectionGroupData*> DTCardCollectionGroupConfig::GetAllActiveGroupData(
    int infoID) const {
    return Select(cardCollectionGroupData,
                  [=](const CardCollectionGroupData& group) { return group.infoID == infoID; });
}

std::vector<int> DTCardCollectionGroupConfig::GetGuaranteeCardPackTriggerGroupIDs(
    int infoID) const {
    std::vector<int> ids;
    for (const auto* group : GetAllActiveGroupData(infoID))
        if (group->triggerGuaranteeCardPack != 0) ids.push_back(group->groupID);
    return ids;
}
