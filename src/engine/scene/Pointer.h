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
    bool passOn = false;   // a listener sets this to let the next one beneath hear it too
    bool ignored = false;  // and this when a click does nothing, as on a button that is off
};

// Derived from by components that hear the pointer. The nearest object with listeners at or above
// the touched graphic hears, all of its listeners in their order.
class PointerListener {
public:
    virtual ~PointerListener() = default;
    virtual void PointerDown(PointerEvent&) {}
    virtual void PointerUp(PointerEvent&) {}
    virtual void PointerClick(PointerEvent& event) { event.ignored = true; }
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
    void PointerClick(PointerEvent& event) override {
        event.ignored = click.Empty();
        click(event);
    }
    void PointerEnter(PointerEvent& event) override { enter(event); }
    void PointerExit(PointerEvent& event) override { exit(event); }
    bool WantsDrag() const override { return !dragged.Empty() || !dragBegan.Empty(); }
    void BeginDrag(PointerEvent& event) override { dragBegan(event); }
    void Drag(PointerEvent& event) override { dragged(event); }
    void EndDrag(PointerEvent& event) override { dragEnded(event); }
};

namespace Pointer {
// Whoever taps quickly goes on for a moment, and must not pay for what comes up under the finger
// meanwhile. So whatever takes a payment asks this first, and when it is true does nothing at all:
//
//   if (Pointer::IsTappingOn()) return false;
//
// Taps belong together while each follows the last one within 0.7 s and 100 layout units, also those
// that nobody hears; a drag ends them. Once one of them has done something, this is true for the next
// ones. For 0.35 s after that one it is true for taps elsewhere, too.
//
// A click whose payment was refused has done nothing, but those 0.35 s begin anew with it. So a price
// that was tapped too early, away from the taps before, sells to the next try half a second later,
// and not to a finger that hammers on it.
//
// It answers for the last click that was not ignored, whose button may act a little later, when the
// next press has come. 0.7 s after that click it is false again: code that presses a button pays.
bool IsTappingOn();
// For an offer that comes up by itself: taps within 0.7 s, and those that go on from there, were meant
// for what was there before.
void Interrupt();
// For a tap that just ended on something that lies over the object.
void Click(SceneObject& object);
// For the engine: hands this frame's touches to the scene.
void Dispatch();
void Clear();
}  // namespace Pointer
