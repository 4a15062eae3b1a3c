// The village chores: seven days of tasks, and a chest for three such weeks in a row.
#include <string>

#include "events/sevenday/DTSevenDayChallenge.h"
#include "events/sevenday/SevenDayChallengeBehaviours.h"
#include "events/sevenday/SevenDayChallengeManager.h"
#include "events/sevenday/SevenDayChallengeModel.h"
#include "events/sevenday/screens/SevenDayChallengePopUp.h"
#include "events/sevenday/screens/SevenDayChallengeProgressBar.h"
#include "events/sevenday/screens/SevenDayChallengeWidgets.h"
#include "events/sevenday/screens/SevenDayChallengeWinningStreakRoot.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "guide/GuideStep.h"
#include "map/MapFronts.h"
#include "player/MergeGuideType.h"
#include "player/TaskPassTaskType.h"
#include "plugins/Feature.h"
#include "tables/GameConfig.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"

namespace {
using namespace Guide;
using enum MergeGuideType;

// Three steps that lead on by their next field; the last one has none, so the guide stops there. A
// tap anywhere ends each of them, and only the last shows a finger.
const GuideStep Steps[] = {
    {.id = SevenDayChallenge_WinningStreak_S1,
     .tip = TapToContinue("UI.7DChallenge.Guide1", -370),
     .focus = Over(Area).Radius(44),
     .waits = Waits::Input,
     .ends = Ends::OnTapAnywhere,
     .next = SevenDayChallenge_WinningStreak_S2},
    {.id = SevenDayChallenge_WinningStreak_S2,
     .tip = TapToContinue("UI.7DChallenge.Guide2", -370),
     .focus = Over(Other).Radius(44),
     .waits = Waits::Input,
     .ends = Ends::OnTapAnywhere,
     .next = SevenDayChallenge_WinningStreak_S3},
    {.id = SevenDayChallenge_WinningStreak_S3,
     .tip = TapToContinue("UI.7DChallenge.Guide3", -370),
     .focus = Over(Area).Radius(44),
     .finger = Finger::Tap,
     .waits = Waits::Input,
     .ends = Ends::OnTapAnywhere},
};

SevenDayChallengeManager& Manager() {
    return SevenDayChallengeManager::Instance();
}

// The total is raised before the event is fired, so that listeners read the new number. The text
// and the flag that come with each credit are not needed here.
void CreditRibbons(const MergeItemData& item, const std::string&, bool) {
    SevenDayChallengeModel::Instance().AddTokens(item.itemNum);
    GameManager::Event->Fire(
        SevenDayChallengeInfoChangeEventArgs{SevenDayChallengeInfoEventType::TokenNumChange});
}

void OnLevelShown(int from, int to) {
    // Compares both levels, so a jump over the unlocking level is noticed too: with 5 as that
    // level, going from 4 to 7 passes. Clearing the daily flag makes the next ShowEntrance look
    // for a week.
    if (from < GameConfig::UnlockSevenDayChallengeActivityLevel &&
        to >= GameConfig::UnlockSevenDayChallengeActivityLevel)
        Manager().OnNewDay();
    // Runs at every level shown, not only at the one that unlocks the chores.
    SevenDayChallengeBehaviours::RefreshMergeBarEntranceIfOnMergeBoard();
}
}  // namespace

// Ties the chores to the rest of the game. Counts, credits, logins and new days arrive through the
// callbacks registered here and are handed on to the manager or the model.
void AddSevenDay(Feature& chores) {
    chores.Table<DTSevenDayChallenge>();
    chores.Model<SevenDayChallengeModel>();
    chores
        .Classes<SevenDayChallengeEntranceUnit, SevenDayChallengePopUp, SevenDayChallengeDayToggle,
                 SevenDayTaskCard, SevenDayChallengeProp, SevenDayChallengeAchieveProp,
                 SevenDayChallengeAchieveManager, SevenDayChallengeProgressBar,
                 SevenDayProgressReward, SevenDayChallengeWinningStreakRoot,
                 SevenDayChallengeStarLostRoot, SDCWinningStreakBoxRewardPanel>();
    // The map knows the manager only by this interface, through which it can count a visit.
    chores.Implements<SevenDayOnMap, SevenDayChallengeManager>();
    chores.Behaviours(SevenDayChallengeBehaviours::GetCustomContentBehaviour);
    chores.Behaviours(SevenDayChallengeBehaviours::GetMergeBarUnitCustomContentBehaviour,
                      "barUnit");
    // Ribbons and stars are paid like other items, but these two rules lead them to the counters
    // of the model. A claim in the manager therefore does not touch the ribbon total or the stars
    // itself.
    chores.Credits([](const MergeItemData& item) { return item.IsSevenDayTaskToken(); },
                   CreditRibbons);
    chores.Credits([](const MergeItemData& item) { return item.IsSevenDayWinningStreakToken(); },
                   [](const MergeItemData&, const std::string&, bool) {
                       // Sends no event, unlike the ribbons.
                       SevenDayChallengeModel::Instance().AddStar();
                   });
    chores.OnQuestProgress(
        [](TaskPassTaskType type, int count) { Manager().UpdateTask(type, count); });
    // Acts on the model alone: a week that only a wrong date had ended is picked up again at
    // login.
    chores.OnLogin([](DateTime, DateTime) { SevenDayChallengeModel::Instance().ResumeActivity(); });
    chores.OnScheduleRepair([] { Manager().TryFixStaleScheduleAfterUnifiedScheduleTable(); });
    chores.OnNewDay([] {
        // Comes before the event, so that a listener asking for the entrance already gets a fresh
        // search for a due week.
        Manager().OnNewDay();
        // An open order bar counts what the new day offers, too.
        GameManager::Event->Fire(SevenDayChallengeInfoChangeEventArgs{
            SevenDayChallengeInfoEventType::FinishedTaskNumChange});
        // Its visit, which otherwise waits for the map, does not count in the day's first second.
        if (GameManager::UI->IsInMainBoard())
            GameManager::Task->AddDelayTriggerTask(1, [] { Manager().TryUpdateLoginTask(); });
    });
    // The daily flag lives in the manager and not in the save, so after loading it could still
    // speak for the data that was there before.
    chores.OnSaveLoaded([] { Manager().OnNewDay(); });
    chores.OnLevelShown(OnLevelShown);
    GuideSteps::Add(Steps);
}
