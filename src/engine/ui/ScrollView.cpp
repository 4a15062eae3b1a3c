/*
 * Moves the content behind a viewport by finger, wheel, glide or code. Measuring happens in the
 * viewport's space: GetExcess tells how far a planned move would overshoot, and Move converts the
 * corrected way into the space of the content's parent. Drag places the content from where it
 * stood at the press, while LateInFrame handles the wheel, derives the speed from the movement
 * seen during a drag, lets Glide use it afterwards, and finally tells listeners of a new place.
 */
#include "engine/ui/ScrollView.h"

#include "engine/frame/Clock.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace {
// The further it is pulled beyond an end, the less it follows the finger.
float Stretched(float excess, float view) {
    if (view <= 0) return 0;
    const float away = std::fabs(excess);
    // The result stays below the view's size: 100 too far in a view of 400 shows as about 48.
    return std::copysign((1 - 1 / (away * 0.55f / view + 1)) * view, excess);
}
constexpr float WheelStep = 120;  // layout units a notch

// Whether the mouse points at the object or what belongs to it, and not at something in front.
bool IsPointedAt(const SceneObject& object) {
    const auto graphics = Scene::GraphicsAt(Input::PointerPosition());
    return !graphics.empty() && object.IsAbove(graphics.front()->GetObject());
}
}  // namespace

const Transform& ScrollView::GetView() const {
    return viewport ? *viewport : GetTransform();
}

Rect ScrollView::GetContentRect() const {
    const Rect own = content->GetRect();
    const Transform& view = GetView();
    const Vector2 a = content->ToSpaceOf(view, {own.x, own.y});
    const Vector2 b = content->ToSpaceOf(view, {own.Right(), own.Top()});
    // Sorting the two corners keeps the size positive for mirrored content.
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::fabs(b.x - a.x), std::fabs(b.y - a.y)};
}

Vector2 ScrollView::GetHidden() const {
    const Vector2 hidden = GetContentRect().Size() - GetView().GetSize();
    return {std::max(hidden.x, 0.0f), std::max(hidden.y, 0.0f)};
}

Vector2 ScrollView::GetNormalized() const {
    if (!content) return {0, 1};
    const Rect shown = GetContentRect(), view = GetView().GetRect();
    const Vector2 hidden = GetHidden();
    // With 600 hidden and the content's top 150 above the view's, y is 1 - 150 / 600 = 0.75.
    // Content that fits counts as left and top.
    return {hidden.x > 0 ? (view.x - shown.x) / hidden.x : 0,
            hidden.y > 0 ? 1 - (shown.Top() - view.Top()) / hidden.y : 1};
}

void ScrollView::SetNormalized(Vector2 to) {
    if (!content) return;
    const Rect shown = GetContentRect(), view = GetView().GetRect();
    const Vector2 hidden = GetHidden();
    velocity = {};
    // The reverse of GetNormalized, as a way from the present place; an axis that does not scroll
    // stays put.
    Move({horizontal ? view.x - hidden.x * to.x - shown.x : 0,
          vertical ? view.Top() + hidden.y * (1 - to.y) - shown.Top() : 0});
}

Vector2 ScrollView::GetExcess(Vector2 moved) const {
    const Rect shown = GetContentRect(), view = GetView().GetRect();
    const Vector2 hidden = GetHidden();
    // The left edge may stand between `left` and the view's left, the top edge between the view's
    // top and `hidden.y` above it. When nothing is hidden both limits meet, which holds the
    // content at the upper left.
    const float left = view.x - hidden.x, top = view.Top();
    const float x = shown.x + moved.x, y = shown.Top() + moved.y;
    return {horizontal ? x - std::clamp(x, left, view.x) : 0,
            vertical ? y - std::clamp(y, top, top + hidden.y) : 0};
}

// `by` is in the viewport's units.
void ScrollView::Move(Vector2 by) {
    if (by == Vector2()) return;
    const Transform& view = GetView();
    const Transform& above = content->GetObject().GetParent()->GetTransform();
    // Subtracting the converted origin leaves a pure direction without the offset between the two
    // spaces.
    const Vector2 way = view.ToSpaceOf(above, by) - view.ToSpaceOf(above, {0, 0});
    content->SetLocalPosition(content->GetLocalPosition() + way);
}

void ScrollView::ShiftContent(Vector2 by) {
    // Here `by` is in the parent's units, unlike in Move. Both remembered places shift along, so a
    // drag does not jump back and the shift is not taken for speed.
    content->SetLocalPosition(content->GetLocalPosition() + by);
    contentAtPress += by;
    lastContent += by;
}

bool ScrollView::DragsAlong(Vector2 way) const {
    // With one axis, the larger part of the way must lie along it; equal parts count as vertical.
    return (horizontal && vertical) || (std::fabs(way.x) > std::fabs(way.y)) == horizontal;
}

void ScrollView::DragMayBegin(PointerEvent&) {
    velocity = {};
}

void ScrollView::BeginDrag(PointerEvent&) {
    if (!content) return;
    dragged = true;
    contentAtPress = lastContent = content->GetLocalPosition();
}

void ScrollView::Drag(PointerEvent& event) {
    if (!dragged || !content) return;
    const Transform& view = GetView();
    Vector2 way = view.ToLocal(Screen::ToWorld(event.position)) -
                  view.ToLocal(Screen::ToWorld(event.pressPosition));
    if (!horizontal) way.x = 0;
    if (!vertical) way.y = 0;
    // `way` is the whole way since the press, so each event starts again from there. This avoids
    // adding up errors and stretching what was stretched already.
    content->SetLocalPosition(contentAtPress);
    const Vector2 excess = GetExcess(way);
    way -= excess;
    if (elastic)
        way += {Stretched(excess.x, view.GetWidth()), Stretched(excess.y, view.GetHeight())};
    Move(way);
}

void ScrollView::EndDrag(PointerEvent&) {
    // The velocity stays, and the next LateInFrame glides on with it.
    dragged = false;
}

void ScrollView::WhenDisabled() {
    dragged = false;
    velocity = {};
}

void ScrollView::LateInFrame() {
    if (!content) return;
    // At most a tenth of a second counts, so a long frame does not throw the content far.
    const auto seconds = static_cast<float>(std::min(Clock::UnscaledDelta(), 0.1));
    if (const float turn = Input::WheelTurn();
        turn != 0 && WantsDrag() && IsPointedAt(GetObject())) {
        const Vector2 way = vertical ? Vector2(0, -turn * WheelStep) : Vector2(turn * WheelStep, 0);
        velocity = {};
        // Without the excess the wheel stops at the ends, even when dragging is elastic.
        Move(way - GetExcess(way));
    }
    if (dragged && seconds > 0) {
        const Vector2 now = (content->GetLocalPosition() - lastContent) / seconds;
        // The weight is about a sixth at 60 frames a second, so a single jerky frame does not
        // decide the throw.
        velocity = Between(velocity, now, std::min(1.0f, seconds * 10));
    } else if (seconds > 0) {
        Glide(seconds);
    }
    lastContent = content->GetLocalPosition();
    const Vector2 place = GetNormalized();
    if (place != lastTold) {
        // Stored before the call, so a listener that moves the content causes a new message in the
        // next frame.
        lastTold = place;
        onScroll(place);
    }
}

// Runs out after a throw, and comes back from beyond an end.
void ScrollView::Glide(float seconds) {
    // The power makes the slowing independent of the frame rate: with 0.135 left after a second,
    // about 0.37 is left after half of one.
    velocity = velocity * std::pow(slowing, seconds);
    if (velocity.Length() < 1) velocity = {};
    Vector2 way = velocity * seconds;
    const Vector2 excess = GetExcess(way);
    if (!elastic) {
        way -= excess;
    } else {
        // About 17 percent of the excess goes in a sixtieth of a second; the last half unit goes
        // at once, or the return would never quite end.
        const float back = 1 - std::pow(1e-5f, seconds);
        for (auto [beyond, along, speed] : {std::tuple{excess.x, &way.x, &velocity.x},
                                            std::tuple{excess.y, &way.y, &velocity.y}}) {
            if (beyond == 0) continue;
            *speed *= 1 - back;
            *along -= std::fabs(beyond) < 0.5f ? beyond : beyond * back;
        }
    }
    if (!horizontal) way.x = 0;
    if (!vertical) way.y = 0;
    Move(way);
}
