/*
 * Works out each frame how far a panel must shift sideways to stay within the screen's margins,
 * and applies just the difference from the shift it already has.
 */
#include "ui/widgets/screen/StaysOnScreen.h"

#include "engine/frame/Screen.h"
#include "engine/scene/SceneObject.h"

FIELDS_OF(StaysOnScreen, tail | MayBeMissing)

void StaysOnScreen::EachFrame() {
    constexpr float Margin = 10;
    const SceneObject* parent = GetObject().GetParent();
    if (!parent) return;
    const Matrix toWorld = parent->GetTransform().ToWorldMatrix();
    // The length of one parent unit in world units, which converts the shift both ways.
    const float unit = (toWorld * Vector2(1, 0) - toWorld * Vector2()).x;
    if (unit <= 0) return;  // it has not begun to grow

    Vector2 corners[4];
    GetTransform().GetWorldCorners(corners);
    const float edge = (Screen::Size().x / 2 - Margin) / Screen::UnitsPerWorldUnit;
    // Its own shift is taken out first, so the panel returns once there is room. In layout units,
    // a left edge at -560 against a limit of -530 wants 30, and the next frame wants 30 again, a
    // step of 0.
    const float left = corners[0].x - moved * unit, right = corners[3].x - moved * unit;
    const float wanted = (std::max(-edge - left, 0.0f) - std::max(right - edge, 0.0f)) / unit;
    const float step = wanted - std::exchange(moved, wanted);
    if (step == 0) return;
    GetTransform().SetLocalPosition(GetTransform().GetLocalPosition() + Vector2(step, 0));
    // The tail is carried along by the panel, so it is moved back by the same step.
    if (tail) tail->SetLocalPosition(tail->GetLocalPosition() - Vector2(step, 0));
}
