// How a reward of an order reaches the event that it is for: where it flies, and what collects it
// there. A route serves one showing of rewards.
#pragma once

#include <memory>

#include "engine/base/Action.h"
#include "engine/base/Names.h"
#include "plugins/Question.h"

class Transform;
struct MergeItemData;

// Through the middle of the screen, or straight.
#define ACTIVITY_PRESENTATIONS(X) X(TwoLeg, 0) X(Direct, 1)
NAMED_ENUM(MergeTopBarActivityPresentation, ACTIVITY_PRESENTATIONS)

struct MergeTopBarActivityRewardRoute {
    Ref<Transform> target;
    Ref<Transform> scrollTarget;  // what the bar brings into view; none: the target
    bool scrollTopBar = false;    // the bar scrolls for it
    Question<bool()> isCurrent;   // whether the target is still the right one
    // One of them collects the reward, which is at the transform given.
    Action<Transform&> startFinalCollect;
    Action<Transform&, Action<>> startFinalCollectAndWait;
    bool finalCollectUsesStage = false;  // the collection takes over the flying object itself
    bool collectOnInvalidation = false;  // collects also when the route is no longer current
    MergeTopBarActivityPresentation presentation = MergeTopBarActivityPresentation::TwoLeg;
    Action<> onScheduled;

    Ref<Transform> ScrollTarget() const { return scrollTarget ? scrollTarget : target; }
    bool IsUsable() const {
        return target && (startFinalCollect || startFinalCollectAndWait) && isCurrent();
    }
    // A flight was planned: onScheduled runs, the first time.
    void NotifyScheduled() { std::exchange(onScheduled, {})(); }
};
using RewardRoute = std::shared_ptr<MergeTopBarActivityRewardRoute>;
