/*
 * Assembles the shop's sections when it opens, passes frame time to those with clocks, and takes
 * them down on release. Shelves and welcome packs are part of the menu, while the seasonal pack
 * and the weekly pass are loaded only if their fronts have something to offer. Work that finishes
 * later, such as a load or the delayed guide, is tied to Showing(), so it ends with the current
 * showing. Other screens enter through the External methods, which move the tabs.
 */
#include "offers/shop/MergeShopMenu.h"

#include "engine/assets/Assets.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "offers/shop/MergeShopItemSlot.h"
#include "offers/shop/SectionTabs.h"
#include "offers/shop/ShopFronts.h"
#include "offers/shop/ShopOfferUnits.h"
#include "offers/shop/ShopShelfUnits.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(MergeShopMenu, Popup, tabs, mergeShopDiamondUnit, welcomePackUnit, welcomePackUnit2,
                dailyPropUnitArea1, dailyPropUnitArea2, normalBar102, normalBar103,
                seasonalPackParent, weeklyPassRoot, redPointForFreeProp)

namespace {
constexpr MergeGuideType GiftGuide = MergeGuideType::MergeGuide_35_2;
constexpr float GuideDelay = 0.2f;
}  // namespace

MergeShopMenu* MergeShopMenu::Find() {
    return GameManager::UI->GetUIForm<MergeShopMenu>();
}

// The one list that opening, updating and releasing share; a shelf left out of it would get none
// of the three.
std::vector<ShopShelf*> MergeShopMenu::Shelves() const {
    return {dailyPropUnitArea1.Get(), dailyPropUnitArea2.Get(), normalBar102.Get(),
            normalBar103.Get()};
}

void MergeShopMenu::OnOpen(const Value&) {
    // Clears what an earlier showing left behind. A caller that wants the way back must therefore
    // set the flag after OnOpen.
    backToMergeNoEnergyMenu = false;
    mergeShopDiamondUnit->CheckAndShowExtraCardPack();
    welcomePackUnit->OnInit();
    welcomePackUnit2->OnInit();
    const bool sellsAll = GameManager::PlayerData->ShowShopEntrance();
    for (ShopShelf* shelf : Shelves()) {
        shelf->GetObject().SetActive(false);
        // Without the shop entrance only the shelf of area 1, which holds the free gift, is
        // spawned. OnUpdate and OnRelease still reach all four shelves.
        if (sellsAll || shelf == dailyPropUnitArea1.Get()) shelf->OnSpawn();
    }
    RefreshFreePropRedPoint();

    seasonalPackParent->SetActive(false);
    // The theme picks the asset: a theme "X" loads "MergeShopSeasonalPackUnit_X". The unit asks
    // for the offer again in its own OnInit.
    if (const auto offer = SeasonalPackInShop::Get().FindOffer())
        LoadUnit("MergeShopSeasonalPackUnit_" + offer->theme, *seasonalPackParent,
                 On(this, [this](SceneObject& unit) {
                     seasonalPackUnit = unit.Find<MergeShopPackUnit>();
                     // Find may come back empty, and OnUpdate then skips the pack.
                     if (seasonalPackUnit) seasonalPackUnit->OnInit();
                 }));
    weeklyPassRoot->SetActive(false);
    if (WeeklyPassInShop::Get().Available())
        LoadUnit("WeeklyPassShopMenuUnit", *weeklyPassRoot,
                 Always([](SceneObject& unit) { WeeklyPassInShop::Get().InitUnit(unit); }));
}

void MergeShopMenu::LoadUnit(const std::string& asset, SceneObject& root,
                             Action<SceneObject&> init) {
    // The root is held by reference, which works because it belongs to the menu and the callback
    // is bound to this showing. The init action is copied, since it is needed after LoadUnit has
    // returned.
    const auto loaded = [&root, init, done = Loads().Add()](AssetRequest request) {
        if (SceneObject* unit = request.GetObject()) {
            root.SetActive(true);
            init(*unit);
        }
        // Runs even when no object came, so a failed load does not stay pending in Loads().
        done();
    };
    loadedUnits.push_back(Assets::Instantiate(asset, &root, On(Showing(), loaded)));
}

void MergeShopMenu::OnShowInit() {
    Popup::OnShowInit();
    // The tabs hide themselves for sections that are off at this moment, so sections have to be
    // switched on or off beforehand.
    tabs->OnInit(Showing());
    SoundExtension::PlayAudio("SFX_OpenShopMenu");
    TutorialFront::Get().EndPointShopButton();
}

void MergeShopMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    mergeShopDiamondUnit->OnUpdate(elapseSeconds, realElapseSeconds);
    // The seasonal pack is null until its load has finished, or for good if there is no offer.
    for (const auto& pack : {welcomePackUnit, welcomePackUnit2, seasonalPackUnit})
        if (pack) pack->OnUpdate(elapseSeconds, realElapseSeconds);
    for (ShopShelf* shelf : Shelves()) shelf->OnUpdate(elapseSeconds, realElapseSeconds);
}

void MergeShopMenu::OnCloseClicked() {
    // Takes the flag and clears it before the form is hidden; the energy menu follows only after
    // the hiding and the event.
    const bool goesBack = std::exchange(backToMergeNoEnergyMenu, false);
    HideThisForm();
    GameManager::Event->Fire(CommonEventType::OnPopUpPanelClose);
    if (goesBack) GameManager::UI->ShowNoEnergyMenu(true, false);
}

void MergeShopMenu::OnRelease() {
    for (ShopShelf* shelf : Shelves()) shelf->OnUnspawn();
    // The handles kept by LoadUnit are given back here, and the list is cleared so that a second
    // release finds none of them.
    for (AssetRequest& unit : loadedUnits) unit.Release();
    loadedUnits.clear();
    Popup::OnRelease();
}

void MergeShopMenu::RefreshFreePropRedPoint() {
    redPointForFreeProp->SetActive(GameManager::PlayerData->FreeDailyPropAvailable());
}

void MergeShopMenu::ExternalChangeToIAPTab() {
    tabs->JumpTo(Offers);
}

void MergeShopMenu::ExternalChangeToHotSales() {
    tabs->JumpTo(HotSales);
}

void MergeShopMenu::ExternalFocusOnFreeReward() {
    // Jumps first, so that the gift is in place before the guide points at it.
    tabs->JumpTo(FreeReward);
    CheckGuide();
}

// The tutorial points at the first free gift.
void MergeShopMenu::CheckGuide() {
    PlayerDataComponent& player = *GameManager::PlayerData;
    // No guide without a free gift to take, without the shop entrance, or once it has been
    // finished.
    if (!player.FreeDailyPropAvailable() || !player.ShowShopEntrance() ||
        TutorialFront::Get().IsFinished(GiftGuide))
        return;
    Showing().Mask(GlobalMaskReason::Guide_35_2);
    const auto point = [this] {
        // Lifted before any early return below, so the mask set ahead of the delay cannot outlast
        // the callback.
        Showing().Unmask(GlobalMaskReason::Guide_35_2);
        // Needs at least one slot in area 1, since front() on an empty vector is undefined.
        MergeShopItemSlot& gift = *dailyPropUnitArea1->m_MergeShopItemSlots.front();
        if (!gift.GetObject().IsActiveSelf()) return;
        TutorialFront::Get().CheckAndShow(
            GiftGuide, {.at = &gift.buyFreeButton->GetTransform(),
                        .area = &gift.GetTransform(),
                        .owner = &Showing(),
                        .onFinished = On(&gift, &MergeShopItemSlot::TakeFreeGood)});
    };
    GameManager::Task->AddDelayTriggerTask(GuideDelay, On(Showing(), point));
}
