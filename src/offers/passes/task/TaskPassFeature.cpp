// The task pass: daily quests pay points, points raise its level, and each level has two rewards.
#include "framework/core/Singleton.h"
#include "framework/steps/StepLease.h"
#include "guide/MergeGuide.h"
#include "map/MapFronts.h"
#include "offers/passes/task/TaskPassEntrances.h"
#include "offers/passes/task/TaskPassManager.h"
#include "offers/passes/task/TaskPassQuestTables.h"
#include "offers/passes/task/screens/TaskPassChestScreens.h"
#include "offers/passes/task/screens/TaskPassColumns.h"
#include "offers/passes/task/screens/TaskPassGuideReference.h"
#include "offers/passes/task/screens/TaskPassMainMenuV2.h"
#include "offers/passes/task/screens/TaskPassPointBar.h"
#include "offers/passes/task/screens/TaskPassPurchaseScreens.h"
#include "offers/passes/task/screens/TaskPassSeasonScreens.h"
#include "offers/passes/task/screens/TaskPassTaskAreaHorizontalV2.h"
#include "offers/passes/task/screens/TaskPassTaskPropV2.h"
#include "offers/passes/task/screens/TaskPassWidgets.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "player/TaskPassTaskType.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/behaviour/PlayerTaskPassData.h"
#include "player/fronts/TaskPassFront.h"
#include "plugins/Feature.h"
#include "plugins/popups/PopupStep.h"
#include "startup/PendingWorks.h"

namespace {
// The pass's two steps among the map's popups.
class TaskPassSteps : public TaskPassOnMap, public Singleton<TaskPassSteps> {
public:
    // Hands the lease to the popup only when the pass is due to end. On false the lease is not
    // passed on and goes out of scope with this call.
    bool ShowEndMenuIfDue(StepLease step) override {
        if (!GameManager::PlayerData->GetTaskPassShouldEnd()) return false;
        PopupStep::Show(std::move(step), "TaskPassOpenEndMenuV2", {}, {}, false);
        return true;
    }

    // Has two occasions: the first showing of a pass that has begun, and the day's quests. The
    // first goes before the second, so a player who has not seen the opening menu gets that one,
    // whatever the daily flag says.
    bool ShowOpenMenuIfDue(StepLease step) override {
        PlayerDataComponent& player = *GameManager::PlayerData;
        // The answer is dropped, so this call is made for what it does to the pass's state. It
        // must stay ahead of the checks below, which read that state.
        TaskPassManager::Instance().CheckTaskPassShouldOpen();
        if (!player.GetTaskPassIsOpen() || player.GetTaskPassShouldEnd()) return false;
        // Taken once, because it decides both whether the daily flag matters and which menu
        // appears.
        const bool begins = !player.GetIsTaskPassOpenMenuShown();
        if (!begins && player.GetIsTaskPassEveryDayTaskShown()) return false;
        // The opening uses the same menu as the end of the pass in ShowEndMenuIfDue; the other
        // days get the list of quests.
        PopupStep::Show(std::move(step),
                        begins ? "TaskPassOpenEndMenuV2" : "TaskPassFinishTaskMenuV2", {}, {},
                        true);
        return true;
    }
};

// Hooked to the end of the empty guide step below. The main menu may be closed by then, so a null
// from FindOpen simply ends the matter.
void ContinueTaskPassV2GuideAfterTaskArea(const GuideTargets&) {
    if (auto* menu = TaskPassMainMenuV2::FindOpen()) menu->RefreshOrShowColumnAnim();
}

// Between the lessons about the quests and about the levels. It shows nothing.
const GuideStep Steps[] = {
    {.id = MergeGuideType::MergeGuide_33_3,
     .onEnter = [](MergeGuide& guide, GuideTargets&) { guide.FinishRecentGuide(); },
     .onFinish = ContinueTaskPassV2GuideAfterTaskArea}};
}  // namespace

// Joins the pass to the game: its tables, screens and interfaces, then the hooks that carry game
// events to the manager. Other code reaches the manager and the map steps through TaskPassFront
// and TaskPassOnMap.
void AddTaskPass(Feature& pass) {
    pass.Table<DTTaskPassQuestsPool>();
    pass.Table<DTTaskPassMergeQuest>();
    pass.Classes<TaskPassMainMenuV2, TaskPassColumnV2, TaskPassColumnEndlessChestV2,
                 TaskPassPointBar, TaskPassTaskAreaHorizontalV2, TaskPassTaskPropV2>();
    pass.Classes<TaskPassOpenEndMenuV2, TaskPassFinishTaskMenuV2, TaskPassRewardMenuV2,
                 TaskPassConfirmMenuV2, TaskPassRewardPanel, TaskPassPurchaseMenuV2,
                 TaskPassBPPurchaseSuccessPanelV2>();
    pass.Classes<TaskPassEndlessChestRewardPanel, TaskPassDailyProgressChestRewardPanelV2>();
    pass.Classes<MapTopTaskPassEntranceV2, TaskPassEntranceUnitV2, TaskPassTutorial, DailyFollowRef,
                 TaskPassTaskProgressManager, TaskPassTaskProgressProp, TaskPassGuideReference>();
    pass.Implements<TaskPassFront, TaskPassManager>();
    pass.Implements<TaskPassOnMap, TaskPassSteps>();
    pass.Behaviours(TaskPassBehaviours::GetCustomContentBehaviour, "barUnit");
    pass.OnLogin([](DateTime, DateTime) { PlayerBehaviorModel::Instance().ResumeTaskPass(); });
    // Init ignores repeated calls, so it does its work at the first map preparation after a start
    // or a reset.
    pass.OnMapPreparation([](PendingWorks&) { TaskPassManager::Instance().Init(); });
    // Undoes Init, so that the next map preparation subscribes again and picks the skin for the
    // newly loaded save.
    pass.OnSaveLoaded([] { TaskPassManager::Instance().OnReset(); });
    pass.OnQuestProgress([](TaskPassTaskType type, int count) {
        TaskPassManager::Instance().UpdateTask(type, count);
    });
    // Merged props and props made in other ways count alike: both are recorded under the prop's
    // own id, not under a quest type.
    pass.OnMainBoardMerge([](int propID) { TaskPassManager::Instance().UpdateTask101(propID); });
    pass.OnPropMade([](int propID) { TaskPassManager::Instance().UpdateTask101(propID); });
    GuideSteps::Add(Steps);
}
