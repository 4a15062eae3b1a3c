// Strokes and fills that the shapes have in common.
#pragma once

#include <cairo.h>

#include <numbers>

#include "Shapes.h"

namespace content {

inline constexpr double PI = std::numbers::pi;
inline constexpr Tint WHITE{1, 1, 1, 1};

void SetColour(cairo_t* brush, const Tint& tint);
// These add to the path and fill nothing.
void RoundedBox(cairo_t* brush, double x, double y, double width, double height, double radius);
void Ellipse(cairo_t* brush, double x, double y, double width, double height);
// A number from 0 to 1 that is always the same for one place.
double Scatter(int column, int row);
// The option "radius": a number, a part of the shorter side, or "round".
double Radius(Phrase& phrase, double otherwise, double shortSide);

class Gradient {
public:
    explicit Gradient(cairo_pattern_t* pattern) : pattern(pattern) {}
    ~Gradient() { cairo_pattern_destroy(pattern); }
    Gradient& Stop(double at, const Tint& tint) {
        cairo_pattern_add_color_stop_rgba(pattern, at, tint.r, tint.g, tint.b, tint.a);
        return *this;
    }
    void Use(cairo_t* brush) { cairo_set_source(brush, pattern); }

private:
    cairo_pattern_t* pattern;
};

}  // namespace content
