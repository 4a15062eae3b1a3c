// The tiers into which players are put by how far they have come in the chain of orders. The tier
// picks each live event's stages and rewards.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"

struct PlayerActivityTier {
    int tier = 0;
    int taskIDFrom = 0, taskIDTo = 0;  // order ids, both included
    int openShellInfoGroupID = 0;
    // Energy, prop level and weight: "20|3|5;30|4|1".
    std::string gateEnergyCostString, gateEnergyCostString_IAP;
    // Lists of rows of each event's own table: "11;12;13". A schedule names a place in the list,
    // counted from 1.
    std::string jungleActivityInfoDictionary, excavationActivityInfoDictionary,
        parrotActivityInfoDictionary, wishActivityConfigDictionary;
    int sevenDayChallengeInfoID = 0;
    std::string cakeActivityConfigDictionary, lotteryWheelConfigDictionary,
        jigsawActivityConfigDictionary, amusementParkConfigDictionary,
        catRescueActivityInfoDictionary, petalActivityConfigDictionary,
        crayonActivityInfoDictionary, wishActivityBoostConfigDictionary,
        farmActivityConfigDictionary;
    int wc26ActivityInfoID = 0;
    std::string recycleTaskV2ConfigDictionary, cookingManiaActivityConfigDictionary,
        lotteryWheelV2ConfigDictionary, rebateActivityConfigDictionary,
        colossalActivityConfigDictionary;
    FIELDS(PlayerActivityTier, tier, taskIDFrom, taskIDTo, openShellInfoGroupID,
           gateEnergyCostString, gateEnergyCostString_IAP, jungleActivityInfoDictionary,
           excavationActivityInfoDictionary, parrotActivityInfoDictionary,
           wishActivityConfigDictionary, sevenDayChallengeInfoID, cakeActivityConfigDictionary,
           lotteryWheelConfigDictionary, jigsawActivityConfigDictionary,
           amusementParkConfigDictionary, catRescueActivityInfoDictionary,
           petalActivityConfigDictionary, crayonActivityInfoDictionary,
           wishActivityBoostConfigDictionary, farmActivityConfigDictionary, wc26ActivityInfoID,
           recycleTaskV2ConfigDictionary, cookingManiaActivityConfigDictionary,
           lotteryWheelV2ConfigDictionary, rebateActivityConfigDictionary,
           colossalActivityConfigDictionary)

    const std::string& GateEnergyCostString() const;  // by the player's scheme

    // The lists above as numbers.
    using IDs = std::vector<int>;
    // clang-format off
    IDs JungleActivityInfoDictionary() const { return Read(jungleActivityInfoDictionary); }
    IDs ExcavationActivityInfoDictionary() const { return Read(excavationActivityInfoDictionary); }
    IDs ParrotActivityInfoDictionary() const { return Read(parrotActivityInfoDictionary); }
    IDs WishActivityConfigDictionary() const { return Read(wishActivityConfigDictionary); }
    IDs CakeActivityConfigDictionary() const { return Read(cakeActivityConfigDictionary); }
    IDs LotteryWheelConfigDictionary() const { return Read(lotteryWheelConfigDictionary); }
    IDs JigsawActivityConfigDictionary() const { return Read(jigsawActivityConfigDictionary); }
    IDs AmusementParkConfigDictionary() const { return Read(amusementParkConfigDictionary); }
    IDs CatRescueActivityInfoDictionary() const { return Read(catRescueActivityInfoDictionary); }
    IDs PetalActivityConfigDictionary() const { return Read(petalActivityConfigDictionary); }
    IDs CrayonActivityInfoDictionary() const { return Read(crayonActivityInfoDictionary); }
    IDs WishActivityBoostConfigDictionary() const { return Read(wishActivityBoostConfigDictionary); }
    IDs FarmActivityConfigDictionary() const { return Read(farmActivityConfigDictionary); }
    IDs RecycleTaskV2ConfigDictionary() const { return Read(recycleTaskV2ConfigDictionary); }
    IDs CookingManiaActivityConfigDictionary() const { return Read(cookingManiaActivityConfigDictionary); }
    IDs LotteryWheelV2ConfigDictionary() const { return Read(lotteryWheelV2ConfigDictionary); }
    IDs RebateActivityConfigDictionary() const { return Read(rebateActivityConfigDictionary); }
    IDs ColossalActivityConfigDictionary() const { return Read(colossalActivityConfigDictionary); }
    // clang-format on

    bool HoldsOrder(int orderID) const { return taskIDFrom <= orderID && orderID <= taskIDTo; }

private:
    IDs Read(const std::string& list) const;
};

struct DTPlayerActivityTier {
    std::vector<PlayerActivityTier> playerActivityTierData;
    FIELDS(DTPlayerActivityTier, playerActivityTierData)

    // The player's tier now: it changes with the orders. The first row stands for players whom no
    // row holds; none only when the table is empty.
    const PlayerActivityTier* GetTier() const;
    // The tier that an order belongs to.
    const PlayerActivityTier* GetTierForTask(int orderID) const;
};
