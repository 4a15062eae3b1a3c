/*
 * Ties a pooled unit to its record for one stay in the bar and plays the effects of incoming
 * rewards. Enter sets the record and Leave takes it away. In between, flights register with
 * onFlightsCancelled and hits share one Hit state, so that Leave can stop both.
 */
#include "merge/orders/units/MergeBarUnit.h"

#include <limits>

#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "merge/orders/units/TokenFlights.h"
#include "merge/ui/orderbar/MergeTopBar.h"

namespace Policy = MergeTopBarActivityPresentationPolicy;

MergeBarUnitLogic* MergeBarUnit::GetLogic() const {
    return logic.Get();
}

Transform* MergeBarUnit::GetContainer() const {
    return logic ? &logic->GetContainerRectTrans() : nullptr;
}

MergeTopBar* MergeBarUnit::GetGameTopBar() const {
    return logic ? logic->GetGameTopBar() : nullptr;
}

void MergeBarUnit::Enter(MergeBarUnitLogic& as) {
    spawned.Retire();
    logic = &as;
}

void MergeBarUnit::Leave() {
    spawned.Retire();
    // Safely keeps an error in an override from skipping the cleanup below. The record is cleared
    // last, because OnUnspawn may still use it.
    Safely(GetName(), [this] { OnUnspawn(); });
    CancelTopBarActivityRewardFlights();
    ResetRewardHitAnimation();
    logic = nullptr;
}

void MergeBarUnit::WhenDestroyed() {
    spawned.Retire();
    OnRelease();
}

Transform* MergeBarUnit::RewardHitVisualTarget() const {
    return rewardHitVisualTarget ? rewardHitVisualTarget.Get() : TopBarActivityRewardTarget();
}

void MergeBarUnit::StartTopBarActivityRewardCollection(const MergeItemData& rewardItem,
                                                       Transform& source,
                                                       Action<> onAllFlightsCompleted) {
    const Transform* target = TopBarActivityRewardTarget();
    if (!target || !IsActive() || rewardItem.itemNum < 1) return onAllFlightsCompleted();
    const auto flights = TokenFlights::Start(*this, rewardItem, source.GetPosition(),
                                             target->GetPosition(), onAllFlightsCompleted);
    onFlightsCancelled.Add(On(flights.Get(), &TokenFlights::Cancel));
}

void MergeBarUnit::CancelTopBarActivityRewardFlights() {
    std::exchange(onFlightsCancelled, {})();
}

void MergeBarUnit::PlayRewardHitAnimation(Transform* target) {
    if (!target) return;
    if (hit.target != target) {
        ResetRewardHitAnimation();
        hit.target = target;
        // Taken only when the target changes: in the middle of a swell the current scale is no
        // base to return to.
        hit.baseScale = target->GetScale();
    }
    if (const MergeTopBar* bar = GetGameTopBar(); bar && !hit.effect)
        hit.effect = &bar->CreateActivityRewardHitEffect(*target);
    if (hit.effect) hit.effect->Play();
    // A hit during the upswing only replays the effect; one during the return starts a new upswing
    // from the current scale.
    if (hit.isScalingUp) return;

    // The factor tells how far the target is swollen already: 2.2 over a base of 2 gives 1.1. A
    // base of zero is replaced by 1, so nothing is divided by it.
    const bool isFlat = std::fabs(hit.baseScale.x) <= std::numeric_limits<float>::min();
    const float factor = target->GetScale().x / (isFlat ? 1 : hit.baseScale.x);
    hit.swelling.Kill();
    hit.isScalingUp = true;
    hit.swelling =
        Sequence(*this)
            .Append(Motion::Scale(*target, hit.baseScale * Policy::RewardHitScale,
                                  Policy::ResolveHitScaleUpDuration(factor)))
            .Call(On(this, [this] { hit.isScalingUp = false; }))
            .Append(Motion::Scale(*target, hit.baseScale, Policy::RewardHitScaleDuration));
}

void MergeBarUnit::ResetRewardHitAnimation() {
    // Stopped first, or it would go on writing over the restored scale.
    hit.swelling.Kill();
    if (hit.target) hit.target->SetScale(hit.baseScale);
    if (hit.effect) hit.effect->GetObject().Destroy();
    hit = {};
}
