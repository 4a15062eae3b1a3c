/*
 * Pretends that the screen has a phone's safe area, by scaling stored shares to the real pixel
 * size.
 */
#include "debug/tools/SimDevice.h"

#include "engine/frame/Screen.h"

namespace {
// Shares of the screen.
struct Shape {
    Rect upright, lying;
};
// Indexed by SimDevice, so the order must be that of SIM_DEVICES.
constexpr Shape Shapes[] = {
    {{0, 0, 1, 1}, {0, 0, 1, 1}},
    {{0, 0.041872f, 1, 0.903941f}, {0.054187f, 0.056f, 0.891626f, 0.944f}},
    {{0, 0.037946f, 1, 0.912946f}, {0.049107f, 0.050725f, 0.901786f, 0.949275f}},
    {{0, 0, 1, 0.94223f}, {0, 0, 0.94223f, 1}},
    {{0, 0, 1, 0.94223f}, {0.05777f, 0, 0.94223f, 1}},
    {{0, 0.039906f, 1, 0.890845f}, {0, 0.039906f, 1, 0.890845f}}};
}  // namespace

void Simulate(SimDevice device) {
    const Vector2Int screen = Screen::Pixels();
    const Shape& shape = Shapes[static_cast<int>(device)];
    // A square screen counts as lying.
    const Rect part = screen.y > screen.x ? shape.upright : shape.lying;
    const auto width = static_cast<float>(screen.x), height = static_cast<float>(screen.y);
    // iPhoneX on 1000 x 2000 pixels: y = 83.7 and height = 1807.9, at full width.
    Screen::SetSafeArea(
        {part.x * width, part.y * height, part.width * width, part.height * height});
}
