// The layer that tutorial steps are shown on, above all screens: the mask with its holes, the tip
// box, the finger, the arrow, and a button that covers the whole screen. There is one for the main
// game and all events. MergeGuide drives it from the steps' rows; a row's hook may add to that.
#pragma once

#include "engine/scene/SceneObject.h"
#include "guide/layer/GuideFinger.h"
#include "guide/layer/GuideTipBox.h"
#include "guide/layer/MergeGuideBg.h"

class DelayButton;

class MergeGuideBase : public Component {
public:
    static constexpr float FocusedAlpha = 0.75f, UnfocusedAlpha = 0.5f;

    Ref<SceneObject> body;  // all that follows
    Ref<MergeGuideBg> bg;
    Ref<GuideTipBox> tipBox;
    Ref<GuideFinger> finger;
    Ref<Transform> guideArrowRoot;
    Ref<Skeleton> guideArrowSkeleton;
    Ref<DelayButton> fullScreenInputBreaker;
    bool remoteConfigUseBlackMask = true;  // false: only a forced look darkens the screen
    HAS_FIELDS

    // Shows the mask, which blocks all touches until an input hole is set.
    void ShowSelf();
    // Ends what a step has set up. With `simpleClear` the mask and the tip stay for the next step.
    void Clear(bool simpleClear);
    // The mask hears nothing from then on, and fades.
    void HideSelf();
    // Steps aside, with all that is set up, while a popup covers what the step points at.
    void SetSuspended(bool on);
    bool IsSuspended() const { return !body->IsActiveSelf(); }

    // ---- Input
    bool IsRaycastLocationIgnoredByGuide(Vector2 screenPoint) const;
    // The next tap anywhere hides the breaker and runs the action. Without one it only blocks.
    void ShowFullScreenInputBreaker(Action<> inputAction = {});
    void HideFullScreenInputBreaker();
    bool AwaitsTap() const { return static_cast<bool>(tapAction); }

    // ---- Objects above the mask
    // Draws an object above the mask, where it also takes touches. It stays in its own screen.
    void SetTargetGOLayerFront(SceneObject& target);
    void RestoreFrontLayerTarget();

    // ---- The arrow. Its art points down; points are in world units.
    void ShowGuideArrowAbove(Vector2 position);
    void ShowGuideArrowFromTo(Vector2 from, Vector2 to);
    void ShowGuideArrow(Vector2 localPosition, float degrees);

    // ---- The mask's darkness
    void SetBgColorToFocusedVersion(bool forceUseBlackMask = false);
    void SetBgColorToUnFocusedVersion(bool forceUseBlackMask = false);
    void SetBgColorToTotalTransparentVersion() { BgFadeOut(); }
    void DEBUG_ExternalRefreshBgColor() { SetBgColorToUnFocusedVersion(); }
    void FadeBgColorToTargetAlpha(float alpha, float seconds);  // from transparent
    void BgFadeIn();
    void TryBgFadeIn();  // from how dark it is
    void BgFadeOut(Action<> faded = {});

private:
    struct Lifted {
        Ref<SceneObject> object;
        std::optional<int> formerOrder;  // none: it had no DrawOrder
    };
    static void Raise(const Lifted& each, bool on);
    bool IsLeaving() const { return !bg->takesTouches; }
    void SetBgAlpha(float alpha);
    void FadeBg(float alpha, float seconds);

    std::vector<Lifted> lifted;
    Action<> tapAction;
    Tween fade;
};
