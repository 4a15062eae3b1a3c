// One good of the daily props (area 1) or of the hot sales (area 2): a gift, for an ad, or for
// diamonds. How often it was taken is counted by area and slot in the player's shop data.
#pragma once

#include "offers/shop/ShopStall.h"
#include "rewards/RewardedAdOffer.h"

struct ShopRandomGoodsData;

enum class ShopPriceType { Diamonds = 2, Free = 3, Ad = 4 };

class MergeShopItemSlot : public ShopStall {
public:
    Ref<DelayButton> buyFreeButton, buyWithAdsButton;
    Ref<SceneObject> usefulMark;  // the orders need this prop
    HAS_FIELDS

    // A gift or a good for an ad, once until the goods are renewed. Both hide the slot when the good
    // does not exist.
    void InitWithNonIAP(int area, int slot, const MergeItemData& item, ShopPriceType priceType);
    void InitWithShopRandomGoodsData(int area, const ShopRandomGoodsData* row, int slot);
    void Refresh();
    void TakeFreeGood();

private:
    void Show(const MergeItemData& item);
    void ShowUsefulMark(bool isUseful);
    void BuyWithDiamonds();
    void BuyWithAd();
    void RecordBuy();

    int areaCache = 0, slotCache = 0;
    ShopPriceType priceTypeCache = ShopPriceType::Diamonds;
    int priceValueCache = 0;
    int limit = 1;  // until the goods are renewed
    bool usefulArea2Prop = false;
    RewardedAdOffer ad;
};
