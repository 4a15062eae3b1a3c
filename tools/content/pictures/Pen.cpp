/*
 * Holds the small helpers that the shapes build on: setting a colour, adding boxes and ellipses to
 * the path, and reading a radius. The path helpers open a sub-path of their own, so no line joins
 * them to what was there.
 */
#include "Pen.h"

#include <algorithm>
#include <cmath>

namespace content {

void SetColour(cairo_t* brush, const Tint& tint) {
    cairo_set_source_rgba(brush, tint.r, tint.g, tint.b, tint.a);
}

void RoundedBox(cairo_t* brush, double x, double y, double width, double height, double radius) {
    // No more than half the shorter side, or the corners would overlap: 80 in a box of 100 by 60
    // becomes 30.
    radius = std::clamp(radius, 0.0, std::min(width, height) / 2);
    cairo_new_sub_path(brush);
    cairo_arc(brush, x + width - radius, y + radius, radius, -PI / 2, 0);
    cairo_arc(brush, x + width - radius, y + height - radius, radius, 0, PI / 2);
    cairo_arc(brush, x + radius, y + height - radius, radius, PI / 2, PI);
    cairo_arc(brush, x + radius, y + radius, radius, PI, PI * 1.5);
    cairo_close_path(brush);
}

void Ellipse(cairo_t* brush, double x, double y, double width, double height) {
    cairo_save(brush);
    cairo_translate(brush, x + width / 2, y + height / 2);
    cairo_scale(brush, width / 2, height / 2);
    cairo_new_sub_path(brush);
    cairo_arc(brush, 0, 0, 1, 0, 2 * PI);
    // The path keeps its stretched form, but a later stroke has an even width because the scale is
    // gone.
    cairo_restore(brush);
}

double Scatter(int column, int row) {
    const double wave = std::sin(column * 12.9898 + row * 78.233) * 43758.5453;
    // Taking off the floor keeps negative waves in range too: -0.25 gives 0.75.
    return wave - std::floor(wave);
}

double Radius(Phrase& phrase, double otherwise, double shortSide) {
    if (phrase.Text("radius") == "round") return shortSide / 2;
    return phrase.Length("radius", otherwise, shortSide);
}

}  // namespace content
