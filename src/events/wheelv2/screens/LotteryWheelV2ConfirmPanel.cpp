/*
 * Spends tickets on one good and then shows the rewards in order: first the good that the exchange
 * queued, then the shop's final rewards if this exchange completed it. The exchange has credited
 * everything before the first showing begins, so the rest is presentation. Work that was waiting
 * for this popup to close is carried along and runs after the last showing.
 */
#include "events/wheelv2/screens/LotteryWheelV2ConfirmPanel.h"

#include "engine/draw/Text.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/Transform.h"
#include "events/kit/draws/RockPartyItemSlot.h"
#include "events/wheelv2/DTLotteryWheelV2.h"
#include "events/wheelv2/LotteryWheelV2Behaviours.h"
#include "events/wheelv2/LotteryWheelV2Logic.h"
#include "events/wheelv2/LotteryWheelV2Model.h"
#include "events/wheelv2/screens/LotteryWheelV2ShopPanel.h"
#include "framework/steps/TaskComponent.h"
#include "player/RewardPanelType.h"
#include "player/items/PendingItemPool.h"
#include "rewards/RewardManager.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/FormChain.h"
#include "ui/widgets/items/RewardPreviewer.h"

FIELDS_OF_AFTER(LotteryWheelV2ConfirmPanel, Popup, continueButton, rewardItem, costText)

namespace {
constexpr ChestScene FinalChest{.open = "open4",
                                .rewards = 0.45f,
                                .effect = -1,
                                .title = ChestTitle::AfterRewards,
                                .arrival = "idle4",
                                .startScale = 0.4f};
}  // namespace

LotteryWheelV2FinalRewardPanel::LotteryWheelV2FinalRewardPanel() : ClaimChestPanel(FinalChest) {}

void LotteryWheelV2FinalRewardPanel::Enter() {
    // The chest leaps out of the shop's preview chest, so its start must be set before the base
    // class begins the entrance. If the shop is not open, the cast gives null and the chest enters
    // in its usual way.
    const auto* shop = dynamic_cast<LotteryWheelV2ShopPanel*>(GameManager::UI->GetUIForm(
        LotteryWheelV2Behaviours::AssetNameModifier("LotteryWheelV2ShopPanel")));
    if (shop) JumpOutOf(shop->finalRewardPreviewer->trigger->GetObject());
    ClaimChestPanel::Enter();
}

void LotteryWheelV2ConfirmPanel::OnOpen(const Value& userData) {
    // Without an id the good is 0. A good that is not in the table shows an empty reward and a
    // price of 0.
    goodID = userData.Or(0);
    Bind(continueButton, &LotteryWheelV2ConfirmPanel::OnContinueButtonClicked);
    const LotteryWheelV2SingleGood* good = DTLotteryWheelV2::Get().GetSingleGood(goodID);
    rewardItem->OnInit(good ? good->Reward() : MergeItemData());
    costText->SetText(std::to_string(good ? good->ticketCost : 0));
}

void LotteryWheelV2ConfirmPanel::OnContinueButtonClicked() {
    if (Pointer::IsTappingOn()) return;
    auto& model = LotteryWheelV2Model::Instance();
    // The flag is read before and after the exchange, because only the exchange that turns it on
    // may show the final rewards. Later exchanges of infinite goods find it already set and show
    // just their own good.
    const bool wasClaimed = model.Data.finalRewardClaimed;
    if (model.TryExchange(goodID) != LotteryWheelV2Result::Success) return;
    std::vector<MergeItemData> finals;
    if (!wasClaimed && model.Data.finalRewardClaimed) finals = model.GetShop()->FinalRewards();

    // Must be taken before the form is hidden, or the waiting work could run at its closing, ahead
    // of the rewards.
    const Action<> waiting = FormChain::TakeWaiting(*this);
    // Holds the final rewards back from view until their chest shows them. The inner steps copy
    // this handle, so it lives until ShowFinalRewards has been called.
    const PendingItemPool::Unseen unseen = PendingItemPool::Instance().Withhold(finals);
    HideThisForm(Always([=] {
        RewardManager::Instance().ShowNeedGetRewards(
            RewardPanelType::DefaultRewardPanelWithEffect, false,
            Always([=] { ShowFinalRewards(*unseen, waiting); }));
    }));
}

// Nothing is granted here: the rewards are only queued as already granted and then shown. An empty
// list goes straight on to onComplete, so the chain never stalls.
void LotteryWheelV2ConfirmPanel::ShowFinalRewards(const std::vector<MergeItemData>& rewards,
                                                  Action<> onComplete) {
    if (rewards.empty()) return onComplete();
    // A delay of 0 puts the queueing off to a task of its own, outside the completion call of the
    // previous reward panel.
    GameManager::Task->AddDelayTriggerTask(
        0, Always([=] {
            RewardManager& manager = RewardManager::Instance();
            for (const auto& reward : rewards) manager.AddAlreadyGrantedRewardPresentation(reward);
            manager.ShowNeedGetRewards(RewardPanelType::LotteryWheelV2FinalRewardPanel, false,
                                       onComplete, {}, {}, /*mute=*/true);
        }));
}

void LotteryWheelV2ConfirmPanel::OnRelease() {
    rewardItem->OnRelease();
    Popup::OnRelease();
}
