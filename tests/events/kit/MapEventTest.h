// The real game on the main board, at a given moment, with one event awake and a player who has
// just reached its level. No popup has come up yet: RevealBoard lets them.
#pragma once

#include <string>

#include "framework/core/TimeUtil.h"
#include "rewards/CreditEffects.h"
#include "rewards/RewardManager.h"
#include "services/experiments/ABTestModel.h"
#include "services/experiments/PlayerActivityLevelModel.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Screens.h"
#include "tests/harness/ScriptedServices.h"
#include "tests/merge/orders/OrderPlayTest.h"

struct MapEventTest : OrderPlayTest {
    static constexpr int Hour = 3600, Day = 24 * Hour;
    enum { ScoringProp = 101584 };  // a merge of two is worth 2

    MapEventTest(const std::string& feature, DateTime start, int level = 7)
        : MapEventTest(std::vector{feature}, start, level) {}
    MapEventTest(const std::vector<std::string>& features, DateTime start, int level)
        : OrderPlayTest(With(features, start)) {
        SetLevel(level);
        RewardCredited().Add(
            On(listening, [this](const MergeItemData& item, const std::string& source) {
                paid[source].push_back(item);
            }));
    }

    static GameRun::Settings With(const std::vector<std::string>& features, DateTime start) {
        GameRun::Settings settings = OnTheMap();
        settings.features.names = {features.begin(), features.end()};
        settings.start = start;
        return settings;
    }

    // As when the player comes back to the board.
    void RevealBoard() {
        Form().OnReveal();
        Settle();
    }
    // Moves the clock alone: nothing in the game notices before the next frame.
    void SleepUntil(std::int64_t unixSeconds) {
        game.Sleep(static_cast<double>(unixSeconds - Now()));
    }
    void MergeScoringProps() {
        Put(ScoringProp, 4, 2);
        Put(ScoringProp, 4, 3);
        DragSquare(4, 2, 4, 3);
    }
    // Makes the player one of the purchase scheme, with that activity level.
    static void JoinPurchaseScheme(float activityLevel) {
        ABTestModel::Instance().Data.playerIsIAPScheme = 1;
        auto& activity = PlayerActivityLevelModel::Instance();
        activity.Data.lv7Timestamp = Now() - 100 * Day;
        activity.Data.todayActivityParameter = activityLevel;
        activity.Data.recordedNotLoginDaysParameter = 0;
        activity.ClearCache();
    }

    static std::int64_t Now() { return TimeUtil::GetRecentTimeStampInSeconds(); }
    static bool IsShown(const std::string& form) { return GameManager::UI->IsShown(form); }
    static MergeBarUnit* Unit(const std::string& name) {
        const MergeBarUnitLogic* unit = Bar().GetGameBarUnit(name);
        return unit && unit->IsShown() ? unit->GetInstance() : nullptr;
    }
    int Reports(const std::string& event) { return game.GetServices().CountOf(event); }

    std::map<std::string, std::vector<MergeItemData>> paid;  // by source
    Living listening;
};
