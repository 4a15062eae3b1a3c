// An amount of anything that the game grants, prices or counts: a type, an id within that type, and
// a count.
//
// Tables write it as "type|id|count", lists of them with ";" between: "1|1002|500;2|101551|1".
// "id|count" alone is a prop of the main board.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/items/MergeItemDataType.h"
#include "tables/items/MergeItemIds.h"

struct MergeItemData : MergeItemIds {
    int itemType = 0;  // a MergeItemDataType
    int itemID = 0;
    int itemNum = 0;
    FIELDS(MergeItemData, itemType, itemID, itemNum)

    MergeItemData() = default;
    MergeItemData(int type, int id, int count) : itemType(type), itemID(id), itemNum(count) {}
    MergeItemData(MergeItemDataType type, int id, int count)
        : MergeItemData(static_cast<int>(type), id, count) {}
    // Parses a table cell. A malformed one is logged and gives 0, 0, 0.
    explicit MergeItemData(std::string_view text);

    static MergeItemData CointItemData(int count) { return {1, COIN_ID, count}; }
    static MergeItemData DiamondItemData(int count) { return {1, DIAMOND_ID, count}; }
    static MergeItemData EnergyItemData(int count) { return {1, ENERGY_ID, count}; }
    static MergeItemData AccelerateItemData(int count) { return {1, ACCELERATE_ID, count}; }
    static MergeItemData MurmelCoinData(int count) { return {1, MURMEL_COIN_ID, count}; }
    static MergeItemData LotteryWheelV2Token(int count) {
        return {1, LOTTERY_WHEEL_V2_ACTIVITY_TOKEN, count};
    }
    static MergeItemData LotteryWheelV2Ticket(int count) {
        return {1, LOTTERY_WHEEL_V2_TICKET, count};
    }
    static MergeItemData FromSinglePropID(int propID) { return {2, propID, 1}; }
    static MergeItemData PackItemData(int cardPackID) { return {20, cardPackID, 1}; }

    std::string ToString() const;          // "1|1002|500"
    std::string ToSaveDataString() const;  // "1;1002;500", as boards and props keep rewards
    static MergeItemData FromSaveDataString(std::string_view text);
    // Replaces `list` with the items of a table cell, one for each entry, malformed ones included.
    static void ParseMergeItemDataList(std::string_view text, std::vector<MergeItemData>& list);
    static void ParseMergeItemDataListToIntList(std::string_view text, std::vector<int>& ids);

    bool operator==(const MergeItemData& other) const {
        return IsSameTypeWith(other) && itemNum == other.itemNum;
    }
    // Compares type and id, ignoring the count.
    bool IsSameTypeWith(const MergeItemData& other) const {
        return itemType == other.itemType && itemID == other.itemID;
    }

    // Currencies, tokens and scores of the kind Item.
    bool isExp() const { return IsItem(EXP_ID); }
    bool IsCoin() const { return IsItem(COIN_ID); }
    bool IsDiamond() const { return IsItem(DIAMOND_ID); }
    bool IsEnergy() const { return IsItem(ENERGY_ID); }
    bool IsFullBoardAccelerateItem() const { return IsItem(FULLBOARD_ACCELERATE_ID); }
    bool IsAccelerateItem() const { return IsItem(ACCELERATE_ID); }
    bool IsStar() const { return IsItem(STAR_ID); }
    bool IsMagicWandItem() const { return IsItem(MAGICWAND_ID); }
    bool IsRaceActivityToken() const { return IsItem(RACE_ACTIVITY_TOKEN_ID); }
    bool IsParrotActivityToken() const {
        return itemType == 1 && IsIn(PARROT_ACTIVITY_TOKEN_ID_MIN, PARROT_ACTIVITY_TOKEN_ID_MAX);
    }
    bool IsTaskPassScore() const { return IsItem(TASKPASS_SCORE_ID); }
    bool IsSevenDayTaskToken() const { return IsItem(SEVENDAY_CHALLENGE_TOKEN_ID); }
    bool IsSevenDayWinningStreakToken() const {
        return IsItem(SEVENDAY_CHALLENGE_WINNINGSTREAK_TOKEN_ID);
    }
    bool IsMurmelCoin() const { return IsItem(MURMEL_COIN_ID); }
    bool IsCookingManiaScoreItem() const { return IsItem(COOKING_MANIA_SCORE_ITEM); }
    bool IsLotteryWheelV2Token() const { return IsItem(LOTTERY_WHEEL_V2_ACTIVITY_TOKEN); }
    bool IsLotteryWheelV2Ticket() const { return IsItem(LOTTERY_WHEEL_V2_TICKET); }
    bool IsStreakContestToken() const { return IsItem(STREAK_CONTEST_TOKEN_ID); }
    bool IsPenguinContestToken() const { return IsItem(PENGUIN_CONTEST_TOKEN_ID); }
    bool IsSpirePackToken() const { return IsItem(SPIRE_PACK_TOKEN_ID); }

    // These look at the id alone, whatever the kind.
    bool IsJungleActivityToken() const {
        return IsIn(JUNGLE_ACTIVITY_TOKEN_ID, JUNGLE_ACTIVITY_LOTTERYWHEEL_CHRISTMAS2026_ID);
    }
    bool IsCrayonActivityToken() const { return itemID == CRAYON_ACTIVITY_TOKEN_ID; }
    bool IsWC26ActivityToken() const { return itemID == WC26_ACTIVITY_TOKEN_ID; }
    bool IsAmusementParkToken() const { return itemID == AMUSEMENTPARK_TOKEN_ID; }
    bool IsRockPartyGachaKey() const { return itemID == ROCK_PARTY_GACHA_KEY; }
    bool IsLotteryWheelGachaToken() const { return itemID == LOTTERY_WHEEL_GACHA_TOKEN; }
    bool IsMergeMastersScore() const { return itemID == MERGE_MASTERS_SCORE; }
    bool IsExcavationPickaxe() const {
        return IsIn(EXCAVATION_PICKAXE_RANGE_MIN, EXCAVATION_PICKAXE_RANGE_MAX);
    }
    bool IsExcavationScore() const {
        return IsIn(EXCAVATION_SCORE_RANGE_MIN, EXCAVATION_SCORE_RANGE_MAX);
    }
    bool IsWishBoardScore() const { return itemID == WISH_SCORE; }
    bool IsCakeBoardScore() const { return itemID == CAKE_SCORE; }
    bool IsAdsActivityKey() const { return itemID == ADS_ACTIVITY_TOKEN; }
    bool IsGuaranteeCardPackToken() const { return itemID == GUARANTEE_CARD_PACK_TOKEN; }
    bool IsSmallBoardPassKey() const { return itemID == SMALL_BOARD_PASS_KEY; }
    bool IsLotteryWheelPackKey() const { return itemID == LOTTERY_WHEEL_PACK_KEY; }
    bool IsPuzzleItem() const { return itemID == PUZZLE_ITEM; }
    bool IsCakeActivityItem() const { return itemID == CAKE_ACTIVITY_ITEM; }
    bool IsCatRescueActivityToken() const { return itemID == CAT_RESCUE_ACTIVITY_TOKEN; }
    bool IsPetalActivityScoreItem() const { return itemID == PETAL_ACTIVITY_SCORE_ITEM; }
    bool IsFarmBoardScore() const { return itemID == FARM_SCORE; }
    bool IsFarmActivityItem() const { return itemID == FARM_ACTIVITY_ITEM; }

    // Kinds.
    bool IsMergeProp() const { return Is(MergeItemDataType::MergeProp); }
    bool IsStorageExpandItem() const { return Is(MergeItemDataType::StorageUnlock) && itemID == 1; }
    bool IsHeadPortraitOrFrame() const { return Is(MergeItemDataType::HeadPortraitOrFrame); }
    bool IsIAPKey() const { return Is(MergeItemDataType::IAPUnlockKey); }
    bool IsSmallBoardMergeProp() const { return Is(MergeItemDataType::SmallBoardProp); }
    bool IsGateboardMergeProp() const { return Is(MergeItemDataType::GateBoardProp); }
    bool IsWishBoardMergeProp() const { return Is(MergeItemDataType::WishBoardProp); }
    bool IsCakeBoardMergeProp() const { return Is(MergeItemDataType::CakeBoardProp); }
    bool IsFarmBoardMergeProp() const { return Is(MergeItemDataType::FarmBoardProp); }
    bool IsRebateBoardMergeProp() const { return Is(MergeItemDataType::RebateBoardProp); }
    bool IsColossalBoardMergeProp() const { return Is(MergeItemDataType::ColossalBoardProp); }
    bool IsCardPack() const { return Is(MergeItemDataType::CardPack_20); }
    bool IsJokerCard() const { return Is(MergeItemDataType::JokerCard); }
    bool IsPiggyBankIapToken() const { return IsIAPKey() && itemID == PIGGY_BANK_IAP_TOKEN; }
    bool IsLotteryWheelV2PaidKey() const {
        return IsIAPKey() && itemID == LOTTERY_WHEEL_V2_PAID_KEY;
    }

    // True for an item that is foreign to side boards, where it is shown inside a bubble.
    bool IsBubbleInSmallBoard() const;

    // Return the offer, step or ticket that a key item unlocks, or -1 when the item is no such key.
    int GetSpirePackConfigID() const;        // 1 to 6
    int GetTaskPassKey() const;              // 0 VIP, 1 super VIP, 2 upgrade
    int GetEndlessTreasureKey() const;       // 5101 to 5117
    int GetEndlessTreasureType2Key() const;  // 2701 to 2717
    int GetComboFivePackKey() const;         // 7901 to 7911
    int IsGeneralOnePlusTwoPackKey() const;  // level 1 to 13
    int IsEnergyChallengeKey() const;        // 1 the free ticket, 2 to 7 bought ones
    int IsPackChallengeKey() const;          // 2 to 5
    int WeeklyPassID() const;                // 0 or 1
    int IsDiamondPassV2Key() const;          // 1 to 6
    int IsWC26ActivityStagePackKey() const;  // 1 to 7

private:
    bool Is(MergeItemDataType type) const { return itemType == static_cast<int>(type); }
    bool IsItem(int id) const { return Is(MergeItemDataType::Item) && itemID == id; }
    bool IsIn(int from, int to) const { return itemID >= from && itemID <= to; }
    int Numbered(int from, int to, int first) const;
};
