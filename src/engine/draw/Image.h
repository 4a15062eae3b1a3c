// A picture in a rectangle.
#pragma once

#include "engine/data/Fields.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Picture.h"

enum class ImageMode { Simple, Sliced, Tiled, Filled };
enum class FillWay { Horizontal, Vertical, Radial };
enum class FillFrom { Start, End };  // left or lower end; radial: the top, clockwise or counter-clockwise

class Image : public Graphic {
public:
    const PicturePtr& GetPicture() const { return over ? over : picture; }
    // None draws a plain rectangle in the image's colour.
    void SetPicture(PicturePtr to) { picture = std::move(to); }
    // Shown instead of the picture while it is set.
    void SetOverridePicture(PicturePtr to) { over = std::move(to); }
    void SetNativeSize();

    ImageMode mode = ImageMode::Simple;  // a picture with borders is sliced whatever this says but Filled
    FillWay fillWay = FillWay::Horizontal;
    FillFrom fillFrom = FillFrom::Start;
    bool keepAspect = false;
    float GetFill() const { return fill; }
    void SetFill(float part);  // 0 to 1

    // Shows only what lies before a line that moves over the picture at `angle` (0 = from the left),
    // with a soft edge as wide as `softness` of the way. `part` 1 shows all.
    void SetReveal(float part, float angle = 0, float softness = 0.1f);
    // Cuts the picture as a jigsaw piece: for each side (left, top, right, bottom) a knob out (1), a
    // hole (-1) or a straight edge (0).
    void SetJigsaw(int left, int top, int right, int bottom);

    void Draw(Painter& painter, const PaintState& state) override;
    Vector2 GetPreferredSize() const override;
    void WhenCopied(const Component& sample) override;

    FIELDS(Image, mode, fillWay, fillFrom, keepAspect)

private:
    void DrawOutline(Painter& painter, const PaintState& state) const;  // reveal and jigsaw

    PicturePtr picture, over;
    float fill = 1;
    float reveal = 1, revealAngle = 0, revealSoftness = 0;
    int sides[4] = {0, 0, 0, 0};
};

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
