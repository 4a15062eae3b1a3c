/*
 * Runs the popups around the beginning and the end of a task pass. At the end,
 * TaskPassOpenEndMenuV2 leads a player without the premium pass to the reward menu as a reminder,
 * and others to PayRestOrEnd. That helper offers what is still unclaimed or, if nothing is, ends
 * the pass. The boolean handed to the reward menu picks its version: true to remind, false to
 * claim.
 */
#include "offers/passes/task/screens/TaskPassSeasonScreens.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/HandOver.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/ItemRow.h"
#include "offers/kit/OfferFlow.h"
#include "offers/passes/task/TaskPassManager.h"
#include "offers/passes/task/screens/TaskPassTaskPropV2.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "player/RewardPanelType.h"
#include "player/behaviour/PlayerTaskPassData.h"
#include "player/fronts/TutorialFront.h"
#include "player/items/GameExtension.h"
#include "rewards/RewardManager.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/PopupMenuForm.h"
#include "ui/popups/ReplacePopup.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(TaskPassOpenEndMenuV2, Popup, confirmButton, seasonOpenImage, seasonCloseImage)
FIELDS_OF_AFTER(TaskPassFinishTaskMenuV2, Popup, confirmButton, cards)
FIELDS_OF_AFTER(TaskPassRewardMenuV2, Popup, confirmButton, buyButton, priceText,
                infoForRemindPurchase, infoForClaimRestReward, items)
FIELDS_OF_AFTER(TaskPassConfirmMenuV2, Popup, giveUpButton, confirmButton)
FIELDS_OF_AFTER(TaskPassRewardPanel, Popup, items, confirmButton)

namespace {
constexpr const char* RewardMenuName = "TaskPassRewardMenuV2";
constexpr int Columns = 5;  // of the plates that show rewards

void EndPass() {
    // Makes a second call harmless: ClaimRest ends the pass itself, and the reward panel it opens
    // comes by here again when it closes.
    if (!TaskPassManager::Record().isOpen) return;
    // The unopened chests are paid while the pass is still open; ending it comes last.
    TaskPassManager::Instance().PayUnopenedChests();
    GameManager::PlayerData->EndTaskPass();
}

void PayRestOrEnd(PopupMenuForm& popup) {
    // After Buy the pass is still open, so rewards left unclaimed lead back to the reward menu in
    // its claiming version. Once ClaimRest has ended the pass, the popup just hides.
    if (TaskPassManager::Record().isOpen && TaskPassManager::HasTaskPassUnclaimedReward())
        return ReplacePopup(popup, RewardMenuName, {}, false);
    EndPass();
    popup.HideThisForm();
}
}  // namespace

void TaskPassOpenEndMenuV2::OnOpen(const Value& userData) {
    // Kept for OnCloseClicked, which gets no user data. Missing data means the version for the
    // end.
    isOpenVersionCache = userData.Or(false);
    Bind(confirmButton, &TaskPassOpenEndMenuV2::OnCloseClicked);
    SetShown(seasonOpenImage, isOpenVersionCache);
    SetShown(seasonCloseImage, !isOpenVersionCache);
    SetShown(countdownTimer, isOpenVersionCache);
    if (!isOpenVersionCache) return;
    CountDownTo(TaskPassManager::Record().endTimeStampInSecond);
    // The tutorial shows it too; the map need not announce the pass again.
    GameManager::PlayerData->SetIsTaskPassOpenMenuShown(true);
    GameManager::PlayerData->SetIsTaskPassEveryDayTaskShown(true);
}

void TaskPassOpenEndMenuV2::OnCloseClicked() {
    const PlayerTaskPassData& pass = TaskPassManager::Record();
    if (!isOpenVersionCache) {
        // The reminder needs a player who lacks the premium pass and has reached a level. At level
        // 0 there is nothing to remind of, so that player goes straight on; at level 3 without the
        // pass the reminder comes.
        if (pass.hasPurchaseBP || pass.taskPassLevel < 1) return PayRestOrEnd(*this);
        return ReplacePopup(*this, RewardMenuName, {}, true);
    }
    // Only the step that announces the pass leads there itself, by way of the board's entrance.
    if (!TutorialFront::Get().IsIn(MergeGuideType::MergeGuide_33_0))
        return ReplacePopup(*this, "TaskPassMainMenuV2");
    // The guide's step is finished once this popup is gone, so whatever the tutorial does next
    // does not start beneath it.
    HideThisForm([] { TutorialFront::Get().Finish(MergeGuideType::MergeGuide_33_0); });
}

void TaskPassFinishTaskMenuV2::OnOpen(const Value&) {
    GameManager::PlayerData->SetIsTaskPassEveryDayTaskShown(true);
    Bind(confirmButton, &TaskPassFinishTaskMenuV2::OnCloseClicked);
    // A copy, because the next call reorders the list and the record's own order should stay.
    std::vector<int> ids = TaskPassManager::Record().recentTaskIDList;
    TaskPassManager::MoveMergeTasksToFront(ids);
    TaskPassTaskPropV2::FillCards(*cards, ids);
}

void TaskPassRewardMenuV2::OnOpen(const Value& userData) {
    // One flag switches the whole menu: the buy button with the premium rewards, or the confirm
    // button with the unclaimed ones. Both buttons are bound below, but just one of them is shown.
    const bool reminds = isRemindPurchaseBPVersion = userData.Or(false);
    SetShown(buyButton, reminds);
    SetShown(infoForRemindPurchase, reminds);
    SetShown(confirmButton, !reminds);
    SetShown(infoForClaimRestReward, !reminds);
    items->ShowLarge(Summed(reminds ? TaskPassManager::GetTaskPassAllPremiumRewardListIfBuyBP()
                                    : TaskPassManager::GetAllUnclaimedTaskPassRewardList()),
                     Columns);
    GameExtension::SetPriceFromProduct(*priceText, ProductNameType::TaskPass_Vip_NewScore);
    Bind(confirmButton, &TaskPassRewardMenuV2::ClaimRest);
    Bind(buyButton, &TaskPassRewardMenuV2::Buy);
}

void TaskPassRewardMenuV2::OnCloseClicked() {
    // Closing the claiming version claims as well, so the player cannot lose rewards by closing
    // it. The reminder asks for confirmation first.
    if (!isRemindPurchaseBPVersion) return ClaimRest();
    ReplacePopup(*this, "TaskPassConfirmMenuV2");
}

void TaskPassRewardMenuV2::ClaimRest() {
    constexpr std::size_t MostOnAPanel = 6;
    // Read before the claim on the next line, after which these rewards no longer count as
    // unclaimed.
    const std::vector<MergeItemData> rewards = TaskPassManager::GetAllUnclaimedTaskPassRewardList();
    TaskPassManager::ClaimAllTaskPassUnclaimedReward();
    EndPass();
    // Six rewards still go to the default reward panel. Seven are credited at once and listed in
    // TaskPassRewardPanel, which just displays them. The count is taken before Summed, so equal
    // items count singly.
    if (rewards.size() > MostOnAPanel) {
        RewardManager::Instance().AddRewardsWithoutAnim(rewards, "TaskPass_FinalReward");
        return ReplacePopup(*this, "TaskPassRewardPanel", {}, rewards);
    }
    RewardManager::Instance().AddNeedGetReward(rewards, "TaskPass_FinalReward");
    OfferFlow::CloseAndPresent(*this, RewardPanelType::DefaultRewardPanel, true);
}

void TaskPassRewardMenuV2::Buy() {
    // Ignores a further click once the premium pass is owned.
    if (TaskPassManager::Record().hasPurchaseBP) return;
    const std::vector<MergeItemData> rewards =
        TaskPassManager::GetTaskPassAllPremiumRewardListIfBuyBP();
    TakeOffer(ProductNameType::TaskPass_Vip_NewScore, On(this, [&] {
                  TaskPassManager::Report("Last_Chance_Purchase");
                  TaskPassManager::ClaimAllTaskPassPremiumReward();
                  RewardManager::Instance().AddRewardsWithoutAnim(rewards, "TaskPass_Buy");
                  // The package's own items come first, in their own panel.
                  const HandOver waiting(onHideCompleteAction.Take());
                  const auto showList = [=] {
                      GameManager::UI->ShowUIFormWithGlobalMask(
                          "TaskPassRewardPanel",
                          Always([=](UIForm& list) { waiting.To(list.onHideCompleteAction); }),
                          Always([=] { waiting.Run(); }), rewards);
                  };
                  // The pass is not ended here. That is left to TaskPassRewardPanel, whose closing
                  // goes through PayRestOrEnd.
                  OfferFlow::CloseAndPresent(*this, RewardPanelType::ShopRewardPanel_IAP, false,
                                             Always(showList));
              }));
}

void TaskPassConfirmMenuV2::OnOpen(const Value&) {
    Bind(confirmButton, &TaskPassConfirmMenuV2::OnCloseClicked);
    // Giving up drops the premium rewards but not the others: what was reached and not claimed is
    // still offered before the pass ends.
    Bind(giveUpButton, On(this, [this] { PayRestOrEnd(*this); }));
}

void TaskPassConfirmMenuV2::OnCloseClicked() {
    // The confirm button and closing both mean going back, so the player sees the reminder again
    // with its offer.
    ReplacePopup(*this, RewardMenuName, {}, true);
}

void TaskPassRewardPanel::OnOpen(const Value& userData) {
    items->ShowLarge(Summed(userData.Or(std::vector<MergeItemData>())), Columns);
    Bind(confirmButton, &TaskPassRewardPanel::OnCloseClicked);
    SoundExtension::PlayAudio("SFX_shopBuySuccess");
}

void TaskPassRewardPanel::OnCloseClicked() {
    // The rewards in this list were credited without an animation, so the item data is synced when
    // the list closes, before the next popup or the end of the pass.
    GameManager::PlayerData->SyncAllItemData();
    PayRestOrEnd(*this);
}
