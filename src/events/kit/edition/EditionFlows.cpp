/*
 * Decides what the player sees on the way into an edition and at its end. The two IfDue functions
 * serve the map's queue and take over its step only when a menu really comes up. A tap goes
 * through ShowNoticeOrEnter to the notice or to the story, and from there to the board. Each stage
 * asks the event again, because time passes between them.
 */
#include "events/kit/edition/EditionFlows.h"

#include "events/kit/edition/EditionManager.h"
#include "player/PlayerDataComponent.h"
#include "plugins/popups/PopupStep.h"
#include "story/MergeStoryPanel.h"
#include "ui/GameUIComponent.h"

using enum OpenEndMenuState;

bool EditionFlows::ShowOpenMenuIfDue(EditionManager& event, StepLease step) {
    const OpenEndMenuState face = event.ShowEntrance();
    if (face == Hidden || !event.CheckHaveAssetAndAddDownload()) return false;
    // Taking the notice marks it as shown and saves that, so it comes after the asset check. The
    // other way round, a menu still downloading would use up its only showing here.
    if (!event.TakeNotice(face)) return false;
    PopupStep::Show(std::move(step), event.Traits().openEndMenu, {}, {}, face);
    return true;
}

bool EditionFlows::ShowEndMenuIfDue(EditionManager& event, StepLease step) {
    if (GameManager::PlayerData->GetAnimLevel() < EditionManager::UnlockLevel) return false;
    if (!event.CheckActivityEndAndEndActivitySilentlyIfTooLate()) return false;
    if (!event.CheckHaveAssetAndAddDownload()) return false;

    const auto rewards = event.Traits().endsWithRewardMenu ? event.GetActivityNotClaimedRewardList()
                                                           : EditionManager::Rewards();
    if (!rewards.empty()) {
        PopupStep::Show(std::move(step), event.Traits().rewardMenu, {}, {}, rewards);
    } else {
        // Only a full chain is a success: by the base class's count, 11 of 12 props give about
        // 0.92 and show End_Failed.
        const OpenEndMenuState face = event.GetActivityProgress() >= 1 ? End_Success : End_Failed;
        PopupStep::Show(std::move(step), event.Traits().openEndMenu, {}, {}, face);
    }
    return true;
}

void EditionFlows::ShowNoticeOrEnter(EditionManager& event) {
    const OpenEndMenuState face = event.ShowEntrance();
    if (face == Hidden) return;
    // TakeNotice runs first, so a notice seen by tapping does not come up again in the queue. The
    // notices for a low level or an early time return at every tap; the opening one shows once,
    // and later taps lead in.
    if (event.TakeNotice(face) || face != Open_Level8_TimeEnough_FirstOpen)
        GameManager::UI->ShowUIFormWithGlobalMask(event.Traits().openEndMenu, {}, {}, face);
    else
        StartStoryOrEnterBoard(event);
}

void EditionFlows::EnterBoard(EditionManager& event) {
    if (event.ActivityIsNowOpen())
        GameManager::UI->ShowUIFormWithGlobalMask(event.Traits().boardForm);
}

void EditionFlows::StartStoryOrEnterBoard(EditionManager& event) {
    if (!event.ActivityIsNowOpen()) return;
    // The row cannot be null here, since an edition only counts as open when one was found. An ID
    // below 1 means that there is no story.
    const int storyID = event.RecentActivityInfo()->storyID;
    if (storyID < 1 || GameManager::PlayerData->GetTargetStoryIsFinished(storyID))
        return EnterBoard(event);

    // A manager lives as long as the game. A story that cannot be shown is told the next time.
    const Action<> enter = Always([event = &event] { EnterBoard(*event); });
    const Action<> told = Always([event = &event, storyID, enter] {
        GameManager::PlayerData->SetTargetStoryIDFinished(storyID);
        event->OnStoryTold();
        enter();
    });
    GameManager::UI->ShowUIFormWithGlobalMask<MergeStoryPanel>(
        Always([told](UIForm& story) { story.onHideCompleteAction.Append(told); }), enter, storyID);
}
