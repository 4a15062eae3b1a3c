/*
 * Holds the pixel size and the safe area, and derives the layout and world scales from the pixel
 * size at each call.
 */
#include "engine/frame/Screen.h"

#include <algorithm>

namespace Screen {
namespace {
Vector2Int pixels{1080, 1920};
Rect safeArea{0, 0, 1080, 1920};

Vector2 Middle() {
    return {static_cast<float>(pixels.x) / 2, static_cast<float>(pixels.y) / 2};
}
}  // namespace

Vector2Int Pixels() {
    return pixels;
}

// For 1536 x 2048 pixels this is min(1.42, 1.067) = 1.067, which makes Size 1440 x 1920.
float PixelsPerUnit() {
    return std::min(static_cast<float>(pixels.x) / 1080, static_cast<float>(pixels.y) / 1920);
}

Vector2 Size() {
    return Vector2(static_cast<float>(pixels.x), static_cast<float>(pixels.y)) / PixelsPerUnit();
}

Rect SafeArea() {
    return safeArea;
}
void SetSafeArea(Rect to) {
    safeArea = to;
}

Vector2 ToWorld(Vector2 screenPoint) {
    return (screenPoint - Middle()) / (PixelsPerUnit() * UnitsPerWorldUnit);
}

Vector2 FromWorld(Vector2 worldPoint) {
    return worldPoint * (PixelsPerUnit() * UnitsPerWorldUnit) + Middle();
}

void Resize(Vector2Int to) {
    // At least one pixel each way keeps the scale above zero, since Size and ToWorld divide by it.
    pixels = {std::max(to.x, 1), std::max(to.y, 1)};
    // Overwrites an earlier SetSafeArea, so that has to be called after resizing.
    safeArea = {0, 0, static_cast<float>(pixels.x), static_cast<float>(pixels.y)};
}
}  // namespace Screen
