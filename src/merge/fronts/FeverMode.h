// For a while some generators and instruments are quicker. Without the feature: never.
#pragma once

#include <cstdint>

#include "engine/base/Names.h"
#include "framework/core/Front.h"

struct MergePropData;

#define FEVER_EVENT_TYPES(X)            \
    X(None, 0)                          \
    X(FeverModeChange, 1)               \
    X(AccumulatedStaminaValueChange, 2) \
    X(FeverModeHideEffect, 3)           \
    X(FeverModeTaskEffectRefresh, 4)
NAMED_ENUM(FeverEventType, FEVER_EVENT_TYPES)

#define FEVER_MODES(X)         \
    X(None, 0)                 \
    X(ChallengingFeverMode, 1) \
    X(InFeverMode, 2) X(ChallengingFeverRelayMode, 3) X(InFeverRelayMode, 4)
NAMED_ENUM(FeverModeEnum, FEVER_MODES)

struct FeverModeEventArgs {
    FeverEventType Type = FeverEventType::None;
};

class FeverMode : public Front<FeverMode> {
public:
    virtual FeverModeEnum RecentFeverMode() const { return FeverModeEnum::None; }
    virtual bool TargetTaskIsRelated(int /*orderID*/) const { return false; }
    virtual bool IsFeverModeTarget(const MergePropData&) const { return false; }
    // Seconds that an instrument has cooked; in the fever they count tenfold.
    virtual std::int64_t GetPassedCookingTimeApplyingFeverMode(std::int64_t start, std::int64_t now,
                                                               int /*instrumentID*/) const {
        return now - start;
    }
};
