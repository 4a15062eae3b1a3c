// The darkened background behind a tutorial step or a popup: with holes that are drawn and, apart
// from them, holes that let touches through to what lies beneath. Holes are rectangles in this
// image's own space.
#pragma once

#include <memory>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/draw/Graphic.h"

class Texture;

class DimmingImage : public Graphic {
public:
    DimmingImage() { colour = Colour::Hex(0x3e2618, 0.62f); }

    enum class Shape { Round, Box };  // an ellipse, or a box with round corners
    void ShowHole(Rect place, Shape shape = Shape::Box, float corner = 40);
    void OpenTouchHole(Rect place) { touchHoles.push_back(place); }
    void ClearHoles();
    void ClearTouchHoles() { touchHoles.clear(); }

    bool Covers(Vector2 local) const override;
    void Draw(Painter& painter, const PaintState& state) override;
    void WhenCopied(const Component& sample) override;
    FIELDS(DimmingImage)

private:
    struct Hole {
        Rect place;
        Shape shape;
        float corner;
        float DepthOf(Vector2 point) const;  // how far inside
    };
    void PaintMask();

    std::vector<Hole> holes;
    std::vector<Rect> touchHoles;
    std::shared_ptr<Texture> mask;  // how dark it is around the holes; made when it is drawn
    Rect maskPlace, maskPart;
};
