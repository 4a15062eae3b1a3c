/*
 * Closes out an event with popups: the congratulation panel closes itself once the event is over,
 * while the two end panels refuse to open before that. Both end panels settle the run through
 * ClaimUnclaimedRewardsAndEnd, one when the player leaves it and the other while it gathers the
 * rewards to list.
 */
#include "events/kit/screens/EventEndScreens.h"

#include "engine/base/Value.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/run/BoardEventModel.h"
#include "events/kit/run/StagedEventModel.h"
#include "framework/core/GameManager.h"
#include "framework/steps/HandOver.h"
#include "player/PlayerDataComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/UIForm.h"
#include "ui/popups/FormChain.h"

FIELDS_OF_AFTER(EventCongratulationPanel, Popup, continueButton)
FIELDS_OF_AFTER(EventEndPanel, Popup, seeUButton, winTextRoot, winCG, loseTextRoot, loseCG)

void EventCongratulationPanel::OnOpen(const Value&) {
    Bind(continueButton, &EventCongratulationPanel::OnCloseClicked);
    CountDownTo(Event().EndTime());
    isClosing = false;
}

void EventCongratulationPanel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    // While the event is open, the exchange is not reached. The first update after the end sets
    // the flag and closes; later updates find it set, so a panel that is still hiding is not
    // closed again.
    if (!Event().ActivityIsNowOpen() && !std::exchange(isClosing, true)) OnCloseClicked();
}

bool EventEndPanel::CanOpen() {
    return !Event().ActivityIsNowOpen();
}

void EventEndPanel::OnOpen(const Value&) {
    Bind(seeUButton, &EventEndPanel::OnCloseClicked);
    const bool isWon = Event().IsWon();
    for (const auto& part : {winTextRoot, winCG}) part->SetActive(isWon);
    for (const auto& part : {loseTextRoot, loseCG}) part->SetActive(!isWon);
}

// The list takes over what waits for this panel, so the map's next popup comes after it.
void EventEndPanel::OnCloseClicked() {
    const std::vector<MergeItemData> paid = Event().ClaimUnclaimedRewardsAndEnd(true);
    if (!paid.empty()) {
        // Taken before HideThisForm, or hiding this panel would already run it. With nothing paid
        // it stays in place and follows the hide.
        const HandOver rest(onHideCompleteAction.Take());
        FormChain::ShowNext(rest, Event().AssetName("UnclaimedRewardPanel"), paid);
    }
    HideThisForm();
}

bool EventEndAndUnclaimedPanel::CanOpen() {
    return !Event().ActivityIsNowOpen();
}

std::vector<MergeItemData> EventEndAndUnclaimedPanel::ClaimUnclaimedRewards() {
    Showing().AtEnd([] {
        if (GameManager::PlayerData) GameManager::PlayerData->SyncAllItemData();
    });
    return Event().ClaimUnclaimedRewardsAndEnd(false);
}
