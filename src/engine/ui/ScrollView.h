// A window onto content larger than itself. Normalised positions: x 0 = left, y 1 = top.
#pragma once

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Pointer.h"

class ScrollView : public Component, public PointerListener {
public:
    Ref<Transform> viewport;  // its own rectangle when none is bound
    Ref<Transform> content;
    bool horizontal = false, vertical = true;
    bool elastic = true;      // may be pulled a little beyond its ends
    float slowing = 0.135f;   // how much speed is left after a second

    Vector2 GetNormalized() const;
    void SetNormalized(Vector2 to);
    Vector2 GetVelocity() const { return velocity; }
    void StopMovement() { velocity = {}; }
    bool IsDragged() const { return dragged; }
    // Told whenever the place changes, also by code.
    Listeners<Vector2> onScroll;

    bool WantsDrag() const override { return horizontal || vertical; }
    void PointerDown(PointerEvent& event) override;
    void BeginDrag(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;
    void EndDrag(PointerEvent& event) override;
    void WhenCreated() override;
    void LateInFrame() override;
    FIELDS(ScrollView, viewport, content, horizontal, vertical, elastic, slowing)

private:
    Vector2 Room() const;     // how far the content can move
    void Place(Vector2 position);
    Vector2 velocity, contentAtPress, lastContent;
    bool dragged = false;
};
