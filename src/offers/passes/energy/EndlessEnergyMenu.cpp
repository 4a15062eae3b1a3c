/*
 * Shows a window of consecutive rungs that starts at the first one not claimed today. A tap on
 * that rung pays if necessary, credits the reward and moves the day's index; then the claimed prop
 * shrinks, the others slide up one place, and it returns at the end as a new rung. The mask set by
 * ClaimReward spans this whole chain, so it must be lifted when the slide is over or end with the
 * menu. The ad offer beside the ladder pays a fixed amount of energy and leaves the index as it
 * is.
 */
#include "offers/passes/energy/EndlessEnergyMenu.h"

#include "ads/limits/RVManager.h"
#include "engine/draw/Text.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"
#include "merge/props/views/collecting/CollectFlights.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferFlow.h"
#include "offers/passes/columns/PassLevelColumn.h"
#include "offers/passes/energy/DTEndlessEnergy.h"
#include "player/PlayerDataComponent.h"
#include "player/RewardPanelType.h"
#include "player/fronts/MultiEnergyFront.h"
#include "player/fronts/OfferFronts.h"
#include "rewards/RewardManager.h"
#include "rewards/popups/MergeNoEnergyMenu.h"
#include "services/remote/FirebaseExtension.h"
#include "tables/DataTableComponent.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/UIEasyAnim.h"
#include "ui/popups/Dusk.h"
#include "ui/widgets/PopIn.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF(EndlessEnergyProp, reward, costDiaButton, freeButton, diacostText, lockSkeleton,
          purchasedMarkTrans, purchasedMarkSE, bottomArrowObj)
FIELDS_OF_AFTER(EndlessEnergyMenu, Popup, propList, titleTransform, watchAdsProp, watchAdsButton)

namespace {
constexpr auto ClaimMask = GlobalMaskReason::ClaimEndlessEnergyPropReward;
constexpr auto AdKind = RVType::EndlessEnergy_GetEnergy;
constexpr int AdEnergy = 25;

int CurrentRung() {
    // The stored index is the last rung claimed today: 0 means that rung 1 is next.
    return GameManager::PlayerData->GetTodayEndlessEnergyRewardIndex() + 1;
}

const EndlessEnergyData* RowOf(int id) {
    const auto* table = TableOf<DTEndlessEnergy>();
    return table ? table->GetDataRow(id) : nullptr;
}
}  // namespace

void EndlessEnergyProp::ApplyInfo(int id, Action<EndlessEnergyProp&> clicked) {
    // Null past the end of the ladder. Such a prop is hidden and unbound from here on, so
    // OnRungClicked can rely on a row.
    dataCache = RowOf(id);
    GetObject().SetActive(dataCache);
    // A prop that has been claimed comes back here shrunk to 0.2.
    GetTransform().SetScale(1);
    if (!dataCache) return;
    reward->OnInit(dataCache->RewardItemDataList()[0]);
    diacostText->SetText(std::to_string(dataCache->diaConsume));
    SetShown(costDiaButton, dataCache->diaConsume >= 1);
    SetShown(freeButton, dataCache->diaConsume < 1);
    SetShown(purchasedMarkTrans, false);
    // The arrow leads to the following rung, so the last rung has none.
    SetShown(bottomArrowObj, RowOf(id + 1));
    ShowLock(id == CurrentRung(), true);
    for (auto& button : {costDiaButton, freeButton})
        button->OnInit(On(this, [=, this] { clicked(*this); }));
}

void EndlessEnergyProp::ShowLock(bool isOpen, bool skipAnim) {
    // Both buttons share one lock. When it springs open, the first pass starts the clip and the
    // second finds it playing and leaves it alone, while each pass still ungreys its own button.
    for (auto& button : {costDiaButton, freeButton})
        ShowButtonLock(*button, *lockSkeleton, isOpen, skipAnim);
}

void EndlessEnergyProp::PlayClaimed() {
    SetShown(costDiaButton, false);
    SetShown(freeButton, false);
    SetShown(purchasedMarkTrans, true);
    PopIn(*purchasedMarkTrans);
    purchasedMarkSE->Play();
}

void EndlessEnergyMenu::OnOpen(const Value& userData) {
    fromEnergyBarClickCache = userData.Or(false);
    everClaimedSomeReward = false;
    // Recorded once, while the props stand where the layout put them. Later claims reorder the
    // list, so reading the positions again could pair them wrongly.
    if (places.empty())
        for (auto& rung : propList) places.push_back(rung->GetTransform().GetLocalPosition());
    CountDownTo(TimeUtil::GetNextServerMidnight(Offers::Now()));
    InitEndlessProp();
    SetShown(watchAdsProp, RVManager::CheckRVRestTimeAvailable(AdKind));
    Bind(watchAdsButton, On(this, [this] {
             ad.Show("EndlessEnergy_BuyEnergy", AdKind, *watchAdsButton,
                     On(this, &EndlessEnergyMenu::OnRewardAdEarned));
         }));
    std::vector<Transform*> offers;
    for (auto& rung : propList) offers.push_back(&rung->GetTransform());
    offers.push_back(&watchAdsProp->GetTransform());
    Sequence entrance =
        UIEasyAnim::InitOffersAppearanceSequence(*titleTransform, closeButton.Get(), offers);
    // The entrance must not go on moving the props after the menu has closed.
    Showing().AtEnd(Always([entrance]() mutable { entrance.Kill(true); }));
}

void EndlessEnergyMenu::InitEndlessProp() {
    // With 4 rungs claimed, the props get rungs 5, 6, 7 and so on. The order in the list counts,
    // whatever order earlier claims left the props in.
    for (std::size_t i = 0; i < propList.size(); ++i) {
        propList[i]->ApplyInfo(CurrentRung() + static_cast<int>(i),
                               On(this, &EndlessEnergyMenu::OnRungClicked));
        propList[i]->GetTransform().SetLocalPosition(places[i]);
    }
}

void EndlessEnergyMenu::OnRungClicked(EndlessEnergyProp& rung) {
    const EndlessEnergyData& row = *rung.GetRow();
    // The rungs have to be taken in order; a later one only gives a hint.
    if (row.id != CurrentRung())
        return OfferFlow::HintAt(*rung.freeButton, "WeakHint.ClaimPreviousOfferToUnlock");
    // A free rung skips Pay altogether, so it is not counted as an energy purchase.
    if (row.diaConsume < 1 || Pay(row.diaConsume)) ClaimReward(rung);
}

bool EndlessEnergyMenu::Pay(int diamonds) {
    if (Pointer::IsTappingOn()) return false;
    PlayerDataComponent& player = *GameManager::PlayerData;
    // With too few diamonds the menu gives way to the shop. Returning false keeps the caller from
    // claiming the rung.
    if (!player.UseDiamond(diamonds)) {
        player.RecordMessageForFirstDiamondNotEnough();
        GameManager::UI->HideUIForm(this);
        GameManager::UI->JumpToShopIAPTab({}, false);
        return false;
    }
    player.AddTodayBuyEnergyTimes();
    MultiEnergyFront::Get().OnEnergyBought();
    FirebaseExtension::RecordDiaSpend("BuyEndlessEnergyProp", diamonds);
    Offers::Report("Endless_Energy_Diamond",
                   {{"SingleWaveNum", Offers::Wave()}, {"DiamondNum", diamonds}});
    return true;
}

void EndlessEnergyMenu::ClaimReward(EndlessEnergyProp& rung) {
    const EndlessEnergyData& row = *rung.GetRow();
    const MergeItemData& item = row.RewardItemDataList()[0];
    // Covers the time until the next rung is in place; a second tap in between would meet a
    // half-moved list.
    Showing().Mask(ClaimMask);
    everClaimedSomeReward = true;
    // From here on CurrentRung() names the following rung, which UnlockSecondPropAndRotate depends
    // on. `row` still refers to the claimed one.
    GameManager::PlayerData->AddTodayEndlessEnergyRewardIndex();
    RewardManager::Instance().AddRewardWithoutAnim(
        item, row.diaConsume < 1 ? "EndlessEnergy_Free" : "EndlessEnergy_Dia");
    // Takes its starting point before the rung begins to shrink.
    CollectFlights::FlyClaimed(item, rung.reward->GetTransform().GetPosition());
    rung.PlayClaimed();
    // Waits 0.2 seconds so that the purchased mark can be seen, then shrinks for another 0.2.
    Showing().Own(Motion::Scale(rung, 0.2f, 0.2f)
                      .Delay(0.2f)
                      .Ease(Ease::InOutSine)
                      .OnComplete(On(this, &EndlessEnergyMenu::UnlockSecondPropAndRotate)));
}

void EndlessEnergyMenu::UnlockSecondPropAndRotate() {
    constexpr float SlideSeconds = 0.233f;
    // The ladder has been climbed to its end, so there is nothing to slide in.
    if (!RowOf(CurrentRung())) return HideThisForm();
    // Props A, B, C become B, C, A: B is now in front and opens its lock, and A is free to be
    // reused.
    std::rotate(propList.begin(), propList.begin() + 1, propList.end());
    propList.front()->ShowLock(true, false);
    EndlessEnergyProp& last = *propList.back();
    // With three props and rung 4 just claimed, the front shows 5 and this one becomes 5 + 3 - 1 =
    // 7. Past the end of the ladder ApplyInfo hides it.
    last.ApplyInfo(CurrentRung() + static_cast<int>(propList.size()) - 1,
                   On(this, &EndlessEnergyMenu::OnRungClicked));
    last.GetTransform().SetLocalPosition(places.back());
    // After ApplyInfo, which sets the scale to 1. The prop is to grow from nothing in the last
    // place.
    last.GetTransform().SetScale(0);
    Sequence rotation(*this);
    // All slides start together at 0 and cover every prop but the last, which already stands in
    // its place.
    for (std::size_t i = 0; i + 1 < propList.size(); ++i)
        rotation.Insert(0, Motion::MoveLocal(*propList[i], places[i], SlideSeconds));
    // The new rung grows once the slides are done, and only then are taps let through again.
    rotation.Append(Motion::Scale(last, 1, 0.2f)).Call(On(this, [this] {
        Showing().Unmask(ClaimMask);
    }));
    Showing().Own(rotation);
}

// An ad that still plays closes the menu itself, once it has paid.
void EndlessEnergyMenu::OnTimeOver() {
    if (!ad.IsPlaying()) HideThisForm();
}

void EndlessEnergyMenu::OnRewardAdEarned() {
    RewardManager::Instance().AddNeedGetReward(MergeItemData::EnergyItemData(AdEnergy),
                                               "EndlessEnergy_Ads");
    // The energy was only queued above; this presents it before the menu goes.
    OfferFlow::Present({}, RewardPanelType::None, true);
    Offers::Report("Endless_Energy_Ads");
    HideThisForm();
}

void EndlessEnergyMenu::OnCloseClicked() {
    // A player who has claimed something goes on to the start menu, even when the menu was opened
    // from the energy bar.
    if (everClaimedSomeReward)
        return HideThisForm([] { MultiEnergyFront::Get().PopupStartMenu(); });
    if (fromEnergyBarClickCache) return HideThisForm();
    Dusk::AwaitAfter(*this);
    // Nothing was claimed and the menu was not opened from the energy bar, so the energy pack is
    // offered once this menu has closed.
    HideThisForm([] { MergeNoEnergyMenu::OfferEnergyPack(); });
}
