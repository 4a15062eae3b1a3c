/*
 * Registers the jigsaw's entrance, popups, order bar unit, order hook and reward panel skin with
 * the game's content. The rows hold callbacks that read the model, so they follow its state
 * without being registered again. The opening popup starts a run and the ending popup closes it,
 * and the model then fires the status event that the entrance and the bar unit are given here.
 */
#include "events/jigsaw/JigsawActivityBehaviours.h"

#include "events/jigsaw/JigsawActivityModel.h"
#include "events/kit/ladder/MapEventRules.h"
#include "events/kit/orderbar/TokenBarUnitBehaviour.h"
#include "events/kit/orderbar/TokenOrderHook.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/RewardBehaviours.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"

namespace {
constexpr std::int64_t GraceSeconds = 30 * 60;

JigsawActivityModel& Model() {
    return JigsawActivityModel::Instance();
}

bool EntranceAvailable() {
    // The two cases exclude each other: a new schedule has a larger id than the saved one, a
    // running one has the same id. The first lets the entrance appear before the run is started.
    return Model().IsNewScheduleRunning() || Model().IsRunning();
}

// Who comes later is not told: the unfinished puzzle stays until the next run replaces it.
bool NeedEndPopup() {
    // Once the popup has called EndActivity the stage is -1, so this turns false and the popup is
    // not asked for again.
    return !Model().Ended() && MapEventRules::EndingOf(Model().GetEndTime(), GraceSeconds) ==
                                   MapEventRules::Ending::Recent;
}

// Goes by the saved run, whose schedule may no longer be the current one when the end popup comes.
std::string Skinned(const std::string& name) {
    return Model().Skinned(name);
}

// Before StartActivity the saved id still belongs to the last run, so the skin is taken from the
// current schedule.
std::string SkinnedForComingRun(const std::string& name) {
    return Model().SkinnedForCurrentSchedule(name);
}

void AddPopups(CustomContentBehaviourCollection& content) {
    content.Add<GeneralMapTopPopupBehaviour>(PopupRow{
        .type = ProcessType::JigsawActivityOpenPopup,
        .priority = 1183,
        .panelName = "JigsawActivityOpenPanel",
        .remote = true,
        .maxPackPopupLimit = 2,
        .maxPopupLimit = 2,
        .onPopupReady = [] { Model().StartActivity(); },
        .filters = {[] { return Model().IsNewScheduleRunning(); }, MapEventRules::IsUnlocked},
        .assetNameModifiers = {SkinnedForComingRun},
    });
    content.Add<GeneralMapTopPopupBehaviour>(PopupRow{
        .type = ProcessType::JigsawActivityEndPopup,
        .priority = 1184,
        .panelName = "JigsawActivityEndPanel",
        .remote = true,
        .maxPackPopupLimit = 2,
        .maxPopupLimit = 2,
        .onPopupReady = [] { Model().EndActivity(); },
        .filters = {NeedEndPopup, MapEventRules::IsUnlocked},
        .assetNameModifiers = {Skinned},
    });
}
}  // namespace

void JigsawActivityBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    content.Add<GeneralMapTopEntranceBehaviour>(MapEntranceRow{
        .position = CustomContentMapTopEntrancePosition::Left,
        .assetName = "JigsawActivityMapTopEntrance",
        .remote = true,
        .commonEventTypeToListen = {CommonEventType::JigsawActivityStatusChange},
        .filters = {EntranceAvailable, MapEventRules::IsUnlocked},
        .assetNameModifiers = {SkinnedForComingRun},
    });
    AddPopups(content);
    content.Add<TokenBarUnitBehaviour>(TokenBarUnitRow{
        .assetName = "JigsawActivityMergeBarUnit",
        .statusEvent = CommonEventType::JigsawActivityStatusChange,
        .isToken = &MergeItemData::IsPuzzleItem,
        .filters = {EntranceAvailable, MapEventRules::IsUnlocked},
        .assetNameModifiers = {SkinnedForComingRun},
    });
    // Orders pay only in a run that was started. While a new schedule waits for its opening popup,
    // the bar unit may already show, but IsRunning is still false.
    content.Add<TokenOrderHook>(
        [] { return Model().IsRunning(); },
        [](const MergeTaskData& order) { return Model().PiecesFor(order.Score2); });
    content.Add<RewardPanelDistinctionBehaviour>(Skinned,
                                                 RewardPanelType::JigsawActivityRewardPanel);
}
