/*
 * Fills the two popups that let a player into an edition and settle it afterwards. The menu fixes
 * one state when it opens, and its pictures, buttons and countdown follow from that state. After
 * the end, its close button either hands the unclaimed rewards to the reward menu or ends the
 * event itself. The reward menu holds the list until it is closed, and then passes it on for
 * payment.
 */
#include "events/kit/edition/EditionScreens.h"

#include "engine/scene/SceneObject.h"
#include "events/kit/edition/EditionFlows.h"
#include "framework/core/GameManager.h"
#include "framework/steps/ProcessComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/ReplacePopup.h"

using enum OpenEndMenuState;

FIELDS_OF_AFTER(EditionOpenEndMenu, Popup, confirmButtonToActivity, confirmButton_WaitForLevel_Gray,
                confirmButton_WaitForTime, confirmButton_ForEnd, confirmButton_ForFinish,
                previewImg, openingImg, endSuccessImg, endFailedImg, successContent | MayBeMissing,
                FinishHighestLevelContent | MayBeMissing, countDownRoot, timeToStartInfo,
                timeToEndInfo)

void EditionOpenEndMenu::OnOpen(const Value& userData) {
    // One handler serves all three, because it decides by the shown state and not by the button.
    for (auto& button : {confirmButton_WaitForTime, confirmButton_ForEnd, confirmButton_ForFinish})
        Bind(button, &EditionOpenEndMenu::OnCloseClicked);
    Bind(confirmButtonToActivity, &EditionOpenEndMenu::OnConfirmButtonToActivityClicked);
    Bind(confirmButton_WaitForLevel_Gray, &EditionOpenEndMenu::OnGreyButtonClicked);
    // A state in the user data wins over the entrance's. An entrance state that lies below None is
    // raised to None, which shows an empty face.
    const auto* asked = userData.As<OpenEndMenuState>();
    showingVersionCache = asked ? *asked : std::max(Event().ShowEntrance(), None);
    ShowFace();

    // CanOpen refuses when there is no such row, which is why the pointer is not checked here.
    const EditionRow& edition = *Event().RecentOrRecordedInfo();
    // The comparison rests on the order of the enum: a new state that needs the countdown to the
    // end must stand before End_Success.
    if (showingVersionCache == Open_Level8_TimeNotEnough)
        CountDownTo(edition.StartMomentTimeStamp());
    else if (showingVersionCache < End_Success && showingVersionCache != None)
        CountDownTo(edition.EndMomentTimeStamp());
}

// Switches every object explicitly, so nothing is left over from the layout.
// Open_Level8_TimeNotEnough, for example, shows previewImg, confirmButton_WaitForTime,
// countDownRoot and timeToStartInfo, and hides the rest.
void EditionOpenEndMenu::ShowFace() {
    const OpenEndMenuState face = showingVersionCache;
    const bool waitsForLevel = face == Open_Level6to8_TimeEnough;
    const bool waitsForTime = face == Open_Level8_TimeNotEnough;
    const bool isOpen = face == Open_Level8_TimeEnough_FirstOpen;
    const bool isHighest = face == End_FinishHighestLevel;

    previewImg->SetActive(waitsForLevel || waitsForTime);
    openingImg->SetActive(isOpen);
    // The highest level shares the picture of success, but has its own content and button.
    endSuccessImg->SetActive(face == End_Success || isHighest);
    endFailedImg->SetActive(face == End_Failed);
    if (successContent) successContent->SetActive(face == End_Success);
    if (FinishHighestLevelContent) FinishHighestLevelContent->SetActive(isHighest);

    confirmButtonToActivity->GetObject().SetActive(isOpen);
    confirmButton_WaitForLevel_Gray->GetObject().SetActive(waitsForLevel);
    confirmButton_WaitForTime->GetObject().SetActive(waitsForTime);
    confirmButton_ForEnd->GetObject().SetActive(face == End_Success || face == End_Failed);
    confirmButton_ForFinish->GetObject().SetActive(isHighest);

    countDownRoot->SetActive(waitsForLevel || waitsForTime);
    timeToStartInfo->SetActive(waitsForTime);
    timeToEndInfo->SetActive(waitsForLevel);
}

void EditionOpenEndMenu::OnCloseClicked() {
    // End_FinishHighestLevel does not count as over, so its button only hides the form and leaves
    // the event as it is.
    const bool isOver = showingVersionCache == End_Success || showingVersionCache == End_Failed;
    if (!isOver) return HideThisForm();
    const EditionManager::Rewards rewards = Event().GetActivityNotClaimedRewardList();
    // The event must not be ended on this path: the reward menu opens only if CheckActivityEnd
    // agrees, and ends the event itself once it has paid.
    if (!rewards.empty()) return ReplacePopup(*this, Event().Traits().rewardMenu, {}, rewards);
    Event().EndActivity();
    HideThisForm();
}

void EditionOpenEndMenu::OnConfirmButtonToActivityClicked() {
    GameManager::Process->UnregisterAll();
    // The callback captures the event and not the form, so it does not depend on the form once
    // that is hidden.
    HideThisForm(Always([event = &Event()] { EditionFlows::StartStoryOrEnterBoard(*event); }));
}

void EditionOpenEndMenu::OnGreyButtonClicked() {
    UIExtension::ShowWeakHint("WeakHint.ActivityWillOpenWhenReachLevel8",
                              confirmButton_WaitForLevel_Gray->GetTransform().GetPosition());
}

void EditionRewardMenu::OnOpen(const Value& userData) {
    rewardItemDataListCache = userData.Or(EditionManager::Rewards());
    EXCVStyleUnclaimedRewardPanel::OnOpen(userData);
}

void EditionRewardMenu::OnCloseClicked() {
    // The exchange empties the cache before the payment begins, so a second close cannot hand over
    // the same rewards again.
    Event().PayAndEnd(std::exchange(rewardItemDataListCache, {}));
    HideThisForm();
}
