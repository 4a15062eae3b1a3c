// The operations page: rules that tell the log how they choose, and events that begin or end at once.
#include "debug/cheats/OperationsWindow.h"
#include "events/cake/CakeActivityModel.h"
#include "events/fever/FeverModeManager.h"
#include "events/jungle/JungleActivityModel.h"
#include "events/recycle/jumble/RecycleTaskV2Model.h"
#include "events/recycle/ragcart/RecycleTaskTargetUtil.h"
#include "events/stagecompetition/StageCompActivityModel.h"
#include "events/streak/StreakContestManager.h"
#include "events/timedorder/TimeLimitedMergeTaskModel.h"
#include "events/wheel/LotteryWheelModel.h"
#include "merge/board/model/MergeModel.h"
#include "offers/packs/climbing/ClimbingPackModel.h"
#include "offers/packs/stacked/StackedPackModel.h"
#include "offers/passes/weekly/WeeklyPassModel.h"

// The buttons capture nothing and reach the owner of a rule only when pressed, so drawing the page
// runs none of these trials. No outcome is shown on the page itself.
void OperationsWindow::DrawTrials(DebugPage& page) {
    page.Heading("Dry runs: the log tells why");
    using Jumble = RecycleTaskV2Model;
    page.Row(
        {{"Jumble sale: task", [] { Jumble::Instance().DEBUG_PrepareRecycleTaskV2QuestTargets(); }},
         {"Jumble sale: reward",
          [] { Jumble::Instance().DEBUG_PrepareRecycleTaskV2RewardItemID(); }}});
    using Dog = TimeLimitedMergeTaskModel;
    // The three stages of this event can be tried singly and in whatever order; no result is
    // passed from one button to another here.
    page.Row({{"Post dog: start", [] { Dog::Instance().DEBUG_CheckStartConditions(); }},
              {"Post dog: order", [] { Dog::Instance().DEBUG_SelectTask(); }},
              {"Post dog: props", [] { Dog::Instance().DEBUG_GenerateRewards(); }}});
    // The first two calls are static and need no instance, unlike the weekly pass.
    page.Row({{"Rag cart: needs", [] { RecycleTaskTargetUtil::Debug_PrinSeriesToMaxLevelDic(); }},
              {"Cake: boost", [] { CakeActivityModel::DebugPrintActivityBoostConditions(); }},
              {"Weekly pass", [] { WeeklyPassModel::Instance().Debug_PrintInfo(); }}});

    page.Heading("Beginnings and ends");
    page.Row({{"Jungle: begin", [] { JungleActivityModel::Instance().Debug_StartImmediately(); }},
              {"Hill walk: due",
               [] {
                   // Starts nothing by itself, unlike the jungle button beside it: it only moves
                   // back the stored time at which the last single wave finished.
                   StageCompActivityModel::Instance()
                       .DEBUG_SetLastSingleWaveFinishTimeStampToTwoDaysAgo();
               }},
              {"Wheel: tokens + 10", [] { LotteryWheelModel::Instance().AddTokens(10); }}});
    // The two ends differ: fever mode is simply left, while the streak contest is settled as a
    // failure.
    page.Row({{"Fever: end", [] { FeverModeManager::Instance().Debug_ExitFeverMode(); }},
              {"Streak: lose", [] { StreakContestManager::Instance().Debug_ForceFailSettle(); }}});
    // ResetActivity is not marked as a debug call, so a change made there for this button may
    // reach beyond the page.
    page.Row({{"Layer cake: forget", [] { StackedPackModel::Instance().ResetActivity(); }},
              {"Apple ladder: forget", [] { ClimbingPackModel::Instance().DebugReset(); }}});
    // Aims at the time stamp of the last refresh only, not at the pass as a whole.
    page.Button("Weekly pass: forget the last energy",
                [] { WeeklyPassModel::Instance().Debug_ResetLastWeeklyPassRefreshTimestamp(); });
    page.Button("Clear the props that wait beside the board",
                [] { MergeModel::Instance().DEBUG_ClearWaitingPropIdList(); });
}
