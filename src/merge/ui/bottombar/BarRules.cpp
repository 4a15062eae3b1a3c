/*
 * Decides, without any state of its own, what the bar offers for a prop. ModeOf comes first: its
 * answer picks the description and tells the bar which buttons to show. For a prop that waits,
 * RestOfWait gives the seconds, the SkipPrice functions turn them into diamonds, and SkipAdOf
 * names the ad. GetTimeString puts seconds into words for the labels.
 */
#include "merge/ui/bottombar/BarRules.h"

#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "framework/core/Log.h"
#include "merge/props/PropLogic.h"
#include "player/PlayerDataComponent.h"
#include "tables/props/DTMergePropData.h"

namespace {
constexpr int SecondsForADiamond = 300;
constexpr int FirstLevelToPutBack = 15;
constexpr int NeverSpedUpByAds[] = {100811, 100812, 100813};

bool WaitsForRefill(const PropLogic& prop) {
    // Extra uses can be spent at once, so the prop does not wait even if its normal capacity is
    // empty.
    if (prop.extraManualCapacity > 0) return false;
    if (prop.propTimerType == PropTimerType::Manual)
        return prop.GetRestoreManualPropSeconds() > 0 && prop.curManualCapacity <= 0;
    return prop.propTimerType == PropTimerType::Auto && prop.GetRestoreAutoPropSeconds() > 0 &&
           prop.curAutoCapacity <= 0;
}

bool IsBattery(const PropLogic& prop) {
    return prop.propData->propType == PropType::Battery_25;
}
}  // namespace

BarMode BarRules::ModeOf(const PropLogic* selected, const PropLogic* unlocking) {
    if (!selected) return BarMode::Nothing;
    // The order of these checks is the priority: an instrument that holds something is Cooking
    // even when it is also locked or in a bubble.
    if (selected->propData->IsCookingInstrument() && !selected->ContainingMaterialIsEmpty())
        return BarMode::Cooking;
    if (selected->isInBubble) return BarMode::Bubble;
    if (!selected->isLocked) return WaitsForRefill(*selected) ? BarMode::Refilling : BarMode::Plain;
    if (unlocking && unlocking != selected) return BarMode::LockedBehindAnother;
    return selected->startUnlock ? BarMode::Unlocking : BarMode::Locked;
}

std::string BarRules::DescriptionOf(const PropLogic& prop, BarMode mode) {
    // Checked before ice and storage, so a refill hides those descriptions.
    if (mode == BarMode::Refilling)
        return IsBattery(prop) ? "prop_battery_charge" : "UI.goods_Info_Speed_Desc";
    if (prop.IsFrozenProp()) return "frozen_prop_desc";
    if (prop.isGeneratorStorageMaterial) return "UI.GeneratorStorage.Guide.3";
    const std::string& term = prop.propData->PropDescription;
    // The table writes the word null where a prop has no description.
    return term == "null" ? "" : term;
}

bool BarRules::CanPutBackToRewardArea(const PropLogic& prop) {
    return prop.propData->canPutBackToRewardArea > 0 && !prop.isGeneratorStorageMaterial &&
           prop.IsUsable() && GameManager::PlayerData->GetAnimLevel() >= FirstLevelToPutBack;
}

float BarRules::RestOfWait(const PropLogic& prop) {
    if (prop.isLocked) return prop.GetRestUnlockTime();
    return prop.propTimerType == PropTimerType::Auto ? prop.GetRestRestoreAutoPropTime()
                                                     : prop.GetRestRestoreManualPropTime();
}

int BarRules::SkipPriceOf(const PropLogic& prop) {
    // A lock is priced by its time whatever the type of the prop; only refills go by type below.
    if (prop.isLocked) return SkipPriceOfTime(RestOfWait(prop));
    switch (prop.propData->propType) {
        case PropType::Generator_2:
        case PropType::ChangeToOtherProp_3:
        case PropType::AutoGenerator_5:
        case PropType::Battery_25:
            return prop.GetSkipByDiamondPrice();
        default:
            // Other types are not expected to refill. They still get a price by time, so that the
            // bar has something to show.
            Log::Error("Unexpected");
            return SkipPriceOfTime(RestOfWait(prop));
    }
}

int BarRules::SkipPriceOfTime(float seconds) {
    // An infinite or NaN wait cannot be turned into an int, so it costs the minimum. 299 seconds
    // give 0, raised to 1; 899 give 2.
    return std::isfinite(seconds) ? std::max(1, ToInt(seconds) / SecondsForADiamond) : 1;
}

std::optional<RVType> BarRules::SkipAdOf(const PropLogic& prop) {
    if (IsBattery(prop) || Contains(NeverSpedUpByAds, prop.propId)) return std::nullopt;
    return prop.isLocked ? RVType::SkipBoxTime : RVType::SkipGenerator;
}

std::string BarRules::GetTimeString(float seconds, const TimeUnits& units) {
    const auto say = [](int count, const std::string& unit) {
        // A zero part is left out with its unit: 7200 seconds read "2h", not "2h0m".
        return count > 0 ? Format("{0}{1}", count, unit) : "";
    };
    // A wait that is already over may come in negative and reads as 0 seconds.
    const int whole = std::max(0, ToInt(seconds));
    const int minutes = whole / 60;
    // Seconds are dropped from 61 minutes on. At exactly 60 the next line still applies, so 3630
    // seconds read "60m30s".
    if (minutes > 60) return say(minutes / 60, units.hour) + say(minutes % 60, units.minute);
    if (minutes > 0) return say(minutes, units.minute) + say(whole % 60, units.second);
    return Format("{0}{1}", whole, units.second);
}
