// The player's purse: four currencies, accelerate cards, and the portraits that were unlocked.
//
// Each currency has a second, "additional" count for what was credited while a reward is still
// being shown. The player owns it at once; it joins the main count when the showing ends or when
// the currency is spent.
#pragma once

#include <vector>

#include "player/saves/BaseModel.h"

struct ItemModelData : BaseModelData {
    int coin = 0;
    int diamond = 100;
    int energy = 100;
    int additionalCoin = 0;
    int additionalDiamond = 0;
    int additionalEnergy = 0;
    int accelerateItem = 0;
    std::vector<int> unlockedPortraitIDList;
    std::vector<int> portraitRedPointIDList;  // unlocked and not yet looked at
    int murmelCoin = 0;
    int additionalMurmelCoin = 0;
    HAS_FIELDS
};

class ItemModel : public BaseModel<ItemModel, ItemModelData> {
public:
    // What the player owns.
    int GetCoinTotal() const;
    int GetDiamondTotal() const;
    int GetEnergyTotal() const;
    int GetMurmelCoinTotal() const;
    // What the counters show: icons still in flight do not count yet.
    int GetCoinCurrent() const;
    int GetDiamondCurrent() const;
    int GetEnergyCurrent() const;
    int GetMurmelCoinCurrent() const;
    int GetCoinAdditional() const { return Data.additionalCoin; }
    int GetDiamondAdditional() const { return Data.additionalDiamond; }
    int GetEnergyAdditional() const { return Data.additionalEnergy; }

    // False, and nothing spent, when there is not enough. Amounts below 0 are refused.
    bool UseCoin(int num);
    bool UseDiamond(int num);
    bool UseEnergy(int num);
    bool UseMurmelCoin(int num);

    // Amounts of 0 or less change nothing.
    void AddCoin(int num, bool skipTask = false);  // `skipTask`: no quest counts it
    void AddDiamond(int num);
    void AddEnergy(int num);
    void AddMurmelCoin(int num);
    void AddAdditionalCoin(int num);
    void AddAdditionalDiamond(int num);
    void AddAdditionalEnergy(int num);
    void AddAdditionalMurmelCoin(int num);
    // Moves all additional counts into the main ones; icons in flight no longer hold them back.
    void SyncAllItemData(bool sendExpAndItemEvent);

    int GetAccelerateItem() const { return Data.accelerateItem; }
    void SetAccelerateItem(int num);

    bool UnlockPortraitIDContains(int targetPortraitID) const;
    bool PortraitRedPointIDContains(int targetPortraitID) const;
    void AddUnlockedPortraitID(int portraitID);
    // `type`: as the portrait table has it; portraits and frames are apart.
    void RemoveAllPortraitRedPointIDOfType(int type);

private:
    void Repair(ItemModelData& record) const override;
    bool Use(int& count, int& additional, int num);
    void Add(int& count, int num);
};
