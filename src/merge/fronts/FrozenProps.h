// How long a frozen prop stays in its ice, and the reports on that. Without the feature: not at
// all.
#pragma once

#include <cstdint>
#include <string>

#include "framework/core/Front.h"

class PropLogic;

// FrozenPropInfoMenu. It clears the prop's tempCannotBreak when it closes.
class IFrozenPropForm {
public:
    virtual ~IFrozenPropForm() = default;
    virtual void SetTargetPropLogic(PropLogic* frozen) = 0;
};

class FrozenProps : public Front<FrozenProps> {
public:
    virtual std::int64_t GetBreakSeconds(int /*propId*/) const { return 0; }
    virtual void Record(const std::string& /*action*/, int /*propId*/) {}
    // A chain of them can lead to this prop.
    virtual bool IsFrozenPropTarget(int /*propId*/) const { return false; }
    // One was merged, which may be what the player should reach.
    virtual void OnMerged(int /*propId*/) {}
};
