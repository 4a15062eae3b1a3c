#include "engine/scene/Pointer.h"

#include "engine/base/Guard.h"
#include "engine/base/Lists.h"
#include "engine/draw/Graphic.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Collider.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace {
using Heard = void (PointerListener::*)(PointerEvent&);
using Objects = std::vector<Ref<SceneObject>>;

constexpr float DragBegins = 10;   // layout units that a finger may tremble
constexpr float HoverStride = 40;  // layout units: nothing that a stroke marks is narrower
constexpr double DoubleTapSeconds = 0.35;
constexpr float DoubleTapReach = 60;  // layout units between its two taps
constexpr double RestSeconds = 0.7;   // without a tap, after which the next one is meant anew
constexpr float TapsReach = 100;      // layout units from one tap to the next

std::vector<PointerListener*> ListenersOn(const SceneObject& object, bool evenIfInactive = false) {
    std::vector<PointerListener*> listeners;
    if (!object.IsActive() && !evenIfInactive) return listeners;
    for (auto& component : object.GetComponents()) {
        auto* listener = dynamic_cast<PointerListener*>(component.get());
        if (listener && component->IsEnabled()) listeners.push_back(listener);
    }
    return listeners;
}

// Whoever heard the press hears its end, also when it was switched off under the finger.
void TellReleased(const Objects& pressed, PointerEvent& event) {
    for (const Ref<SceneObject>& object : pressed) {
        if (!object) continue;
        for (PointerListener* each : ListenersOn(*object, true))
            Safely("release of a finger", [&] { each->PointerUp(event); });
    }
}

// The nearest object at or above `from` that wants a drag in this direction (none: in any).
Ref<SceneObject> FindDragger(const Ref<SceneObject>& from, Vector2 way = {}) {
    for (SceneObject* object = from.Get(); object; object = object->GetParent()) {
        for (PointerListener* each : ListenersOn(*object))
            if (each->WantsDrag() && (way == Vector2() || each->DragsAlong(way))) return object;
    }
    return nullptr;
}

void Tell(const Ref<SceneObject>& object, Heard what, PointerEvent& event) {
    if (!object) return;
    bool isIgnoredByAll = true;
    for (PointerListener* each : ListenersOn(*object)) {
        // One listener may end the next.
        const auto* component = dynamic_cast<const Component*>(each);
        if (!component->IsActive()) continue;
        event.ignored = false;
        Safely(component->GetName(), [&] { (each->*what)(event); });
        isIgnoredByAll &= event.ignored;
    }
    event.ignored = isIgnoredByAll;
}

SceneObject* HearerAbove(SceneObject* object) {
    while (object && ListenersOn(*object).empty()) object = object->GetParent();
    return object;
}

// Who would hear a press at a point: the first one, and those beneath it for when it passes on.
Objects HearersAt(Vector2 screenPoint) {
    Objects hearers;
    const auto add = [&](const Component& touched) {
        SceneObject* hearer = HearerAbove(&touched.GetObject());
        if (hearer && !Contains(hearers, hearer)) hearers.push_back(hearer);
        return hearer != nullptr;
    };
    for (Graphic* graphic : Scene::GraphicsAt(screenPoint))
        if (!add(*graphic)) return hearers;
    if (Collider* collider = Scene::ColliderAt(Screen::ToWorld(screenPoint))) add(*collider);
    return hearers;
}

// Tells the first, and the next ones as long as each passes the event on. Returns who heard it.
Objects TellInTurn(const Objects& hearers, Heard what, PointerEvent& event) {
    Objects told;
    for (auto& each : hearers) {
        event.passOn = false;
        Tell(each, what, event);
        told.push_back(each);
        if (!event.passOn) break;
    }
    event.passOn = false;
    return told;
}

Ref<SceneObject> FirstOf(const Objects& hearers) {
    return hearers.empty() ? nullptr : hearers.front();
}

// The second tap of a double tap is for whoever the first one reached. What has come there since, or
// was uncovered, does not hear it: the player has not seen it yet, and it may cost something.
struct Tap {
    Vector2 at;
    Ref<SceneObject> hearer;  // none where nobody listens
    double time = -DoubleTapSeconds;

    bool IsRepeatedOnAnother(Vector2 press) const {
        const double since = Clock::UnscaledTime() - time;
        if (since < 0 || since >= DoubleTapSeconds) return false;  // the device's clock may go back
        if ((press - at).Length() > DoubleTapReach * Screen::PixelsPerUnit()) return false;
        // Asked where the first tap was, so that a quick tap on what lies beside it counts.
        const Ref<SceneObject> now = FirstOf(HearersAt(at));
        return now && now != hearer;
    }
};
Tap lastTap;

// Taps that follow each other at about one place. Their times are game time, which counts little of a
// frame that takes long: that is no rest.
struct Taps {
    Vector2 lastPlace;
    double lastTime = -RestSeconds;
    bool haveActed = false;
    bool hadActed = false;  // the same before the last click
    // The last click that was not ignored. Its button may still be about to act.
    double clickTime = -RestSeconds;
    double interruptTime = -RestSeconds;
    bool isTappingOn = false;

    static bool IsWithin(double seconds, double since) {
        const double passed = Clock::Time() - since;
        return passed >= 0 && passed < seconds;
    }
    // Returns whether the press that begins there must not cost anything.
    bool GoOn(Vector2 press) {
        const bool isNear = (press - lastPlace).Length() <= TapsReach * Screen::PixelsPerUnit();
        haveActed = (haveActed && isNear && IsWithin(RestSeconds, lastTime)) ||
                    IsWithin(RestSeconds, interruptTime);
        lastPlace = press;
        lastTime = Clock::Time();
        return haveActed || IsWithin(DoubleTapSeconds, clickTime);
    }
};
Taps taps;

void TellClick(const Objects& hearers, PointerEvent& event, bool isTappingOn) {
    const Taps before = taps;
    taps.hadActed = std::exchange(taps.haveActed, true);
    taps.clickTime = Clock::Time();
    taps.isTappingOn = isTappingOn;
    TellInTurn(hearers, &PointerListener::PointerClick, event);
    if (event.ignored) taps = before;
}

// One finger from its press to its release.
class Press {
public:
    explicit Press(int finger) : finger(finger) {}
    int GetFinger() const { return finger; }

    void Begin(Vector2 at) {
        event.finger = finger;
        event.position = event.pressPosition = at;
        isStray = lastTap.IsRepeatedOnAnother(at);
        isTappingOn = taps.GoOn(at);
        if (const auto graphics = Scene::GraphicsAt(at); !graphics.empty()) {
            touched = &graphics.front()->GetTransform();
            touchedSpot = touched->ToLocal(Screen::ToWorld(at));
        }
        const Objects hearers = HearersAt(at);
        reached = FirstOf(hearers);
        if (isStray || !reached) return;
        Hover(reached);
        dragger = FindDragger(reached);
        Tell(dragger, &PointerListener::DragMayBegin, event);
        pressed = TellInTurn(hearers, &PointerListener::PointerDown, event);
        if (pressed.size() > 1) dragger = FindDragger(pressed.back());
    }

    void Move(Vector2 to) {
        event.delta = to - event.position;
        if (event.delta == Vector2()) return;
        // A swift stroke also touches what it crosses between two frames.
        const float stride = HoverStride * Screen::PixelsPerUnit();
        const int strides = dragger ? 0 : static_cast<int>(event.delta.Length() / stride);
        for (int left = strides; left >= 0; --left) {
            event.position = to - event.delta * (static_cast<float>(left) / (strides + 1));
            Hover(FirstOf(HearersAt(event.position)));
        }
        const float way = (to - event.pressPosition).Length();
        if (!event.dragging && dragger && way >= DragBegins * Screen::PixelsPerUnit()) BeginDrag();
        if (event.dragging) Tell(dragger, &PointerListener::Drag, event);
    }

    void End(bool clicks) {
        event.delta = {};
        if (event.dragging) {
            lastTap = {};
            taps.haveActed = false;
        } else if (!isStray) {
            lastTap = {event.pressPosition, reached, Clock::UnscaledTime()};
        }
        const Objects released = std::exchange(pressed, {});
        TellReleased(released, event);
        if (clicks && !released.empty()) Click(released.front());
        if (event.dragging) Tell(dragger, &PointerListener::EndDrag, event);
        Hover(nullptr);
    }

private:
    void BeginDrag() {
        event.dragging = true;
        const auto fitting = FindDragger(dragger, event.position - event.pressPosition);
        if (fitting) dragger = fitting;
        if (!Contains(pressed, dragger)) {
            TellReleased(std::exchange(pressed, {}), event);
        }
        Tell(dragger, &PointerListener::BeginDrag, event);
    }

    void Click(const Ref<SceneObject>& on) {
        const Vector2Int pixels = Screen::Pixels();
        const Rect screen{0, 0, static_cast<float>(pixels.x), static_cast<float>(pixels.y)};
        // A button shrinks or slides under the finger; its touched spot is still meant.
        for (const Vector2 place : {event.position, GetMovedPosition()}) {
            const Objects hearers = HearersAt(place);
            // What came to lie over the pressed object meanwhile takes the click away. Outside the
            // screen nothing would: popups end there.
            if (!on || FirstOf(hearers) != on || !screen.Contains(place)) continue;
            return TellClick(hearers, event, isTappingOn);
        }
    }

    // Where the touched spot is now, plus the finger's own way.
    Vector2 GetMovedPosition() const {
        if (!touched) return event.position;
        return Screen::FromWorld(touched->ToWorld(touchedSpot)) + event.position -
               event.pressPosition;
    }

    void Hover(const Ref<SceneObject>& now) {
        if (now == under) return;
        Tell(std::exchange(under, now), &PointerListener::PointerExit, event);
        Tell(under, &PointerListener::PointerEnter, event);
    }

    int finger;
    PointerEvent event;
    bool isStray = false, isTappingOn = false;
    Objects pressed;
    Ref<SceneObject> reached, dragger, under;
    Ref<Transform> touched;  // of the graphic under the press
    Vector2 touchedSpot;     // in its own space
};

std::vector<std::shared_ptr<Press>> presses;

std::shared_ptr<Press> TakePress(int finger) {
    for (auto each = presses.begin(); each != presses.end(); ++each) {
        if ((*each)->GetFinger() != finger) continue;
        auto taken = *each;
        presses.erase(each);
        return taken;
    }
    return nullptr;
}
}  // namespace

void Pointer::Dispatch() {
    for (int i = 0; i < Input::TouchCount(); ++i) {
        const Touch touch = Input::GetTouch(i);
        auto press = TakePress(touch.finger);
        if (touch.phase == TouchPhase::Began) {
            if (press) press->End(false);
            press = std::make_shared<Press>(touch.finger);
            presses.push_back(press);
            press->Begin(touch.position);
        } else if (press) {
            const bool over =
                touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
            if (!over) presses.push_back(press);
            press->Move(touch.position);
            if (over) press->End(touch.phase == TouchPhase::Ended);
        }
    }
}

void Pointer::Clear() {
    presses.clear();
    lastTap = {};
    taps = {};
}

void Pointer::Click(SceneObject& object) {
    PointerEvent event;
    TellClick({&object}, event, taps.haveActed);
}

void Pointer::Interrupt() {
    taps.interruptTime = Clock::Time();
}

bool Pointer::IsTappingOn() {
    if (!taps.isTappingOn || !Taps::IsWithin(RestSeconds, taps.clickTime)) return false;
    // The click does nothing after all. The next press may have come already, and know better.
    taps.haveActed &= taps.hadActed;
    return true;
}
