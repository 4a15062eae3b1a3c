/*
 * Decides when an event shows its entrance and its popups on the map, and registers them with the
 * content. The filters compare the player's progress, the calendar and the saved run each time
 * they are asked. The filter of the start popup also starts the run, and a silent end settles the
 * old run and then tries the same start again. The popups share two saved flags, which keep the
 * preview and the start from being announced twice.
 */
#include "events/kit/run/EventOnMap.h"

#include "events/kit/run/EventRun.h"
#include "events/kit/run/EventTables.h"
#include "framework/core/GameManager.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"

namespace {
constexpr int EntranceLevel = 5, OpeningLevel = 7, OpeningWave = 3;
constexpr int PopupsPerVisit = 2;

// Without a wave only the level counts, as for the preview and the end.
bool HasReached(int level, int wave = 0) {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    return player.GetAnimLevel() >= level && player.GetOrderSingleWaveRewardIndex() >= wave;
}

bool HasEntrance(const EventRun& run) {
    const EventSchedule* current = run.CurrentSchedule(true);
    if (!current || !HasReached(EntranceLevel, OpeningWave)) return false;
    // With no run going, the entrance stands for the announced schedule, provided that it may
    // still be started. A run that is going must be the announced one itself, or one that a wrong
    // clock began and that is yet to be replaced.
    if (run.Ended()) return run.MayStart(*current);
    return current->scheduleID == run.ScheduleID() || run.IsFromAWrongClock();
}

bool IsPreviewDue(const EventRun& run) {
    const EventSchedule* coming = run.CurrentSchedule(true);
    // The schedule was looked up with its preview included, so this leaves the time between the
    // preview day and the start.
    return HasReached(OpeningLevel) && run.Ended() && !run.GetPreviewPoped() && coming &&
           TimeUtil::GetRecentTimeStampInSeconds() < coming->StartDayTimeStamp();
}

// Starts the run, also on a visit on which its popup cannot be shown, and anew when a wrong date had
// ended it. What a wrong clock has begun is settled first, since it would keep this run away.
bool StartAndAnnounce(EventRun& run) {
    const EventSchedule* current = run.CurrentSchedule(false);
    // Returns before anything is changed, so a player below the required progress neither starts
    // nor loses a run here.
    if (!EventOnMap::PlayerMayTakePart() || !current) return false;
    if (run.IsFromAWrongClock()) {
        run.ClaimUnclaimedRewardsAndEnd(true);
        // Comes after the settlement, which still needs the run's data. Forgetting clears the way
        // for the current schedule, whose id may be lower than that of the run from the future.
        run.Forget();
    }
    if (run.GetStartPanelPoped()) return false;
    // A run of a later schedule is never replaced by an earlier one: with 12 saved and 11 current
    // nothing starts.
    if (run.ScheduleID() <= current->scheduleID) run.StartActivity();
    // StartActivity leaves a going run alone. If run 4 still awaits its settlement while 5 is
    // current, the ids differ, the answer is false and no popup announces the wrong run.
    return run.ActivityIsNowOpen();
}

// A device whose clock is behind for a while ends no run.
bool IsEndDue(const EventRun& run) {
    return HasReached(OpeningLevel) && run.AwaitsSettlement();
}
}  // namespace

bool EventOnMap::PlayerMayTakePart() {
    return HasReached(OpeningLevel, OpeningWave);
}

AssetNameModifier EventOnMap::InAnnouncedSkin(const EventRun& run) {
    // The suffix is asked for at each call, so a modifier made at registration follows later
    // changes of the calendar.
    return [run = &run](const std::string& name) { return name + run->PredictedSuffix(); };
}

AssetNameModifier EventOnMap::InRunSkin(const EventRun& run) {
    return [run = &run](const std::string& name) { return name + run->CurrentSuffix(); };
}

// A run belongs to a model, which lives as long as the behaviours do.
void EventOnMap::AddTo(CustomContentBehaviourCollection& content, EventRun& model) const {
    // The lambdas below copy this pointer and outlive the call, so the model must stay at its
    // address.
    EventRun* run = &model;
    content.Add<GeneralMapTopEntranceBehaviour>(
        MapEntranceRow{.position = CustomContentMapTopEntrancePosition::Left,
                       .assetName = name + "MapTopEntrance",
                       .remote = true,
                       .filters = {[run] { return HasEntrance(*run); }},
                       .assetNameModifiers = {InAnnouncedSkin(*run)}});

    const auto addReadyPopup = [&](const Popup& popup, Filter isDue) {
        content.Add<GeneralMapTopPopupBehaviour>(
            PopupRow{.type = popup.type,
                     .priority = popup.priority,
                     .panelName = name + "ReadyPanel",
                     .remote = true,
                     .maxPackPopupLimit = PopupsPerVisit,
                     .maxPopupLimit = PopupsPerVisit,
                     .onPopupReady = Always([run] {
                         run->SetPreviewPoped();
                         // Both popups use this callback. An open run means that the start was
                         // shown, and then the preview is marked too, as it has nothing left to
                         // announce.
                         if (run->ActivityIsNowOpen()) run->SetStartPanelPoped();
                     }),
                     .filters = {std::move(isDue)},
                     .assetNameModifiers = {InAnnouncedSkin(*run)}});
    };
    addReadyPopup(preview, [run] { return IsPreviewDue(*run); });
    addReadyPopup(start, [run] { return StartAndAnnounce(*run); });
    // Wears the skin of the run, because the calendar may already announce the next one, or
    // nothing.
    content.Add<EXCVStyleEndMapTopPopupBehaviour>(
        PopupRow{.type = end.type,
                 .priority = end.priority,
                 .panelName = name + "EndPanel",
                 .remote = true,
                 .filters = {[run] { return IsEndDue(*run); }},
                 .assetNameModifiers = {InRunSkin(*run)}},
        EXCVStyleEndMapTopPopupBehaviour::Ending{
            .getActivityEndTimeStamp = [run] { return run->EndTime(); },
            .getRewardToClaimCount =
                [run] { return static_cast<int>(run->GetAllUnClaimedRewards().size()); },
            .onSilentEnd = Always([run] {
                run->ClaimUnclaimedRewardsAndEnd(true);
                StartAndAnnounce(*run);  // the step for that came first, and found the old run
            })});
}
