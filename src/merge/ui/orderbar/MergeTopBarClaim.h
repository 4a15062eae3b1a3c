// Serving an order is a chain of animations over many frames. The bar admits one such claim at a
// time. A claim is an owner: what is bound to it does nothing once it is completed or cancelled.
//
//   claim = bar.TryBeginTaskClaim(orderId);
//   GameManager::Task->AddDelayTriggerTask(1.5f, On(*claim, [this] { ... }));
#pragma once

#include <memory>

#include "engine/base/Action.h"
#include "engine/base/Names.h"
#include "framework/util/CompletionBarrier.h"

// The bar completes a claim at LeavingOldContent, and never enters the four stages from
// CollapsingOldSlot to Scrolling.
// clang-format off
#define CLAIM_STAGES(X)                                                     \
    X(ConsumingMaterials, 0) X(ShowingRewards, 1) X(LeavingOldContent, 2)   \
    X(CollapsingOldSlot, 3) X(EnteringNewUnits, 4) X(Reordering, 5)         \
    X(Scrolling, 6) X(Completed, 7) X(Cancelled, 8)
// clang-format on
NAMED_ENUM(MergeTopBarClaimStage, CLAIM_STAGES)

struct MergeTopBarClaimTransaction : Living {
    int taskId = 0;
    MergeTopBarClaimStage stage = MergeTopBarClaimStage::ConsumingMaterials;
};
// Empty once the claim has ended.
using TaskClaim = Ref<const MergeTopBarClaimTransaction>;

class MergeTopBarClaimCoordinator {
public:
    // `onTerminal` is told how each claim ended: Completed or Cancelled.
    explicit MergeTopBarClaimCoordinator(Action<MergeTopBarClaimStage> onTerminal = {})
        : onTerminal(std::move(onTerminal)) {}

    // Cancels one that runs. Throws when `onTerminal` has begun another one on hearing of that.
    TaskClaim Begin(int taskId);
    TaskClaim GetActiveTransaction() const { return active.get(); }
    bool IsCurrent(const TaskClaim& claim) const { return claim && claim == active.get(); }
    // Only to the very next stage, and not beyond Scrolling.
    bool TryAdvance(const TaskClaim& claim, MergeTopBarClaimStage nextStage);
    // Only from LeavingOldContent or Scrolling.
    bool Complete(const TaskClaim& claim);
    bool CancelActive();  // whether one ran

private:
    bool End(MergeTopBarClaimStage how);

    std::unique_ptr<MergeTopBarClaimTransaction> active;
    Action<MergeTopBarClaimStage> onTerminal;
};
