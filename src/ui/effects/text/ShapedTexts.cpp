/*
 * Bends or slants a text by giving each character its own matrix. LetterShaper applies the result
 * of Shape late in every frame, and the derived classes compute it from the character boxes. The
 * two circular ones carry each character's foot to its place on the arc and turn the character
 * about it.
 */
#include "ui/effects/text/ShapedTexts.h"

#include <numbers>

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "framework/util/screen/Line2CirArcTransformator.h"

namespace {
// Takes a point to another one and turns what is around it, in radians.
Matrix Carry(Vector2 from, Vector2 to, float turn) {
    const float c = std::cos(turn), s = std::sin(turn);
    // The last two numbers are the shift that remains after turning about the origin, chosen so
    // that `from` lands exactly on `to`.
    return {c, s, -s, c, to.x - c * from.x + s * from.y, to.y - s * from.x - c * from.y};
}

// In the middle of the character, on its baseline.
Vector2 FootOf(const Rect& box) {
    constexpr float belowBaseline = 0.25f;
    return {box.Center().x, box.y + belowBaseline * box.height};
}
}  // namespace

void LetterShaper::LateInFrame() {
    if (auto* text = GetObject().Find<Text>()) text->SetCharacterShapes(Shape(*text));
}

// The distance along the line becomes an angle: with a radius of 200, a foot 100 right of the
// centre turns by -0.5 radians, clockwise. A negative radius puts the centre above and bends the
// text the other way. The radius must not be zero.
std::vector<Matrix> CircleTextMesh::Shape(const Text& text) const {
    std::vector<Matrix> shapes;
    const Vector2 centre = text.GetTransform().GetRect().Center() - Vector2(0, radius);
    for (const Rect& box : text.GetCharacterBoxes()) {
        const Vector2 foot = FootOf(box);
        const float turn = -(foot.x - centre.x) / radius;
        const float height = foot.y - centre.y;
        const Vector2 place = centre + Vector2(-std::sin(turn), std::cos(turn)) * height;
        shapes.push_back(Carry(foot, place, turn));
    }
    return shapes;
}

std::vector<Matrix> TextOnACircleCurve::Shape(const Text& text) const {
    const std::vector<Rect> boxes = text.GetCharacterBoxes();
    if (boxes.empty()) return {};
    float left = boxes[0].x, right = boxes[0].Right();
    for (const Rect& box : boxes)
        left = std::min(left, box.x), right = std::max(right, box.Right());
    const Vector2 centre{0, -radius};
    const Line2CirArcTransformator arc({left, 0}, {right, 0}, centre, {0, 0});
    std::vector<Matrix> shapes;
    for (const Rect& box : boxes) {
        const Vector2 foot = FootOf(box), place = arc.MapLinePoint(foot), up = place - centre;
        // The direction from the centre less a quarter turn, so a character at the top of the
        // circle stays upright.
        shapes.push_back(
            Carry(foot, place, std::atan2(up.y, up.x) - std::numbers::pi_v<float> / 2));
    }
    return shapes;
}

// Shifts each point sideways by `strength` times its height above the box's lower edge, which
// itself stays put. At a strength of 0.2 the top of a box 40 high moves by 8.
std::vector<Matrix> CustomItalicText::Shape(const Text& text) const {
    std::vector<Matrix> shapes;
    for (const Rect& box : text.GetCharacterBoxes())
        shapes.push_back({1, 0, strength, 1, -strength * box.y, 0});
    return shapes;
}
