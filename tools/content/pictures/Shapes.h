// The shapes that our own code draws: plates, buttons, ribbons, bars, signs, hills, rays. Each has
// a name in recipes and reads its own options; all are round, warm and coloured by the palette.
#pragma once

#include <cairo.h>

#include <filesystem>
#include <string>
#include <string_view>

#include "../Phrase.h"
#include "Palette.h"

namespace content {

// What a shape is drawn with: its box runs from 0,0 (upper left) to width,height.
struct ShapeSite {
    cairo_t* brush;
    double width, height;
    Phrase& phrase;
    const Palette& palette;
    const std::filesystem::path& font;  // for lettering; may be missing
    Report& report;

    Tint Colour(std::string_view option, std::string_view otherwise) const;
};

// False when there is no such shape.
bool DrawShape(std::string_view name, ShapeSite& site);

// Words centred in the box, as large as `size`; a missing font gives the system's plain one.
struct Lettering {
    std::string text;
    double size = 40;
    Tint fill{1, 1, 1, 1}, outline{}, edge{};
    double outlineWidth = 0, depth = 0;  // the edge lies this far below the letters
    double bend = 0;                     // the middle letters rise this far above the outer ones
};
void DrawLettering(cairo_t* brush, const std::filesystem::path& font, const Lettering& words,
                   double centreX, double centreY);

}  // namespace content
