// The village chores: the first day by touch, the rest of the week at once, and a task that is left.
#include "engine/base/DateTime.h"
#include "engine/scene/SceneObject.h"
#include "events/sevenday/SevenDayChallengeManager.h"
#include "events/sevenday/SevenDayChallengeModel.h"
#include "events/sevenday/screens/SevenDayChallengeWidgets.h"
#include "player/TaskPassTaskType.h"
#include "tables/items/MergeItemData.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/UIForm.h"

namespace {
SevenDayChallengeManager& Manager() {
    return SevenDayChallengeManager::Instance();
}

// The popup is asked for only if the entrance is to be shown; otherwise the result is false and
// the visitor stays on the board.
bool OpenChores(Visitor& visitor) {
    visitor.GoToBoard();
    return Manager().ShowEntrance() &&
           visitor.Open("SevenDayChallengeEntranceUnit", "SevenDayChallengePopUp");
}

// The three tasks are pushed on through the manager by an amount meant to be more than enough, so
// no orders or merges have to be played. Only the claiming goes through the popup.
void ClaimFirstDay(Visitor& visitor) {
    for (auto type :
         {TaskPassTaskType::FinishOrder_1, TaskPassTaskType::Merge_2, TaskPassTaskType::GetGold_6})
        Manager().UpdateTask(type, 10'000);
    // The claimed state is asked before the popup is opened, so a day that is done does not open
    // it once more. After six tries the loop gives up without failing.
    for (int tries = 0; tries < 6 && !Manager().GetTargetDayIsAllClaimed(1) && OpenChores(visitor);
         ++tries) {
        // The pauses on both sides of the tap give the popup time to come to rest before it and to
        // hand out the reward after it.
        visitor.game.Pass(1);
        visitor.Tap("wholePropButton");
        visitor.game.Pass(2);
    }
    visitor.Settle();
}

// Fills the tokens up to 240 in all: with 90 collected, 150 are credited. The popup is then opened
// again as long as a progress reward waits. Nothing is tapped there, so the loop counts on the
// opened popup to take the reward, and it ends as well when the popup does not open.
void ReachTheStar(Visitor& visitor) {
    const int missing = 240 - SevenDayChallengeModel::Instance().Data.totalTokenNum;
    if (missing > 0) visitor.Credit({1, MergeItemData::SEVENDAY_CHALLENGE_TOKEN_ID, missing});
    while (Manager().CheckHaveProgressRewardToClaim() && OpenChores(visitor)) visitor.game.Pass(2);
    visitor.Settle();
}

const Life::Row chores({.feature = "SevenDay",
                        .atlases = {"SevenDayAtlas"},
                        .needs = {"Guide"},
                        .begin = DateTime::Of(2026, 5, 25, 12),
                        .end = DateTime::Of(2026, 5, 31, 16),
                        .mustShow = {"SevenDayChallengePopUp", "UnclaimedRewardPanel"},
                        .stations = {{"announced", [](Visitor& visitor) { visitor.GoToBoard(); }},
                                     {"earned", ClaimFirstDay},
                                     {"claimed", ReachTheStar}},
                        .openScreen = [](Visitor& visitor) { OpenChores(visitor); },
                        .isOver = [] { return !Manager().ScheduleData(); },
                        .sources = {"SevenDayChallenge", "UnClaimed"},
                        .schedule = {"DTSevenDayChallenge", "sevenDayChallengeSchedule"}});
}  // namespace
