// The operations page: live events.
#include "debug/cheats/Cheats.h"
#include "debug/cheats/OperationsWindow.h"
#include "engine/base/EngineLog.h"
#include "engine/base/Numbers.h"
#include "events/battleboard/BattleBoardRehearsal.h"
#include "events/boardpass/SmallBoardPassModel.h"
#include "events/challenges/EnergyChallengeManager.h"
#include "events/challenges/PackChallengeManager.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "events/frozenprops/FrozenPropManager.h"
#include "events/gateboard/GateboardActivityManager.h"
#include "events/jungle/JungleActivityModel.h"
#include "events/masters/MergeMastersModel.h"
#include "events/parrot/ParrotActivityModel.h"
#include "events/rockparty/RockPartyModel.h"
#include "events/wish/WishActivityModel.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "merge/board/model/MergeModel.h"

namespace {
constexpr int FrozenPropCooldownSeconds = 300;

// The event is fired once, after the loop, so listeners hear of ten props as one change.
void AddGateProps(int count) {
    for (int i = 0; i < count; ++i)
        GateboardActivityManager::Instance().AddActivityBoardNewProp_DefaultID();
    GameManager::Event->Fire(CommonEventArgs{CommonEventType::GateboardActivityNewPropNumChange});
}

ExcavationActivityModel& Dig() {
    return ExcavationActivityModel::Instance();
}

// SetPickaxeNum takes the new total, not the difference, so the count is first added to the stored
// number.
void AddPickaxes(int count) {
    Dig().SetPickaxeNum(AddSaturated(Dig().Data.pickaxeNum, count));
}

// Here the field is written directly, without a setter, so the save has to follow; without it the
// change would live only in memory.
void MakeNextPickaxeCheap() {
    Dig().Data.nextPickaxeCost = 1;
    Dig().SaveToLocal();
}

// AddScore takes a difference, so the present score is subtracted. With a target of 500 and a
// score of 320 it adds 179, which makes 499; a second press adds 0. Without a current stage
// nothing happens.
void BringWishToEdgeOfStage() {
    WishActivityModel& wish = WishActivityModel::Instance();
    if (const auto* stage = wish.GetCurrentRewardInfo())
        wish.AddScore(stage->nextStageScoreTarget - 1 - wish.GetScore());
}

// The prop selected on the board is the input. With none selected, the log asks for one and the
// manager is not called.
void AdvanceFrozenProp() {
    const PropLogic* prop = Cheats::SelectedProp();
    if (!prop) return EngineLog::Info("请选中一个用于模拟 Merge 的 prop");
    FrozenPropManager::Instance().DebugTryAdvanceFrozenProp(prop);
}

void PrintFrozenPropCandidates() {
    const PropLogic* prop = Cheats::SelectedProp();
    if (!prop) return EngineLog::Info("请选中一个prop");
    FrozenPropManager::Instance().DebugPrintSelection(prop);
}

// The number comes in separately because the callers keep it in a model, while the buttons act on
// the manager. The middle cell has no action. The challenge is captured by reference, so it must
// outlive the button; the callers pass singletons.
void DrawStreak(DebugPage& page, const char* caption, Challenge& challenge, int streak) {
    page.Label(caption);
    page.Row({{"<<", Always([&challenge] { challenge.DecreaseContinuousBuyTimes(); })},
              {std::to_string(streak)},
              {">>", Always([&challenge] { challenge.AddContinuousBuyTimes(); })}});
}

ParrotActivityModel& Parrot() {
    return ParrotActivityModel::Instance();
}

// Writes only the schedule ID, then saves. Other fields of the data are not touched by this
// function.
void ResetParrot() {
    Parrot().Data.scheduleID = 0;
    Parrot().SaveToLocal();
}

// No prize is an expected answer and is logged as -1. The ready flag is not set here; the button
// before this one on the page does that.
void DrawRockPartyPrize() {
    const auto prize = RockPartyModel::Instance().Draw();
    EngineLog::Info("Hit : {0}", prize ? prize->rewardID : -1);
}
}  // namespace

void OperationsWindow::DrawEventBoards(DebugPage& page) {
    page.Heading("Gateboard 开门小棋盘：");
    page.Row({{"添加活动道具 1", [] { AddGateProps(1); }},
              {"添加活动道具 10", [] { AddGateProps(10); }}});
    page.Heading("————————————");
    page.Row(
        {{"挖矿加10个镐子", [] { AddPickaxes(10); }}, {"挖矿加1个镐子", [] { AddPickaxes(1); }}});
    page.Row({{"挖矿收集所有物品", [] { Dig().Debug_SetAllPropsCollected(); }},
              {"挖矿下次消耗体力获得镐子", [] { MakeNextPickaxeCheap(); }}});
    page.Button("许愿小棋盘加分至差一分升级", [] { BringWishToEdgeOfStage(); });
    page.Button("快速提供所有小棋盘通行证任务需要的物品",
                [] { SmallBoardPassModel::Instance().Debug_AddAllType1TaskPropToMergeBoard(); });
    page.Row({{"Battle board: start", [] { BattleBoardRehearsal::Start(); }},
              {"Battle board: hit 10", [] { BattleBoardRehearsal::Hit(10); }}});
    page.Row({{"Battle board: drop coins", [] { BattleBoardRehearsal::DropPlaceholders(); }},
              {"Battle board: drop props", [] { BattleBoardRehearsal::DropProps(); }}});
}

// The first and third buttons of the top row need a selected prop, the middle one does not.
void OperationsWindow::DrawBoosts(DebugPage& page) {
    page.Row({{"测试推进冰块链路", [] { AdvanceFrozenProp(); }},
              {"打印冰块触发状态", [] { FrozenPropManager::Instance().PrintActiveConditions(); }},
              {"打印冰块候选/链路", [] { PrintFrozenPropCandidates(); }}});
    // The first button passes the 300 seconds of cooldown to start; the second passes none and, as
    // its caption says, clears the cooldown along with the target.
    page.Row({{"重置冰块目标并开始冷却",
               [] { MergeModel::Instance().ResetFrozenPropTarget(FrozenPropCooldownSeconds); }},
              {"清空冰块目标及冷却",
               [] { MergeModel::Instance().DebugResetFrozenPropTargetAndCooldown(); }}});
    page.Row({{"开启巅峰赛", [] { MergeMastersModel::Instance().StartActivity(); }},
              {"巅峰赛加100分", [] { MergeMastersModel::Instance().AddScore(100); }},
              {"打印巅峰赛数据",
               [] { EngineLog::Info("{0}", MergeMastersModel::Instance().Debug_ToString()); }}});
    // The manager that changes the streak and the model that shows it must belong to the same
    // challenge, or the buttons would seem to do nothing.
    DrawStreak(page, "EnergyChallenge 的 连续购买次数", EnergyChallengeManager::Instance(),
               EnergyChallengeModel::Instance().Data.continuousBuyTime);
    DrawStreak(page, "PackChallenge 的 连续购买次数", PackChallengeManager::Instance(),
               PackChallengeModel::Instance().Data.continuousBuyTime);
}

void OperationsWindow::DrawMapEvents(DebugPage& page) {
    // The merge count is set as a new total, so 10 is added to the stored one first; the score
    // call takes the 10 as it is.
    page.Row(
        {{"鹦鹉活动：增加合成计数 10",
          [] { Parrot().SetMergeCountRecord(AddSaturated(Parrot().Data.mergeCountRecord, 10)); }},
         {"鹦鹉活动：增加得分 10", [] { Parrot().AddScore(10); }}});
    page.Button("鹦鹉活动：重置一切活动数据", [] { ResetParrot(); });
    page.Button("检视丛林活动信息", [] { JungleActivityModel::Instance().Debug_PrintData(); });
    page.Row({{"增加丛林活动得分 10", [] { JungleActivityModel::Instance().AddScore(10); }},
              {"增加丛林活动得分 100", [] { JungleActivityModel::Instance().AddScore(100); }}});
    page.Button("摇滚之夜：重置", [] { RockPartyModel::Instance().DebugReset(); });
    // Gives the chance that the next button is meant to use, so press this one first. Both
    // captions say to use them outside the event's own panel.
    page.Button("摇滚之夜：获得抽奖机会（在面板外面用）",
                [] { RockPartyModel::Instance().SetReadyToDraw(true); });
    page.Button("摇滚之夜：抽一次奖（在面板外面用）", [] { DrawRockPartyPrize(); });
}
