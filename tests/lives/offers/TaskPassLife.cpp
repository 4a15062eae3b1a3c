// A day of quests, the premium pass, and an end that pays what was left.
#include "engine/base/DateTime.h"
#include "offers/passes/task/TaskPassManager.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerTaskPassData.h"
#include "player/behaviour/taskpass/DTTaskPassQuestsPoolV2.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"
#include "tests/lives/offers/OfferLives.h"
#include "ui/buttons/DelayButton.h"

namespace {
constexpr const char* Menu = "TaskPassMainMenuV2";

// Fetches the manager's record on every call, so the checks below see what the latest tap or
// update has changed.
const PlayerTaskPassData& Pass() {
    return TaskPassManager::Record();
}

// Goes to the board first because the entrance is looked for there, so a station may call this
// from whatever screen it was left on. It doubles as openScreen in the row below.
bool OpenMenu(Visitor& visitor) {
    visitor.GoToBoard();
    return visitor.Open("TaskPassEntranceUnitV2", Menu);
}

void FinishAllQuests(Visitor& visitor) {
    visitor.GoToBoard();
    // Progress is fed straight to the manager instead of being played for; only the confirming
    // afterwards is done by touch.
    for (const int id : Pass().recentTaskIDList) {
        const TaskPassQuestDataV2& quest = *TaskPassManager::GetTaskPassQuestV2(id);
        // Worked out inside the loop, so progress that an earlier update has also given this quest
        // is already counted. A quest that asks for 10 and stands at 4 is fed 6; one that is
        // already met gives 0 or less and is left alone.
        const int missing = quest.ConditionInt() - GameManager::PlayerData->GetTaskIDProgress(id);
        if (quest.IsNormalQuest() && missing > 0)
            TaskPassManager::Instance().UpdateTask(quest.finishType, missing);
    }
    if (!OpenMenu(visitor)) return;
    if (!TaskPassManager::GetAllFinishedDailyTasks().empty()) visitor.Tap("confirmButton");
    visitor.game.Pass(6);
    visitor.Settle();
}

void TakePassAndChests(Visitor& visitor) {
    // The conditions run from left to right, so the menu is opened only while the pass is not yet
    // bought, and the purchase is tapped only once its own menu is up.
    if (!Pass().hasPurchaseBP && OpenMenu(visitor) &&
        visitor.Open("activateButtton", "TaskPassPurchaseMenuV2"))
        visitor.Tap("purchaseButton");
    visitor.Settle();
    // Each claim is checked before the menu is opened, so a station with nothing to claim leaves
    // the screen as it is.
    if (TaskPassManager::CanClaimTaskProgressChestReward() && OpenMenu(visitor))
        visitor.Tap("taskChestButton");
    visitor.Settle();
    if (TaskPassManager::CanClaimLevelReward(2, false) && OpenMenu(visitor))
        visitor.Tap("leftRewardClaimButton");
    visitor.Settle();
}

const Life::Row taskPass({.feature = "TaskPass",
                          .end = DateTime::Of(2026, 5, 24, 16),
                          .answers = {{"TaskPassDailyProgressChestRewardPanelV2", "claimButton"},
                                      {"TaskPassConfirmMenuV2", "giveUpButton"}},
                          .mustShow = {"TaskPassOpenEndMenuV2", Menu, "TaskPassPurchaseMenuV2",
                                       "TaskPassBPPurchaseSuccessPanelV2", "TaskPassRewardMenuV2"},
                          .stations = {{"announced", OfferLives::ComeToMap},
                                       {"earned", FinishAllQuests},
                                       {"claimed", TakePassAndChests}},
                          .openScreen = OpenMenu,
                          .isOver =
                              [] {
                                  // The same instant as .end above, so the two have to move
                                  // together. A record that starts exactly then already belongs to
                                  // the next run, hence "at or after"; a pass that is no longer
                                  // open counts as over whatever its start.
                                  return Pass().startTimeStampInSecond >=
                                             DateTime::Of(2026, 5, 24, 16).UnixSeconds() ||
                                         !Pass().isOpen;
                              },
                          .sources = {"TaskPass_", "TaskPassV2", "TaskProgressChest"}});
}  // namespace
