// The packages of the catalogue that the shop shows: the six of its shelf, and the packs of the moment.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/scene/Component.h"
#include "tables/ProductNameType.h"

class CountdownTimer;
class DelayButton;
class ItemSlot;
class LocalizedText;
class SceneObject;
class Text;
class Transform;
struct ShopPackageData;

// A package of the shelf: its goods, and on top a diamond, or at times a card pack or a joker.
class MergeShopDiamondSlot : public Component {
public:
    Ref<Text> diamondNumText, iapPriceText;
    Ref<DelayButton> buyWithIAPButton, cardPackInfoButton;
    Ref<ItemSlot> extraCardPack;
    HAS_FIELDS

    void InitWithIAP(ProductNameType product, bool showsInfoButton);

private:
    void Take();
    void ExplainExtra();

    ProductNameType productNameTypeCache = ProductNameType::None;
};

class MergeShopDiamondUnit : public Component {
public:
    std::vector<Ref<MergeShopDiamondSlot>> m_MergeShopItemUnits;
    Ref<SceneObject> extraCardPackRoot;  // the banner
    Ref<CountdownTimer> extraCardPackCountdown;
    HAS_FIELDS

    // Shows the packages with extra cards while that event runs, and the shop's own otherwise.
    void CheckAndShowExtraCardPack();
    void OnUpdate(float elapseSeconds, float realElapseSeconds);

private:
    void ShowOwnPackages();
};

// A pack with a countdown. It is hidden while nothing is on offer, and once the pack was taken.
class MergeShopPackUnit : public Component {
public:
    std::vector<Ref<ItemSlot>> simpleItemSlots;
    Ref<CountdownTimer> countDownTimer;
    Ref<DelayButton> purchaseButton;
    Ref<Text> priceText;
    HAS_FIELDS

    void OnInit();
    void OnUpdate(float elapseSeconds, float realElapseSeconds);

protected:
    struct Offer {
        ProductNameType product;
        std::int64_t endTime;
    };
    virtual std::optional<Offer> FindOffer() = 0;
    virtual void MarkTaken() = 0;
    // The slots are filled.
    virtual void OnShown(const ShopPackageData& package) {}

private:
    void OnPurchaseButtonClicked();

    ProductNameType packCache = ProductNameType::None;
};

class MergeShopWelcomePackUnit : public MergeShopPackUnit {
public:
    bool isWelcomePack2 = false;
    Ref<LocalizedText> titleTextLocalize;
    HAS_FIELDS

protected:
    std::optional<Offer> FindOffer() override;
    void MarkTaken() override;
    void OnShown(const ShopPackageData& package) override;
};

class MergeShopSeasonalPackUnit : public MergeShopPackUnit {
public:
    Ref<Transform> simpleItemSlotsParent;
    HAS_FIELDS

protected:
    std::optional<Offer> FindOffer() override;
    void MarkTaken() override;
    void OnShown(const ShopPackageData& package) override;
};
