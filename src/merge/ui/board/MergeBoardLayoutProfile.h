// How large the parts of the board's screen are, and where they stand, for the shape of a display.
// The screen is drawn for 1080 x 2070; phones range from compact (9:16) to tall (1:2).
#pragma once

#include "engine/base/Geometry.h"

struct MergeBoardLayoutProfile {
    static constexpr float DesignWidth = 1080, DesignHeight = 2070;
    static constexpr float DesignRatio = DesignWidth / DesignHeight;
    static constexpr float CompactRatio = 0.5625f, TallRatio = 0.5f;
    static constexpr float BoardHeight = 1346;
    static constexpr float DefaultCounterY = 550;

    // Whatever is empty or no number is replaced by what the design assumes.
    struct Measures {
        Rect safeArea;  // pixels
        Vector2 screenSize;
        Vector2 canvasSize;  // layout units
        Vector2 backgroundSize;
        bool backgroundUsesSafeAreaHeight = false;
        float counterOriginalY = DefaultCounterY;
    };
    static MergeBoardLayoutProfile Calculate(const Measures& measures);
    // For a canvas on this device's display.
    static MergeBoardLayoutProfile Calculate(Vector2 canvasSize);

    float AspectRatio = DesignRatio;
    float CompactT = 0, TallT = 0;  // how far from the design toward either end, 0 to 1
    float TopScale = 1, OrderScale = 1, BoardScale = 1, BottomInfoScale = 1, BottomButtonScale = 1;
    float OrderCenterY = 0, CounterCenterY = 0, BoardYOffset = 0;  // from the canvas's middle
    Vector2 CanvasSize;
    float OrderLogicalWidth = DesignWidth;  // at which the scaled order bar spans the canvas
    float BackgroundTopInset = 0;           // what a notch adds above the canvas
    float BoardExpansionT = 0;              // how much room the board takes from the order bar
};
