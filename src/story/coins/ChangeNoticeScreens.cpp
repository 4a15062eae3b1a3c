/*
 * Offers the map two popups about the end of the former coin period, a plain notice and a
 * compensation that pays out, and runs both. They share one flag in the dress-up model: while it
 * is set, neither filter lets its popup through. The notice sets the flag as soon as it is ready,
 * the compensation only when it is left and has paid. The sign of the current order id decides
 * between them for players of the order chain.
 */
#include "story/coins/ChangeNoticeScreens.h"

#include "framework/steps/ProcessType.h"
#include "merge/board/model/MergeModel.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "rewards/RewardManager.h"
#include "story/dressup/MurmelDressUpModel.h"
#include "tables/GameConfig.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF_AFTER(MurmelChangeNotifyPanel, Popup, confirmButton)
FIELDS_OF_AFTER(MurmelChangeCompensationPanel, MurmelChangeNotifyPanel, compensationItem)

namespace {
MurmelDressUpModel& Model() {
    return MurmelDressUpModel::Instance();
}

bool WasTold() {
    return Model().Data.hasPopedNotifyOrCompensationPanel;
}

bool HasMetTheCoins() {
    return TutorialFront::Get().IsFinished(MergeGuideType::MergeGuide_48_1);
}
}  // namespace

void MurmelNotifyBehaviours::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    // The filter asks WasTold first, so NeedToPopNotifyPanel, which may itself set the flag, is
    // not run again once the player was told.
    content.Add<GeneralMapTopPopupBehaviour>(
        PopupRow{.type = ProcessType::MurmelNotify,
                 .priority = 1999,
                 .panelName = "MurmelChangeNotifyPanel",
                 .onPopupReady = [] { Model().MarkToldOfChange(); },
                 .filters = {[] { return !WasTold() && NeedToPopNotifyPanel(); }}});
    // There is no onPopupReady here: the flag waits for OnCloseClicked, so a player who quits with
    // the popup still open stays due for the payment.
    content.Add<GeneralMapTopPopupBehaviour>(
        PopupRow{.type = ProcessType::MurmelCompensation,
                 .priority = 1998,
                 .panelName = "MurmelChangeCompensationPanel",
                 .filters = {[] { return !WasTold() && NeedToPopCompensationPanel(); }}});
}

bool MurmelNotifyBehaviours::NeedToPopNotifyPanel() {
    if (Model().Data.isNewPlayerAfterFormerMurmelEnd) return false;
    MergeModel& board = MergeModel::Instance();
    // An id below 0 means the chain has ended and nothing is left to pay: -12 gets this notice,
    // while 3 is left to NeedToPopCompensationPanel.
    if (board.GetUseMurmelTask()) return board.GetCurrentMurmelTaskID() < 0;
    if (GameManager::PlayerData->GetAnimLevel() >= GameConfig::UnlockMurmelLevel)
        return HasMetTheCoins();
    Model().MarkToldOfChange();  // nothing has changed for so young a player
    return false;
}

bool MurmelNotifyBehaviours::NeedToPopCompensationPanel() {
    MergeModel& board = MergeModel::Instance();
    return !Model().Data.isNewPlayerAfterFormerMurmelEnd && board.GetUseMurmelTask() &&
           HasMetTheCoins() && board.GetCurrentMurmelTaskID() >= 0;
}

void MurmelChangeNotifyPanel::OnOpen(const Value&) {
    // The override of OnCloseClicked is reached through this pointer too, so the compensation
    // panel, which calls this OnOpen, pays on its confirm button without a binding of its own.
    Bind(confirmButton, &MurmelChangeNotifyPanel::OnCloseClicked);
    CountDownTo(MurmelDressUpModel::GetFormerMurmelEndTimeStamp());
}

void MurmelChangeCompensationPanel::OnOpen(const Value& userData) {
    MurmelChangeNotifyPanel::OnOpen(userData);
    compensationItem->InitWithxNum(MergeModel::Instance().GetRestingMurmelTaskTotalReward());
}

void MurmelChangeCompensationPanel::OnCloseClicked() {
    MergeModel& board = MergeModel::Instance();
    // Covers a second tap while the rewards are being shown: the flag is set by then, so the form
    // just closes and nothing is paid twice.
    if (WasTold() || board.GetCurrentMurmelTaskID() < 0) return HideThisForm();
    // The sum is taken while the unfinished orders still stand, so it must stay ahead of
    // FinishAllMurmelTask.
    const MergeItemData coins = board.GetRestingMurmelTaskTotalReward();
    board.FinishAllMurmelTask();
    Model().MarkToldOfChange();
    RewardManager& rewards = RewardManager::Instance();
    if (coins.itemNum > 0) rewards.AddNeedGetReward(coins, "MurmelChange");
    // Runs even when there were no coins to add, since the form is closed from its callback.
    rewards.ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, true,
                               On(Showing(), [this] { HideThisForm(); }));
}
