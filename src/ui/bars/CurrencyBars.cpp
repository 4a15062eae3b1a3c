/*
 * Gives CountUpBar its concrete amounts: coins, diamonds, story coins and accelerate cards. Each
 * bar subscribes to its own change event for as long as `use` lasts and hands the change to
 * OnNumChange. The accelerate card bar replaces that method, because it adds up the changes
 * themselves and may stop at a number given in `shownNum`. GuideShine is the highlight of a bar;
 * it is loaded on the first Show and kept for later ones.
 */
#include "ui/bars/CurrencyBars.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/ResourceComponent.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/ShopFront.h"
#include "player/fronts/TutorialFront.h"
#include "services/language/NumberText.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/MeetAs.h"
#include "ui/popups/FlowForms.h"

FIELDS_OF_AFTER(CoinBarManager, CountUpBar, shinningEffectRoot | MayBeMissing)
FIELDS_OF_AFTER(AccelerateCardBarManager, CountUpBar, shownNum, shinningEffectRoot | MayBeMissing)

namespace {
constexpr int LargestPlainNumber = 9999;
constexpr const char* Shop = "MergeShopMenu";
}  // namespace

// ---- The highlight of a tutorial

void GuideShine::Show(UIForm& bar, Ref<Transform> root) {
    wanted = true;
    if (effect) return effect->SetActive(true);
    // One load is enough: the one under way reads `wanted` when it ends.
    if (handle.IsValid()) return;
    const auto place = [=, this](SceneObject& made) {
        effect = &made;
        if (root) made.SetParent(&root->GetObject());
        made.GetTransform().SetLocalPosition({0, 0});
        made.GetTransform().SetScale(1);
        // Hide may have come during the load, so the latest wish counts: after Show and then Hide,
        // the effect arrives inactive.
        made.SetActive(wanted);
    };
    handle = GameManager::Resource->InstantiateAsync("CoinBarShinningSpine", &bar.GetObject(),
                                                     On(bar, place));
}

void GuideShine::Hide() {
    wanted = false;
    if (effect) effect->SetActive(false);
}

// ---- Coins

void CoinBarManager::Listen() {
    GameManager::Event->Subscribe<CoinNumChangeEventArgs>(
        On(use, [this](const CoinNumChangeEventArgs& change) { OnNumChange(change.ChangeNum); }));
}

int CoinBarManager::GetAmount() const {
    return GameManager::PlayerData->GetCurCoin();
}

std::string CoinBarManager::Write(int number) const {
    // 9999 is written in full, while 12345 becomes 12k, without decimals.
    if (number <= LargestPlainNumber) return std::to_string(number);
    return Format("{0:F0}k", static_cast<float>(number) / 1000);
}

// ---- Diamonds

void DiamondBarManager::Listen() {
    GameManager::Event->Subscribe<DiamondNumChangedEventArgs>(On(
        use, [this](const DiamondNumChangedEventArgs& change) { OnNumChange(change.ChangeNum); }));
}

int DiamondBarManager::GetAmount() const {
    return GameManager::PlayerData->GetCurDiamond();
}

bool DiamondBarManager::CanGetMore() const {
    return ShopFront::Get().IsOn();
}

void DiamondBarManager::OnAddButtonClick() {
    if (TutorialFront::Get().IsIn(MergeGuideType::StageComp_S1)) return;
    // True stands for a choice by hand: JumpToShopIAPTab then opens the shop even when the piggy
    // bank is full.
    GameManager::UI->JumpToShopIAPTab({}, true);
}

// ---- Coins of the stories

void MurmelCoinBarManager::Listen() {
    GameManager::Event->Subscribe<MurmelCoinNumChangeEventArgs>(
        On(use,
           [this](const MurmelCoinNumChangeEventArgs& change) { OnNumChange(change.ChangeNum); }));
}

int MurmelCoinBarManager::GetAmount() const {
    return GameManager::PlayerData->GetCurMurmelCoin();
}

// ---- Accelerate cards

// `shownNum` is the most that a bar of that kind counts to.
int AccelerateCardBarManager::GetAmount() const {
    // Zero means that no number was given, and the bar follows what the player owns.
    return shownNum != 0 ? shownNum : GameManager::PlayerData->GetAccelerateItem();
}

std::string AccelerateCardBarManager::Write(int number) const {
    if (number <= LargestPlainNumber) return std::to_string(number);
    // One decimal is kept here: 12345 becomes 12.3k, where the coin bar writes 12k.
    return DecimalText(number / 1000.0, 1) + "k";
}

void AccelerateCardBarManager::Listen() {
    GameManager::Event->Subscribe<AccelerateCardNumChangedEventArgs>(
        On(use, [this](const AccelerateCardNumChangedEventArgs& change) {
            OnNumChange(change.ChangeNum);
        }));
}

void AccelerateCardBarManager::OnNumChange(int changeNum) {
    // A bar that is not active takes the amount at once instead of counting towards it.
    if (!IsActive()) return Refresh(false);
    // The change is added to the target, not to the shown number, so changes that arrive during a
    // count add up: from a target of 10, +5 and +5 lead to 20. GetAmount is the upper limit, so
    // with a `shownNum` of 18 the count ends at 18.
    count.GoTo(std::min(GetAmount(), count.Target() + changeNum));
}

bool AccelerateCardBarManager::CanGetMore() const {
    return ShopFront::Get().IsOn();
}

void AccelerateCardBarManager::OnAddButtonClick() {
    // Unlike the diamond button, this one asks the shop for its free reward, once the form is
    // shown.
    GameManager::UI->ShowUIFormWithGlobalMask(Shop, Always([](UIForm& form) {
                                                  if (auto* shop = MeetAs<IShopForm>(form))
                                                      shop->ExternalFocusOnFreeReward();
                                              }));
}

void AccelerateCardBarManager::OnRelease() {
    CountUpBar::OnRelease();
    // Cleared so that the next use does not inherit the limit. Whoever wants one has to set it
    // again before OnInit, which already reads the amount.
    shownNum = 0;
}
