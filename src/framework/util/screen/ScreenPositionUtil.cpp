/*
 * Converts between screen pixels, layout units and a parent's rectangle. The two functions that
 * change a Transform first read its old place and size, then write new ones derived from them, so
 * the reads have to stay ahead of the writes.
 */
#include "framework/util/screen/ScreenPositionUtil.h"

#include "engine/frame/Screen.h"
#include "engine/scene/SceneObject.h"

float ScreenPositionUtil::RealHeight() {
    return Screen::Size().y;
}

void ScreenPositionUtil::RectTransfromResize(Transform& rectangle, float targetY) {
    const float pivotY = Screen::FromWorld(rectangle.GetPosition()).y;
    const float below = rectangle.GetPivot().y * rectangle.GetHeight();
    // With the pivot at 300 pixels, 2 pixels per unit, height 100, pivot 0.5 and target 100, this
    // is 200 / 2 - 50 = 50 units. The pivot then sinks by 25, which keeps the upper edge at 400
    // pixels. A negative result shortens the rectangle.
    const float longer = (pivotY - targetY) / Screen::PixelsPerUnit() - below;
    const Vector2 place = rectangle.GetAnchoredPosition();
    const Vector2 size = rectangle.GetSizeDelta();
    rectangle.SetSizeDelta({size.x, size.y + longer});
    rectangle.SetAnchoredPosition({place.x, place.y - longer * (1 - rectangle.GetPivot().y)});
}

void ScreenPositionUtil::AnchorsPivotAdapt(SceneObject& object) {
    Transform& own = object.GetTransform();
    const Transform& parent = object.GetParent()->GetTransform();
    const Rect frame = parent.GetRect();
    const Vector2 place = own.GetLocalPosition(), size = own.GetSize();
    // The place as a share of the parent's frame: 50 in a frame that begins at -100 and is 200
    // wide gives 0.75. The object needs a parent whose width and height are not zero.
    own.SetAnchors({(place.x - frame.x) / frame.width, (place.y - frame.y) / frame.height});
    own.SetAnchoredPosition({0, 0});
    own.SetSize(size);
}

bool ScreenPositionUtil::IsOver(const SceneObject& object, Vector2 point) {
    const auto isTouched = [point](const Graphic* part) {
        return part->takesTouches && part->GetTransform().ContainsScreenPoint(point);
    };
    return object.GetTransform().ContainsScreenPoint(point) ||
           std::ranges::any_of(object.FindAllBeneath<Graphic>(), isTouched);
}
