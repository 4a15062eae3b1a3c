// The sections of the shop whose goods are renewed by the clock.
#pragma once

#include <vector>

#include "offers/shop/ShopStall.h"
#include "rewards/RewardedAdOffer.h"

class ClockBar;
class MergeShopItemSlot;
struct ShopNormalBarData;

// Fills itself when it is spawned, and again whenever its clock has run out.
class ShopShelf : public Component {
public:
    Ref<ClockBar> clockBar;
    HAS_FIELDS

    virtual void OnSpawn();
    void OnUpdate(float elapseSeconds, float realElapseSeconds);
    void OnUnspawn();

protected:
    virtual void StartClock();  // until the day ends
    virtual void Fill() = 0;

private:
    void Renew();
};

// The daily props with the free gift (area 1), or the hot sales (area 2), which change every six
// hours and whenever the player pays for it.
class MergeShopDailyPropUnit : public ShopShelf {
public:
    std::vector<Ref<MergeShopItemSlot>> m_MergeShopItemSlots;  // six
    bool isArea1 = false;
    float rowHeight = 0;  // how much lower the shelf is with one row
    Ref<DelayButton> refreshWithAdsButton, refreshWithDiaButton;  // area 2
    Ref<Text> refreshWithDiaPriceText;
    Ref<SceneObject> emptyNote;  // area 2, while it has nothing to sell
    HAS_FIELDS

    static int RefreshPrice(int refreshesSoFar);
    void OnSpawn() override;

protected:
    void StartClock() override;
    void Fill() override;

private:
    void FillDailyProps();
    void MakeRoomForTwoRows(bool on);
    void FillHotSales();
    void RefreshWithDiamonds();
    void RefreshWithAd();
    void DrawNewGoods(const std::string& analyticsEvent);

    RewardedAdOffer ad;
    bool hasTwoRows = true;
};

// A good that is always there. It costs more the oftener it was bought today.
class MergeShopNormalBarUnit : public ShopStall {
public:
    void InitWithNonIAP(const ShopNormalBarData* row);  // null hides it
    void Refresh();

private:
    void OnDiamondButtonClick();

    const ShopNormalBarData* normalBarDataCache = nullptr;
};

class MergeShopNormalBar : public ShopShelf {
public:
    int zoneID = 0;
    std::vector<Ref<MergeShopNormalBarUnit>> m_MergeShopNormalBarUnitList;
    HAS_FIELDS

protected:
    void Fill() override;
};
