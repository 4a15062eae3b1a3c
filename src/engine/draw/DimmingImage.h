// The darkened background behind a tutorial step or a popup.
#pragma once

#include <vector>

#include "engine/draw/Graphic.h"

// Darkens the screen but for holes that are drawn and, apart from them, holes that let touches
// through to what lies beneath. Holes are rectangles in this image's own space.
class DimmingImage : public Graphic {
public:
    enum class Shape { Round, Box };  // an ellipse, or a box with round corners
    void ShowHole(Rect place, Shape shape = Shape::Box, float corner = 40);
    void OpenTouchHole(Rect place);
    void ClearHoles();
    void ClearTouchHoles();
    const std::vector<Rect>& GetTouchHoles() const { return touchHoles; }

    bool Covers(Vector2 local) const override;
    void Draw(Painter& painter, const PaintState& state) override;

private:
    struct Hole {
        Rect place;
        Shape shape;
        float corner;
    };
    std::vector<Hole> holes;
    std::vector<Rect> touchHoles;
};
