// Helps a player who falls behind on a board that opens step by step: for some minutes, opening the
// next step pays an extra reward. A run has three at most, a day apart, and none that it would cut
// short. It works on the event's record, and is made anew for each question.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "events/kit/run/BoardEventTraits.h"
#include "events/kit/run/EventTables.h"
#include "tables/items/MergeItemData.h"

class StagedEventModel;
struct PlayerActivityTier;
struct StagedRunData;

class TimedBoost {
public:
    static constexpr int BOOST_TRIGGER_TIMES_THRESHOLD = 3;

    struct Rules {
        BoardEventTraits::Range schedules;  // runs in which one may start
        bool isEnabled = true;
        // Only steps with a complete entry have a boost, and the tier must list all four configs.
        bool isStrict = false;
    };

    TimedBoost(StagedEventModel& event, StagedRunData& data, const Rules& rules)
        : event(event), data(data), rules(rules) {}

    // A run begins: chooses its config.
    void Reset(const PlayerActivityTier& tier);

    // One runs, and its reward is still to be won.
    bool ActivityBoostAvailable() const;
    std::int64_t EndTime() const;  // never after the run's
    std::vector<MergeItemData> Rewards() const { return CurrentStep().rewards; }
    bool IsPoped() const;  // its panel was shown
    void RecordBoostPoped();

    bool TryStartActivityBoost();
    // Ends a running boost and credits its rewards. The caller shows them.
    std::vector<MergeItemData> Claim();

    // What must hold for a start, in the order in which it is tested, and the values behind it.
    struct Condition {
        std::string name;
        bool holds;
        std::string values = {};
    };
    std::vector<Condition> StartConditions() const;

private:
    const EventBoostConfig* Config() const;
    EventBoostConfig::Step CurrentStep() const;
    bool HasStep() const;
    int DayOfRun() const;  // 0 for the first
    bool IsDue() const;
    std::int64_t EndOfNewBoost() const;

    StagedEventModel& event;
    StagedRunData& data;
    Rules rules;
};
