/*
 * Offers the current stage's pack and carries the player's decision back to the caller. The reward
 * and confirm menus hand one request to each other through SwitchTo, so its mode and callback
 * survive going back and forth. Buying, declining or running out of time ends in Finish, which
 * tells the caller and hides the menu.
 */
#include "events/bingo/screens/WC26StagePackScreens.h"

#include "engine/draw/Text.h"
#include "events/bingo/WC26ActivityModel.h"
#include "framework/util/Children.h"
#include "player/items/GameExtension.h"
#include "rewards/RewardManager.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF_AFTER(WC26StagePackRewardMenu, Popup, buyButton, priceText, itemSlotTemplate,
                itemSlotRoot)
FIELDS_OF_AFTER(WC26StagePackConfirmMenu, Popup, giveUpButton, confirmButton)

namespace {
using enum WC26StagePackMenuMode;

WC26ActivityModel& Model() {
    return WC26ActivityModel::Instance();
}
}  // namespace

void WC26StagePackMenu::OnOpen(const Value& userData) {
    const auto* given = userData.As<WC26StagePackMenuUserData>();
    // Opened without user data, the menu works as Manual and has no caller to tell.
    request = given ? *given : WC26StagePackMenuUserData{};
    // Finish appends to this action in the same mode, so leftovers of an earlier showing must go
    // first.
    if (request.Mode == ScheduleEnd) onHideCompleteAction.Clear();
}

void WC26StagePackMenu::OnEscapeBtnClicked() {
    if (request.Mode != ScheduleEnd) OnCloseClicked();
}

void WC26StagePackMenu::SwitchTo(const char* otherMenu) {
    GameManager::UI->ShowUIFormWithGlobalMask(
        otherMenu, On(Showing(), [this](UIForm&) { HideThisForm(); }), {}, Value(request));
}

void WC26StagePackMenu::Finish() {
    // Emptied before it is called, so a second Finish would not tell the caller again.
    const Action<> closed = std::exchange(request.OnClosed, nullptr);
    if (request.Mode == ScheduleEnd) {
        // In this mode the schedule ends once the menu is hidden, and the caller hears of it after
        // that. In the others the caller is told before the hiding starts.
        onHideCompleteAction.Append(Always([closed] {
            Model().EndSchedule();
            closed();
        }));
    } else {
        closed();
    }
    HideThisForm();
}

void WC26StagePackRewardMenu::OnOpen(const Value& userData) {
    WC26StagePackMenu::OnOpen(userData);
    isTaken = false;
    Bind(buyButton, &WC26StagePackRewardMenu::Take);
    buyButton->interactable = Model().CanPurchaseCurrentStagePack();
    GameExtension::SetPriceFromProduct(*priceText, Model().GetCurrentStagePackProduct());

    const auto rewards = Model().CollectUnclaimedCurrentStagePackRewardsPreview();
    const auto slots =
        GameUtility::AddChild(*itemSlotRoot, *itemSlotTemplate, static_cast<int>(rewards.size()));
    for (std::size_t i = 0; i < rewards.size(); ++i) slots[i]->OnInit(rewards[i]);
    if (const auto* schedule = Model().Schedule()) CountDownTo(schedule->EndDayTimeStamp());
}

void WC26StagePackRewardMenu::OnCloseClicked() {
    if (isTaken) return;  // the reward panel that opens now closes this menu
    if (request.Mode == Manual) return HideThisForm();
    SwitchTo(WC26StagePackConfirmMenu::FormName);
}

// The packs end with the event, so nothing is left to decide.
void WC26StagePackRewardMenu::OnTimeOver() {
    // Once the pack is taken, the reward panel's callback calls Finish itself.
    if (!isTaken) Finish();
}

void WC26StagePackRewardMenu::Take() {
    // A failed take leaves isTaken unset, so the menu can still be closed or the button pressed
    // again.
    if (!Model().TakeCurrentStagePack()) return;
    isTaken = true;
    if (request.Mode == Manual) request.OnClosed = nullptr;
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, false,
                                                 On(Showing(), [this] { Finish(); }));
}

void WC26StagePackConfirmMenu::OnOpen(const Value& userData) {
    WC26StagePackMenu::OnOpen(userData);
    Bind(giveUpButton, &WC26StagePackConfirmMenu::Decline);
    Bind(confirmButton, &WC26StagePackConfirmMenu::OnCloseClicked);
}

void WC26StagePackConfirmMenu::Decline() {
    giveUpButton->OnReset();  // the caller may move on to a stage whose pack is still open
    // Must come before Finish: the caller may be AdvanceRound, which would find the decision still
    // open and offer the pack again.
    Model().DeclineCurrentStagePackOffer();
    Finish();
}
