// The screen in pixels and in layout units. One layout unit = min(width / 1080, height / 1920)
// pixels: phones are 1080 wide and as high as they are, tablets 1920 high and wider.
// One world unit = 960 layout units. The origin of both is the middle of the screen.
#pragma once

#include "engine/base/Geometry.h"

namespace Screen {
inline constexpr float UnitsPerWorldUnit = 960;

Vector2Int Pixels();
float PixelsPerUnit();
Vector2 Size();   // in layout units
Rect SafeArea();  // in pixels from the lower left corner: free of notches and bars
void SetSafeArea(Rect pixels);

// Screen points are pixels from the lower left corner.
Vector2 ToWorld(Vector2 screenPoint);
Vector2 FromWorld(Vector2 worldPoint);

// The engine, or a test that turns the device.
void Resize(Vector2Int pixels);
}  // namespace Screen
