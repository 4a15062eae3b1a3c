// What the bar under the board offers for a prop, and at what price.
#pragma once

#include <optional>
#include <string>

#include "ads/limits/RVManager.h"

class PropLogic;

enum class BarMode {
    Nothing,  // is selected
    Cooking,  // an instrument with something in it
    Bubble,
    Locked,
    LockedBehindAnother,  // only one prop unlocks at a time
    Unlocking,
    Refilling,
    Plain
};

namespace BarRules {
// `unlocking`: the prop whose lock is being opened now, if any.
BarMode ModeOf(const PropLogic* selected, const PropLogic* unlocking);
// The term that describes it; empty for none.
std::string DescriptionOf(const PropLogic& prop, BarMode mode);
bool CanPutBackToRewardArea(const PropLogic& prop);

// ---- Waits, while it unlocks or refills

float RestOfWait(const PropLogic& prop);  // seconds
int SkipPriceOf(const PropLogic& prop);   // diamonds
// A diamond for every full five minutes, and one at least.
int SkipPriceOfTime(float seconds);
// The kind of ad that shortens the wait; none where no ad does.
std::optional<RVType> SkipAdOf(const PropLogic& prop);

struct TimeUnits {
    std::string hour, minute, second;
};
// "59s", "1m30s", "60m", "1h1m"
std::string GetTimeString(float seconds, const TimeUnits& units);
}  // namespace BarRules
