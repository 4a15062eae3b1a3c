/*
 * Registers the tombola's map entrance, its two popups, its unit in the order bar and its task
 * counter. The model holds the state, and the functions here decide when each piece shows. Two of
 * the popup filters also act: StartIfDue starts a due period, and NeedEndPopup closes one that is
 * long over. They should therefore be called only where such a change is wanted.
 */
#include "events/wheel/LotteryWheelBehaviours.h"

#include <cstdint>
#include <string>

#include "events/wheel/DTLotteryWheel.h"
#include "events/wheel/LotteryWheelModel.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/CommonEventType.h"
#include "framework/steps/ProcessType.h"
#include "framework/steps/StepLease.h"
#include "player/PlayerDataComponent.h"
#include "player/TaskPassTaskType.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/IMapTopPanel.h"
#include "plugins/MapBehaviours.h"
#include "plugins/Question.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "plugins/popups/PopupStep.h"

namespace {
constexpr int OpenLevel = 7;
constexpr std::int64_t EndPopupSeconds = 3 * TimeUtil::SECONDS_PER_DAY;

LotteryWheelModel& Model() {
    return LotteryWheelModel::Instance();
}

// 0 when none runs.
int CurrentScheduleID() {
    const LotteryWheelSchedule* current = DTLotteryWheel::Get().GetCurrentSchedule();
    return current ? current->scheduleID : 0;
}

// With 4 as the last period begun, a running period 5 shows the entrance, and period 4 shows it
// until the player has ended it. A current ID of 0 or 3 does not.
bool EntranceAvailable() {
    const int recent = Model().Data.recentScheduleID;
    return CurrentScheduleID() > recent || (CurrentScheduleID() == recent && !Model().Ended());
}

// Players who have had a wheel before need one level less.
bool ReachActivityLevel() {
    // recentScheduleID goes back to 0 when the model undoes a period opened under a wrong clock,
    // and then the full level 7 is needed again instead of 6.
    const int needed = Model().Data.recentScheduleID != 0 ? OpenLevel - 1 : OpenLevel;
    return GameManager::PlayerData->GetAnimLevel() >= needed;
}

// A running wheel is ruled out first, because a start replaces the player's data. StartActivity
// can refuse, for instance when no period runs or its config is not playable, so the state is read
// again for the answer.
bool StartIfDue() {
    if (!Model().Ended() || !ReachActivityLevel()) return false;
    Model().StartActivity();
    return !Model().Ended();
}

// A period that is long over ends in silence; a clock that is behind ends none.
bool NeedEndPopup() {
    if (Model().Ended() || !Model().IsScheduleOver()) return false;
    // The popup may still come exactly three days after the end; one second later the period is
    // closed without it.
    if (TimeUtil::GetRecentTimeStampInSeconds() <= Model().EndTime() + EndPopupSeconds) return true;
    Model().EndActivity();
    return false;
}

// With tokens left the player gets one last go at the wheel.
std::string TargetPanelPrediector(const std::string&) {
    return Model().Data.tokenNum < 1 ? "LotteryWheelEndPanel" : "LotteryWheelPanel";
}

// Ending may pay tokens, so the panel is chosen before.
class LotteryWheelEndPopupBehaviour : public GeneralMapTopPopupBehaviour {
public:
    using GeneralMapTopPopupBehaviour::GeneralMapTopPopupBehaviour;

    // The order matters: the panel's name is fixed, then the filters run, then the period ends,
    // then the panel shows.
    void MapTopPopup(IMapTopPanel& panel) override {
        StepLease step = PopupStep::Begin(row.type);
        const std::string form = row.PanelName();
        // Leaving here keeps a period whose panel is not ready open, so the popup can try again on
        // another visit.
        if (!AllPass(row.filters) || !IsReadyOrOnItsWay(form, row.remote)) return;
        // With a token in hand the period stays open, since Gacha needs a level of 0 or more for
        // the last go.
        if (Model().Data.tokenNum < 1) Model().EndActivity();
        PopupStep::Show(std::move(step), form);
        ++panel.processPopUpTimes;
    }
};

class LotteryWheelGeneralTaskPassTaskBehaviour : public GeneralTaskPassTaskBehaviour {
public:
    // Tasks count while the player's wheel has not been ended, which can be later than the end in
    // the table.
    bool Active() const override { return !Model().Ended(); }
    void UpdateTask(TaskPassTaskType type, int count, bool) override {
        Model().UpdateTask(static_cast<int>(type), count);
    }
};
}  // namespace

void LotteryWheelBehaviours::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    // Shared by the entrance and the bar unit, so both come and go under the same conditions. The
    // popups have their own filters because theirs change the state.
    const Filters isThere{EntranceAvailable, ReachActivityLevel};
    content.Add<GeneralMapTopEntranceBehaviour>(
        MapEntranceRow{.position = CustomContentMapTopEntrancePosition::Left,
                       .assetName = "LotteryWheelMapTopEntrance",
                       .remote = true,
                       .commonEventTypeToListen = {CommonEventType::LotteryWheelStatusChange},
                       .filters = isThere});
    content.Add<GeneralMapTopPopupBehaviour>(PopupRow{.type = ProcessType::LotteryWheelOpenPopup,
                                                      .priority = 1200,
                                                      .panelName = "LotteryWheelOpenPanel",
                                                      .remote = true,
                                                      .maxPackPopupLimit = 2,
                                                      .maxPopupLimit = 2,
                                                      .filters = {StartIfDue}});
    // No panelName is given, since TargetPanelPrediector supplies it from the tokens at that
    // moment.
    content.Add<LotteryWheelEndPopupBehaviour>(
        PopupRow{.type = ProcessType::LotteryWheelEndPopup,
                 .priority = 1202,
                 .remote = true,
                 .filters = {NeedEndPopup, ReachActivityLevel},
                 .assetNameModifiers = {TargetPanelPrediector}});
    content.Add<GeneralMergeBarUnitBehaviour>("LotteryWheelMergeBarUnit", true, isThere);
    content.Add<LotteryWheelGeneralTaskPassTaskBehaviour>();
}
