// The cards of all albums, and the sets into which an album is divided.
#pragma once

#include "engine/data/Fields.h"
#include "tables/items/LazyItems.h"
#include "tables/reading/LazyIndex.h"

struct CardInfoData {
    int ID = 0;
    int infoID = 0;  // the album
    int cardGroup = 0;
    int cardType = 0;    // its star, 1 to 5, which is also what a second copy is worth
    int cardPoolID = 0;  // 1: drawn from the begin; 2: once all others of its star are there
    int cardWeight = 0;  // within its pool
    std::string cardImage, cardNameTerm;
    FIELDS(CardInfoData, ID, infoID, cardGroup, cardType, cardPoolID, cardWeight, cardImage,
           cardNameTerm)
};

struct DTCardConfig {
    std::vector<CardInfoData> cardInfoData;
    FIELDS(DTCardConfig, cardInfoData)

    const CardInfoData* GetCardInfoData(int cardID) const;
    std::vector<const CardInfoData*> GetAllCardInfoOfGroup(int infoID, int groupID) const;
    std::vector<const CardInfoData*> GetAllCardInfoOfTargetInfoID(int infoID) const;

private:
    mutable LazyIndex<int> cardInfoDic{"DTCardConfig"};
};

struct CardCollectionGroupData {
    int infoID = 0;
    int groupID = 0;
    std::string groupNameTerm, groupImg;
    std::string rewardString, rewardStringUpgraded, rewardStringUpgraded2;  // by album level
    std::string colorInHex;
    // Not 0: when few of its cards are missing, a pack with promised cards may be offered.
    int triggerGuaranteeCardPack = 0;
    FIELDS(CardCollectionGroupData, infoID, groupID, groupNameTerm, groupImg, rewardString,
           rewardStringUpgraded, rewardStringUpgraded2, colorInHex, triggerGuaranteeCardPack)

    const std::vector<MergeItemData>& GetGroupReward(int albumLevel) const;

private:
    LazyItems rewards, rewardsUpgraded, rewardsUpgraded2;
};

struct DTCardCollectionGroupConfig {
    std::vector<CardCollectionGroupData> cardCollectionGroupData;
    FIELDS(DTCardCollectionGroupConfig, cardCollectionGroupData)

    const CardCollectionGroupData* GetCardGroup(int infoID, int groupID) const;
    std::vector<const CardCollectionGroupData*> GetAllActiveGroupData(int infoID) const;
    std::vector<int> GetGuaranteeCardPackTriggerGroupIDs(int infoID) const;
};
