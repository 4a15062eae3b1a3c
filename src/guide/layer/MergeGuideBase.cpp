/*
 * Runs the tutorial layer: its mask, tip, finger, arrow, lifted objects and full-screen button.
 * ShowSelf opens it, Clear ends a step, and HideSelf fades it out. The mask's `takesTouches`
 * doubles as the sign that the layer is leaving. One `fade` tween drives the darkness, so a new
 * fade or a set alpha ends the one before.
 */
#include "guide/layer/MergeGuideBase.h"

#include <algorithm>
#include <numbers>

#include "engine/draw/DrawOrder.h"
#include "engine/draw/GroupAlpha.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"

FIELDS_OF(MergeGuideBase, body, bg, tipBox, finger, guideArrowRoot, guideArrowSkeleton,
          fullScreenInputBreaker, remoteConfigUseBlackMask)

namespace {
constexpr int LiftedOrder = 21;  // between the mask and the tip, see MergeGuideBase.xml
constexpr float ArrowAbove = 200, ArrowShortOfTarget = 250, ArrowFadeSeconds = 0.5f;
constexpr float ArrowLength = 170;
constexpr float BgFadeSeconds = 0.2f;
}  // namespace

void MergeGuideBase::ShowSelf() {
    // The fade-out ends by switching the object off, which would close the layer that is being
    // shown. Any other fade may go on.
    if (IsLeaving()) fade.Kill();
    bg->takesTouches = true;
    SetSuspended(false);
    HideFullScreenInputBreaker();
    GetObject().SetActive(true);
}

void MergeGuideBase::Clear(bool simpleClear) {
    RestoreFrontLayerTarget();
    bg->ClearTargetAreaBindings();
    finger->Hide();
    guideArrowRoot->GetObject().SetActive(false);
    HideFullScreenInputBreaker();
    if (!simpleClear) HideSelf();
}

void MergeGuideBase::HideSelf() {
    RestoreFrontLayerTarget();
    tipBox->Hide();
    if (IsLeaving()) return;
    // Taken before SetSuspended switches the body back on, so that a suspended layer counts as
    // unseen and closes without a fade.
    const bool isSeen = bg->IsActive() && bg->GetAlpha() > 0;
    SetSuspended(false);
    if (!isSeen) {
        SetBgAlpha(0);
        return GetObject().SetActive(false);
    }
    bg->takesTouches = false;
    BgFadeOut(On(this, [this] { GetObject().SetActive(false); }));
}

void MergeGuideBase::SetSuspended(bool on) {
    if (on == IsSuspended()) return;
    if (on) Dusk::Leave(bg->GetAlpha());
    body->SetActive(!on);
    // Lifted objects go back to their own order while the layer is suspended, and are raised again
    // afterwards.
    for (const Lifted& each : lifted) Raise(each, !on);
}

// ---- Input

bool MergeGuideBase::IsRaycastLocationIgnoredByGuide(Vector2 screenPoint) const {
    // The answer is true outside the input holes, or anywhere while the breaker is up. A leaving
    // mask claims no place.
    if (IsLeaving()) return false;
    return fullScreenInputBreaker->IsActive() || bg->IsRaycastLocationIgnoredByGuide(screenPoint);
}

void MergeGuideBase::ShowFullScreenInputBreaker(Action<> inputAction) {
    tapAction = std::move(inputAction);
    fullScreenInputBreaker->GetObject().SetActive(true);
    fullScreenInputBreaker->OnInit(On(this, [this] {
        // Copied first, as hiding the breaker clears `tapAction`. The action runs last, so that it
        // can show the breaker again with an action of its own.
        const Action<> action = tapAction;
        if (!action) return;
        HideFullScreenInputBreaker();
        action();
    }));
}

void MergeGuideBase::HideFullScreenInputBreaker() {
    tapAction = nullptr;
    fullScreenInputBreaker->GetObject().SetActive(false);
}

// ---- Objects above the mask

void MergeGuideBase::SetTargetGOLayerFront(SceneObject& target) {
    // A second entry would record 21 as the object's former order, and restoring would then leave
    // it above the mask.
    if (std::ranges::any_of(lifted, [&](auto& each) { return each.object == &target; })) return;
    const DrawOrder* own = target.Find<DrawOrder>();
    lifted.push_back({&target, own ? std::optional(own->order) : std::nullopt});
    Raise(lifted.back(), !IsSuspended());
}

void MergeGuideBase::RestoreFrontLayerTarget() {
    for (const Lifted& each : std::exchange(lifted, {})) Raise(each, false);
}

void MergeGuideBase::Raise(const Lifted& each, bool on) {
    if (!each.object) return;
    // An object with order 5 goes to 21 and back to 5. One that had no DrawOrder loses the added
    // component instead.
    if (on || each.formerOrder) {
        each.object->FindOrAdd<DrawOrder>().order = on ? LiftedOrder : *each.formerOrder;
    } else if (DrawOrder* added = each.object->Find<DrawOrder>()) {
        added->Remove();
    }
}

// ---- The arrow

void MergeGuideBase::ShowGuideArrowAbove(Vector2 position) {
    ShowGuideArrow(GetTransform().ToLocal(position) + Vector2(0, ArrowAbove), 0);
}

void MergeGuideBase::ShowGuideArrowFromTo(Vector2 from, Vector2 to) {
    const Vector2 way = (to - from).Normalized();
    // Zero degrees is straight down, as the art is drawn: a way of (0, -1) gives atan2(0, 1) = 0,
    // and (1, 0), to the right, gives 90.
    const float degrees = std::atan2(way.x, -way.y) * 180 / std::numbers::pi_v<float>;
    ShowGuideArrow(GetTransform().ToLocal(to) - way * ArrowShortOfTarget, degrees);
    // Its tail stands there, not its middle, which the speech might cover.
    guideArrowSkeleton->GetTransform().SetLocalPosition({0, -ArrowLength / 2});
}

void MergeGuideBase::ShowGuideArrow(Vector2 localPosition, float degrees) {
    guideArrowRoot->GetObject().SetActive(true);
    guideArrowRoot->SetLocalPosition(localPosition);
    guideArrowRoot->SetRotation(degrees);
    // Undoes the shift that ShowGuideArrowFromTo makes after its call to this method.
    guideArrowSkeleton->GetTransform().SetLocalPosition({});
    Motion::Kill(*guideArrowSkeleton);
    guideArrowSkeleton->SetAlpha(0);
    Motion::Fade(*guideArrowSkeleton, 1, ArrowFadeSeconds);
}

// ---- The mask's darkness

void MergeGuideBase::SetBgColorToFocusedVersion(bool forceUseBlackMask) {
    SetBgAlpha(forceUseBlackMask || remoteConfigUseBlackMask ? FocusedAlpha : 0);
}

void MergeGuideBase::SetBgColorToUnFocusedVersion(bool forceUseBlackMask) {
    SetBgAlpha(forceUseBlackMask || remoteConfigUseBlackMask ? UnfocusedAlpha : 0);
}

void MergeGuideBase::FadeBgColorToTargetAlpha(float alpha, float seconds) {
    SetBgAlpha(0);
    FadeBg(alpha, seconds);
}

void MergeGuideBase::BgFadeIn() {
    FadeBgColorToTargetAlpha(UnfocusedAlpha, BgFadeSeconds);
}

void MergeGuideBase::TryBgFadeIn() {
    FadeBg(UnfocusedAlpha, BgFadeSeconds);
}

void MergeGuideBase::BgFadeOut(Action<> faded) {
    FadeBg(0, BgFadeSeconds);
    fade.OnComplete(std::move(faded));
    Dusk::Add(*bg, fade);
}

void MergeGuideBase::SetBgAlpha(float alpha) {
    // A running fade would overwrite the alpha set here.
    fade.Kill();
    bg->SetAlpha(alpha);
}

void MergeGuideBase::FadeBg(float alpha, float seconds) {
    fade.Kill();
    fade = Motion::Fade(*bg, alpha, seconds);
}
