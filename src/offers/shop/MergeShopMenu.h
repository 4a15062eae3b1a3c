// The board's shop: one scroll with the packages on offer, the daily props with the free gift, the
// hot sales and the fixed goods. Other screens open it and jump to one of these sections.
#pragma once

#include <string>
#include <vector>

#include "merge/ui/routes/page/HotSales.h"
#include "ui/popups/FlowForms.h"
#include "ui/popups/Popup.h"

class MergeShopDailyPropUnit;
class MergeShopDiamondUnit;
class MergeShopPackUnit;
class SectionTabs;
class ShopShelf;

class MergeShopMenu : public Popup, public IShopForm, public IHotSalesShop {
public:
    enum Section { Offers, FreeReward, HotSales, FixedGoods };

    Ref<SectionTabs> tabs;
    Ref<MergeShopDiamondUnit> mergeShopDiamondUnit;
    Ref<MergeShopPackUnit> welcomePackUnit, welcomePackUnit2;
    Ref<MergeShopDailyPropUnit> dailyPropUnitArea1, dailyPropUnitArea2;
    Ref<ShopShelf> normalBar102, normalBar103;
    Ref<SceneObject> seasonalPackParent, weeklyPassRoot;
    Ref<SceneObject> redPointForFreeProp;
    HAS_FIELDS

    static MergeShopMenu* Find();  // null unless it is open

    void ExternalChangeToIAPTab() override;
    void ExternalChangeToHotSales() override;
    void ExternalFocusOnFreeReward() override;
    void SetBackToMergeNoEnergyMenu() override { backToMergeNoEnergyMenu = true; }
    void RefreshFreePropRedPoint();

    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;

private:
    std::vector<ShopShelf*> Shelves() const;
    // The root is switched on once the unit is there.
    void LoadUnit(const std::string& asset, SceneObject& root, Action<SceneObject&> init);
    void CheckGuide();

    Ref<MergeShopPackUnit> seasonalPackUnit;
    std::vector<AssetRequest> loadedUnits;
    bool backToMergeNoEnergyMenu = false;
};
