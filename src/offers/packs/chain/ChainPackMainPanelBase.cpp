/*
 * Draws a chain of stages from one stored number, the count of stages taken. OnOpen repairs that
 * number, fills the stages and starts the entry animation; Take sells just the stage whose index
 * equals it, advances it and has InitStatus redraw the row once the rewards were presented. A
 * theme changes packages, times and storage through the virtual methods.
 */
#include "offers/packs/chain/ChainPackMainPanelBase.h"

#include <algorithm>

#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/FeatureDates.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/ItemRow.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferFlow.h"
#include "offers/passes/columns/PassLevelColumn.h"
#include "player/PlayerDataComponent.h"
#include "player/RewardPanelType.h"
#include "player/items/GameExtension.h"
#include "services/language/NumberText.h"
#include "ui/GlobalMaskReason.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/UIEasyAnim.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/widgets/countdown/TimeUp.h"

FIELDS_OF(ChainPackStage, items, purchaseButton, priceText, discountText | MayBeMissing, lock, over,
          green | MayBeMissing)
FIELDS_OF_AFTER(ChainPackMainPanelBase, Popup, background, stages)

std::vector<ProductNameType> ChainPackMainPanelBase::Products() const {
    return Offers::Ladder(ProductNameType::MidSummerChainPack1, 3);
}

std::int64_t ChainPackMainPanelBase::PackEndTime() const {
    return MidsummerChainPackEndTimestamp;
}

int ChainPackMainPanelBase::GetChainPackStatus() const {
    return GameManager::PlayerData->GetMidsummerChainPackStatus();
}

void ChainPackMainPanelBase::AdvanceChainPackStatus() {
    GameManager::PlayerData->RecordMidsummerChainPackBought();
}

void ChainPackMainPanelBase::ResetChainPackStatus() {
    GameManager::PlayerData->ResetMidsummerChainPack();
}

void ChainPackMainPanelBase::OnOpen(const Value&) {
    // A count equal to the number of stages is a finished chain whose reset in Take did not
    // happen. It starts over here, since otherwise no stage could be bought.
    if (GetChainPackStatus() < 0 || GetChainPackStatus() >= std::ssize(stages))
        ResetChainPackStatus();
    // The earlier end counts; a theme without periods leaves the second value at the maximum, so
    // the pack's end wins.
    CountDownTo(std::min(PackEndTime(), CurrentPeriodEndTime()));
    // Stages, products and discounts share one index, so a layout should have no more than three
    // stages. The first has no discount, hence the empty entry.
    const std::string discounts[] = {"", DiscountValueStringLv2(), DiscountValueStringLv3()};
    const std::vector<ProductNameType> products = Products();
    for (std::size_t i = 0; i < stages.size(); ++i) {
        ChainPackStage& stage = *stages[i];
        stage.items->Show(VisibleContents(products.at(i)));
        GameExtension::SetPriceFromProduct(*stage.priceText, products[i]);
        if (stage.discountText) stage.discountText->SetText(PercentText(discounts[i]));
        Bind(stage.purchaseButton, On(this, [this, i] { Take(static_cast<int>(i)); }));
    }
    InitStatus(true);
    // The mask stays until the background has finished its "show" animation, whose callback lifts
    // it.
    Showing().Mask(GlobalMaskReason::PackAnim);
    PlayThenLoop(*background, "show", "idle",
                 On(Showing(), [this] { Showing().Unmask(GlobalMaskReason::PackAnim); }));
    std::vector<Transform*> columns;
    for (auto& stage : stages) columns.push_back(&stage->GetTransform());
    Showing().Own(UIEasyAnim::InitFadeInSequence(columns, 0.2f, 0.2f));
}

void ChainPackMainPanelBase::OnTimeOver() {
    ShowLastChance(*countdownTimer);
}

void ChainPackMainPanelBase::InitStatus(bool skipAnim) {
    const int taken = GetChainPackStatus();
    int index = 0;
    for (auto& stage : stages) {
        // With 1 taken, stage 0 is marked over, stage 1 has an open button and stage 2 a locked
        // one, and the links of stages 0 and 1 are lit.
        SetShown(stage->purchaseButton, index >= taken);
        SetShown(stage->over, index < taken);
        SetShown(stage->green, index <= taken);
        ShowButtonLock(*stage->purchaseButton, *stage->lock, index <= taken, skipAnim);
        ++index;
    }
}

void ChainPackMainPanelBase::Take(int stage) {
    // Locked buttons stay bound, so a tap too early gets a hint, while one on a stage already
    // taken does nothing.
    if (stage > GetChainPackStatus()) return UIExtension::ShowWeakHint("UI.CloverChainPack.Unlock");
    if (stage < GetChainPackStatus()) return;
    // The stage is counted as taken before its rewards are presented, so the progress does not
    // depend on the player finishing the panel. The mask is set at once and keeps a second tap out
    // until then.
    TakeOffer(Products()[static_cast<std::size_t>(stage)], On(this, [this] {
                  AdvanceChainPackStatus();
                  Showing().Mask(GlobalMaskReason::PackAnim);
                  const auto goOn = [this] {
                      Showing().Unmask(GlobalMaskReason::PackAnim);
                      InitStatus(false);
                      // After the last stage the count returns to 0 before the popup closes, so
                      // the next opening begins with the first stage.
                      if (GetChainPackStatus() < std::ssize(stages)) return;
                      ResetChainPackStatus();
                      HideThisForm();
                  };
                  OfferFlow::Present(On(Showing(), goOn), RewardPanelType::ShopRewardPanel_IAP,
                                     true);
              }));
}
