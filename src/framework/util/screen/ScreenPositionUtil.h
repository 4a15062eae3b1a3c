// Fits rectangles to the screen.
#pragma once

class SceneObject;
class Transform;

namespace ScreenPositionUtil {
float RealHeight();  // of the screen, in layout units
// Moves the lower edge to a height of the screen, in pixels from below; the upper edge stays.
void RectTransfromResize(Transform& rectangle, float targetY);
// Ties an object to the point of its parent at which it stands, so that it keeps its relative place
// when the parent's size changes.
void AnchorsPivotAdapt(SceneObject& object);
}  // namespace ScreenPositionUtil
