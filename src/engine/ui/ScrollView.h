// A window onto content larger than itself. Normalised positions: x 0 = left, y 1 = top.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Listeners.h"
#include "engine/data/Fields.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/Transform.h"

class ScrollView : public Component, public PointerListener {
public:
    Ref<Transform> viewport;  // its own rectangle when none is bound
    Ref<Transform> content;
    bool horizontal = false, vertical = true;
    bool elastic = true;     // may be pulled a little beyond its ends
    float slowing = 0.135f;  // how much speed is left after a second

    Vector2 GetNormalized() const;
    void SetNormalized(Vector2 to);
    Vector2 GetVelocity() const { return velocity; }  // layout units a second
    void StopMovement() { velocity = {}; }
    void LetGo() { velocity = {}, dragged = false; }  // a finger on it moves it no further
    bool IsDragged() const { return dragged; }
    // For content that has changed: puts it elsewhere in the middle of a drag or glide, which go on.
    void ShiftContent(Vector2 by);
    // Told once a frame in which the place changed, also by code.
    Listeners<Vector2> onScroll;

    bool WantsDrag() const override { return horizontal || vertical; }
    bool DragsAlong(Vector2 way) const override;
    void DragMayBegin(PointerEvent& event) override;
    void BeginDrag(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;
    void EndDrag(PointerEvent& event) override;
    void WhenDisabled() override;
    void LateInFrame() override;
    FIELDS(ScrollView, viewport | MayBeMissing, content | MayBeMissing, horizontal, vertical,
           elastic, slowing)

private:
    const Transform& GetView() const;
    Rect GetContentRect() const;             // in the viewport's space
    Vector2 GetHidden() const;               // how much larger the content is
    Vector2 GetExcess(Vector2 moved) const;  // how far it would stand beyond its ends
    void Move(Vector2 by);
    void Glide(float seconds);

    Vector2 velocity, contentAtPress, lastContent, lastTold;
    bool dragged = false;
};
