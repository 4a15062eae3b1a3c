// A picture in a rectangle.
#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Picture.h"

#define IMAGE_MODES(X) X(Simple, 0) X(Sliced, 1) X(Tiled, 2) X(Filled, 3)
NAMED_ENUM(ImageMode, IMAGE_MODES)
#define FILL_WAYS(X) X(Horizontal, 0) X(Vertical, 1) X(Radial, 2)
NAMED_ENUM(FillWay, FILL_WAYS)
// Left or lower end; radial: the top, clockwise or counter-clockwise.
#define FILL_ENDS(X) X(Start, 0) X(End, 1)
NAMED_ENUM(FillFrom, FILL_ENDS)

class Image : public Graphic {
public:
    const PicturePtr& GetPicture() const { return picture; }
    // With null, the image draws a plain rectangle in its colour.
    void SetPicture(PicturePtr to) { picture = std::move(to); }
    void SetNativeSize();

    // A picture with borders is always sliced; filled it is a bar that grows with round ends.
    ImageMode mode = ImageMode::Simple;
    FillWay fillWay = FillWay::Horizontal;
    FillFrom fillFrom = FillFrom::Start;
    bool keepAspect = false;
    float GetFill() const { return fill; }
    void SetFill(float part);  // 0 to 1

    // Shows only what a brush has painted so far on its way along `line`. Points, radius and
    // softness are parts of the picture (0, 0 = lower left). From `blendFrom` on the rest appears
    // as well.
    struct Brush {
        std::vector<Vector2> line;
        float radius = 0.12f, softness = 0.06f, blendFrom = 0.85f;
    };
    void SetBrushReveal(float part, Brush brush);
    // Cuts a jigsaw piece from the picture. `cell` is what lies in the rectangle, in parts of the
    // picture (0, 0 = lower left); for each side there is a knob (1) that reaches beyond the
    // rectangle, a hole (-1) or a straight edge (0).
    void SetJigsaw(Rect cell, int left, int top, int right, int bottom);

    void Draw(Painter& painter, const PaintState& state) override;
    Vector2 GetPreferredSize() const override;
    void WhenCopied(const Component& sample) override;

    FIELDS(Image, mode, fillWay, fillFrom, keepAspect)

private:
    struct Jigsaw {
        Rect cell;
        std::array<int, 4> sides;
    };
    Rect GetPlace() const;
    Rect GetFilledBar(Rect place) const;
    void DrawJigsaw(Painter& painter, const PaintState& state) const;

    PicturePtr picture;
    float fill = 1;
    float reveal = 1;
    std::optional<Brush> brush;
    std::optional<Jigsaw> jigsaw;
};
