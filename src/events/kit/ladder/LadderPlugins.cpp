/*
 * Connects one event model to the plug-ins that show and feed it. The start popup begins a run;
 * from then on the entrance, the bar unit and the token hooks pass their filter, and merges and
 * orders pay tokens. Once a stage is reached, finishing an order can bring the main menu up again.
 * The plug-ins ask the model through callbacks each time, so nothing is registered anew when a run
 * starts or ends.
 */
#include "events/kit/ladder/LadderPlugins.h"

#include "events/kit/ladder/LadderEvent.h"
#include "events/kit/orderbar/TokenBarUnitBehaviour.h"
#include "events/kit/orderbar/TokenMergeHook.h"
#include "events/kit/orderbar/TokenOrderHook.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"

// Models live as long as the plug-ins do.
void LadderPlugins::Add(CustomContentBehaviourCollection& content, LadderEvent& model,
                        const LadderPluginsRow& row) {
    // The callbacks copy this pointer. Capturing the parameter by reference instead would tie them
    // to this call.
    LadderEvent* event = &model;
    const Filter isRunning = [event] { return event->ActivityStarted(); };
    const AssetNameModifier skinned = [event](const std::string& name) {
        return event->Skinned(name);
    };
    const CommonEventType statusEvent = event->GetTraits().statusEvent;
    content.Add<GeneralMapTopEntranceBehaviour>(MapEntranceRow{
        .position = CustomContentMapTopEntrancePosition::Left,
        .assetName = row.name + "MapTopEntrance",
        .remote = true,
        .commonEventTypeToListen = {statusEvent},
        .filters = {isRunning},
        .assetNameModifiers = {skinned},
    });

    // Filtered by NewScheduleReady and not by isRunning, since no run is held yet: the run starts
    // only when the popup is ready.
    content.Add<GeneralMainBoardPopupBehaviour>(PopupRow{
        .type = row.startPopup,
        .priority = 10,
        .panelName = row.name + "MainMenu",
        .remote = true,
        .onPopupReady = Always([event] { event->StartNewSchedule(); }),
        .filters = {[event] { return event->NewScheduleReady(); }},
        .assetNameModifiers = {skinned},
    });
    // Both filters are needed, because a lapsed run can also have a reached stage.
    content.Add<AfterTaskFinishPopupBehaviour>(PopupRow{
        .type = row.afterOrderPopup,
        .priority = 91,
        .panelName = row.name + "MainMenu",
        .remote = true,
        .filters = {isRunning, [event] { return event->NewStageReached(); }},
        .assetNameModifiers = {skinned},
    });

    // The merge hook below keeps the address of this unit, so the unit has to be added first and
    // must stay in place.
    auto& unit = content.Add<TokenBarUnitBehaviour>(TokenBarUnitRow{
        .assetName = row.name + "MergeBarUnit",
        .statusEvent = statusEvent,
        .isToken = row.isToken,
        .filters = {isRunning},
        .assetNameModifiers = {skinned},
    });
    // Merge tokens are also recorded as merge score, which the order hook does not do; this keeps
    // the two sources apart in the record.
    content.Add<TokenMergeHook>(TokenMergeRow{
        .type = row.merge,
        .priority = 101,
        .isActive = isRunning,
        .tokens = [event](int score) { return event->Tokens(score); },
        .onCredited = Always([event](int score) { event->RecordMergeScoreGot(score); }),
        .unit = &unit,
    });
    content.Add<TokenOrderHook>(
        isRunning, [event](const MergeTaskData& order) { return event->Tokens(order.Score2); });
}
