/*
 * Moves and animates a pointing hand, one gesture at a time. Tap and Drag both go through Begin,
 * which ends the former gesture, its follow and its flip, so Follow and PointFromAbove last only
 * when called after them. LateInFrame then puts the hand on a followed target.
 */
#include "guide/layer/GuideFinger.h"

#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"

FIELDS_OF(GuideFinger, fingerAnim)

namespace {
constexpr float SamePlace = 1e-5f;
constexpr float PressSeconds = 0.6f, MoveSeconds = 1, ReleaseSeconds = 0.5f;
}  // namespace

void GuideFinger::Begin(Vector2 position) {
    drag.Kill();
    followed = nullptr;
    GetTransform().SetScale(1);
    GetTransform().SetPosition(position);
    GetObject().SetActive(true);
}

void GuideFinger::Tap(Vector2 position, bool isDoubleClick) {
    Begin(position);
    fingerAnim->PlayClip(isDoubleClick ? "appear2" : "appear1");
    fingerAnim->Queue(isDoubleClick ? "click2" : "click1", true);
    fingerAnim->UpdateNow();
}

void GuideFinger::Drag(Vector2 from, Vector2 to) {
    if ((to - from).Length() < SamePlace) return Tap(from, false);
    Begin(from);
    dragStart = from;
    dragEnd = to;
    // Runs once directly, as the sequence opens with a wait, and again at the end of each round to
    // put the hand back at the start. A round takes 0.6 + 1 + 0.5 = 2.1 seconds.
    const auto press = [this] {
        GetTransform().SetPosition(dragStart);
        fingerAnim->PlayClip("active1");
        fingerAnim->UpdateNow();
    };
    press();
    drag = Sequence(*this)
               .Wait(PressSeconds)
               .Append(Motion::Move(*this, to, MoveSeconds))
               .Call(On(this, [this] { fingerAnim->PlayClip("active2"); }))
               .Wait(ReleaseSeconds)
               .Call(On(this, press))
               .Loops(-1);
}

void GuideFinger::Follow(const Transform* target, Vector2 worldOffset) {
    followed = target;
    followOffset = worldOffset;
}

void GuideFinger::PointFromAbove() {
    GetTransform().SetScale({1, -1});
}

void GuideFinger::Hide() {
    drag.Kill();
    followed = nullptr;
    GetObject().SetActive(false);
}

void GuideFinger::LateInFrame() {
    if (followed) GetTransform().SetPosition(followed->GetPosition() + followOffset);
}
