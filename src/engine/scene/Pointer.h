// Presses, drags and clicks as the objects under them hear them. A press belongs to the object that
// it began on: it hears the drag, the release and, when the finger is still over it, the click.
// Graphics come before colliders; a graphic that takes touches and has no listener stops them.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Listeners.h"
#include "engine/scene/Component.h"

struct PointerEvent {
    int finger = 0;
    Vector2 position;  // screen pixels
    Vector2 pressPosition;
    Vector2 delta;  // since the last frame
    bool dragging = false;
    bool passOn = false;  // a listener sets this to let the next one beneath hear it too
};

// Derived from by components that hear the pointer. The nearest object with listeners at or above
// the touched graphic hears, all of its listeners in their order.
class PointerListener {
public:
    virtual ~PointerListener() = default;
    virtual void PointerDown(PointerEvent&) {}
    virtual void PointerUp(PointerEvent&) {}
    virtual void PointerClick(PointerEvent&) {}
    virtual void PointerEnter(PointerEvent&) {}  // also while held
    virtual void PointerExit(PointerEvent&) {}
    // Only who wants drags gets them; otherwise a scroll view above takes them over, and the press
    // ends without a click.
    virtual bool WantsDrag() const { return false; }
    // A drag that goes another way is for the next one above that wants it.
    virtual bool DragsAlong(Vector2 way) const { return true; }
    virtual void DragMayBegin(PointerEvent&) {}  // a press on it or on something beneath it
    virtual void BeginDrag(PointerEvent&) {}
    virtual void Drag(PointerEvent&) {}
    virtual void EndDrag(PointerEvent&) {}
};

// Gives any rectangle ears.
class PointerRelay : public Component, public PointerListener {
public:
    Listeners<PointerEvent&> down, up, click, enter, exit, dragBegan, dragged, dragEnded;

    void PointerDown(PointerEvent& event) override { down(event); }
    void PointerUp(PointerEvent& event) override { up(event); }
    void PointerClick(PointerEvent& event) override { click(event); }
    void PointerEnter(PointerEvent& event) override { enter(event); }
    void PointerExit(PointerEvent& event) override { exit(event); }
    bool WantsDrag() const override { return !dragged.Empty() || !dragBegan.Empty(); }
    void BeginDrag(PointerEvent& event) override { dragBegan(event); }
    void Drag(PointerEvent& event) override { dragged(event); }
    void EndDrag(PointerEvent& event) override { dragEnded(event); }
};

namespace Pointer {
// For the engine: hands this frame's touches to the scene.
void Dispatch();
void Clear();
}  // namespace Pointer
