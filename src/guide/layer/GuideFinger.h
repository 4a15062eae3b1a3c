// The hand that shows a tap or a drag, for tutorial steps and weak hints. Its tip is the object's
// position.
#pragma once

#include "engine/data/Fields.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Transform.h"

class GuideFinger : public Component {
public:
    Ref<Skeleton> fingerAnim;
    HAS_FIELDS

    // Comes in, and taps in a loop. Points are in world units.
    void Tap(Vector2 position, bool isDoubleClick);
    // Presses, moves, lets go, and begins again; a tap when the two points coincide.
    void Drag(Vector2 from, Vector2 to);
    // Keeps the finger on a target until the next gesture.
    void Follow(const Transform* target, Vector2 worldOffset = {});
    void PointFromAbove();  // until the next gesture
    void Hide();

    bool IsShown() const { return GetObject().IsActiveSelf(); }
    bool IsDragging() const { return drag.IsRunning(); }
    Vector2 GetStart() const { return IsDragging() ? dragStart : GetTransform().GetPosition(); }
    Vector2 GetDragEnd() const { return dragEnd; }

    void LateInFrame() override;

protected:
    // Ends the gesture that runs, and shows the finger at a point.
    void Begin(Vector2 position);

    Ref<const Transform> followed;

private:
    Vector2 followOffset, dragStart, dragEnd;
    Tween drag;
};
