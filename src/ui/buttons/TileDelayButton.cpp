/*
 * A button whose body rises and hovers, or shrinks, under the finger and falls back on release. A
 * press goes through ShowButtonAnimate to Rise and then Float; release and click both lead to
 * Fall. The action runs at once or after delayTime through ClickLater. Unlike DelayButton it takes
 * no shared lock, so the wait closes this button alone.
 */
#include "ui/buttons/TileDelayButton.h"

#include "engine/base/Chance.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"

namespace {
constexpr float ShortestFall = 0.12f, LongestFall = 0.36f;
}

void TileDelayButton::OnInit(Action<> onClickCall) {
    onClick.Clear();
    Bind(On(this, [this, onClickCall = std::move(onClickCall)] {
        if (soundType != SoundType::None) SoundExtension::PlayAudio(EnumName(soundType));
        onClickCall();
    }));
}

void TileDelayButton::OnReset() {
    // This drops a click still waiting in ClickLater. That routine can then no longer switch input
    // back on, so it is done below.
    StopRoutines();
    Unbind();
    onClick.Clear();
    Motion::Kill(GetBody());
    GetBody().SetScale(1);
    interactable = true;
}

Transform& TileDelayButton::GetBody() const {
    return body ? *body : GetTransform();
}

void TileDelayButton::ShowButtonAnimate(bool pressed, bool isClick) {
    if (DisableAnim) return;
    // Float loops without end and must stop before another motion takes over the body.
    Motion::Kill(GetBody());
    if (!pressed) {
        Fall(isClick);
    } else if (btnAnimType == BtnAnimType::Big) {
        Rise();
    } else if (btnAnimType == BtnAnimType::Small) {
        Motion::Scale(GetBody(), 0.88f, 0.1f);
    }
}

void TileDelayButton::Rise() {
    Transform& moved = GetBody();
    // Float moves the body away from here, and Fall needs the place to put it back.
    recordVect = moved.GetLocalPosition();
    Sequence(moved)
        .Append(Motion::Scale(moved, 1.4f, 0.2f).Ease(Ease::OutSine))
        .Append(Motion::Scale(moved, 1.3f, 0.05f).Ease(Ease::OutSine))
        .OnComplete(On(this, &TileDelayButton::Float));
}

void TileDelayButton::Float() {
    constexpr float cycle = 4;
    // Both motions are relative to where Rise left the body, and each takes 4 seconds a round.
    Motion::MoveLocalY(GetBody(), 24, cycle).Relative().Ease(HoverAnimationCurve1).Loops(-1);
    Motion::Rotate(GetBody(), 6, cycle).Relative().Ease(HoverAnimationCurve).Loops(-1);
}

void TileDelayButton::Fall(bool isClick) {
    Transform& moved = GetBody();
    const bool big = btnAnimType == BtnAnimType::Big;
    const EaseCurve curve = big ? NoHoverAnimationCurve : EaseCurve(Ease::OutBack);
    if (big) moved.SetLocalPosition(recordVect);
    // Width and height draw their times separately, so one may settle after 0.15 seconds and the
    // other after 0.3, which gives a slight wobble.
    Motion::ScaleX(moved, 1, Chance::Range(ShortestFall, LongestFall)).Ease(curve);
    Motion::ScaleY(moved, 1, Chance::Range(ShortestFall, LongestFall)).Ease(curve);
    if (big && !isClick) Motion::Rotate(moved, 0, 0.1f);
}

void TileDelayButton::PointerDown(PointerEvent&) {
    if (!IsInteractable()) return;
    ShowButtonAnimate(true, false);
    if (!IsRecordSiblingIndex || DisableAnim) return;
    // As the last sibling the tile is drawn over its neighbours while held; PointerUp needs the
    // index to put it back in order.
    curSiblingIndex = GetObject().SiblingIndex();
    GetObject().SetLastSibling();
}

void TileDelayButton::PointerUp(PointerEvent&) {
    if (!IsInteractable()) return;
    ShowButtonAnimate(false, false);
    if (IsRecordSiblingIndex && !DisableAnim) GetObject().SetSiblingIndex(curSiblingIndex);
}

void TileDelayButton::PointerClick(PointerEvent& event) {
    event.ignored = !IsInteractable();
    if (event.ignored) return;
    ShowButtonAnimate(false, true);
    if (delayTime > 0) {
        Start(ClickLater());
    } else {
        RunClick();
    }
}

Routine TileDelayButton::ClickLater() {
    // Further taps are ignored during the wait, so a double tap acts once.
    interactable = false;
    co_await RealSeconds(delayTime);
    // Switched on before the action runs, so that an action which switches the button off has the
    // last word.
    interactable = true;
    RunClick();
}

void TileDelayButton::WhenDestroyed() {
    // A separate body is a transform of its own, so its motion is ended along with the button.
    if (body) Motion::Kill(*body, true);
}
