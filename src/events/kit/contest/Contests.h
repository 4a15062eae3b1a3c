// What the rules of every contest need from the rest of the game: the clock, the player's progress,
// analytics, and a way to pay without a screen.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/Json.h"
#include "tables/DataTableComponent.h"
#include "tables/items/MergeItemData.h"

// How the days of every contest end: no round begins any more, but the one that runs is played to its
// own end, and wins what it always wins. Exactly so long "Last chance!" stands in place of the time.
enum class ContestPhase { Open, LastChance, Over };

namespace Contests {
std::int64_t Now();  // Unix seconds, by the server's clock
// `isInRound`: the player's round has begun and is not decided yet.
ContestPhase PhaseOf(std::int64_t endOfDays, bool isInRound);
int ShownLevel();
int Level();
int Wave();  // the order wave that the player works on

void Report(const std::string& event, const Json::Object& parameters = {});

// Gathers game time, and says yes once for each period.
class RefreshTimer {
public:
    explicit RefreshTimer(float period) : period(period) {}
    bool IsDue(float elapseSeconds);

private:
    const float period;
    float accumulatedTime = 0;
};
}  // namespace Contests
