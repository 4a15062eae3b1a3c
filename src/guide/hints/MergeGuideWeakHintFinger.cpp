/*
 * Adds tap loops, a delayed start and a watch over the target to the guide's finger. A non-empty
 * recentAnim means that a tap is showing, and LateInFrame watches the target just then.
 */
#include "guide/hints/MergeGuideWeakHintFinger.h"

#include "engine/scene/SceneObject.h"
#include "framework/steps/TaskComponent.h"

void MergeGuideWeakHintFinger::ShowFinger(bool doubleClickAnim, const Transform& target,
                                          float delayToShow) {
    if (delayToShow <= 0) return ShowFinger(doubleClickAnim, target, Vector2());
    delayedTap.Retire();
    // The target may be destroyed during the delay. The owner is told even though no finger was
    // shown, so that it can drop its hint.
    const auto tap = [this, doubleClickAnim, later = Ref<const Transform>(&target)] {
        if (!later) return onTargetLost();
        ShowFinger(doubleClickAnim, *later, Vector2());
    };
    GameManager::Task->AddDelayTriggerTask(delayToShow, On(delayedTap, tap));
}

void MergeGuideWeakHintFinger::ShowFinger(bool doubleClickAnim, const Transform& target,
                                          Vector2 worldOffset) {
    Begin(target.GetPosition() + worldOffset);
    Follow(&target, worldOffset);
    const std::string loop = doubleClickAnim ? "5s2" : "5s1";
    if (std::exchange(recentAnim, loop) == loop) return;
    fingerAnim->PlayClip(loop, true);
    fingerAnim->UpdateNow();
}

void MergeGuideWeakHintFinger::ShowFingerSlideAnim(Vector2 from, Vector2 to) {
    // A slide has no target to watch, and the next tap must start its clip afresh.
    recentAnim.clear();
    Drag(from, to);
}

void MergeGuideWeakHintFinger::SetFingerFlipX() {
    GetTransform().SetScale({-1, 1});
}

void MergeGuideWeakHintFinger::HideFinger() {
    delayedTap.Retire();
    recentAnim.clear();
    Hide();
}

void MergeGuideWeakHintFinger::LateInFrame() {
    GuideFinger::LateInFrame();
    if (recentAnim.empty() || (followed && followed->GetObject().IsActive())) return;
    // Hides before it reports, so a finger that the callback shows is not hidden again.
    HideFinger();
    onTargetLost();
}
