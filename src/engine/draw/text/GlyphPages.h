// Drawn glyphs, each at the very size in pixels at which it is shown, on shared pages.
#pragma once

#include <memory>

#include "engine/base/Geometry.h"

class Texture;
struct Pixels;
struct Face;

struct GlyphLook {
    const Face* face;
    std::uint32_t glyph;
    float pixels;     // font size
    float rim = 0;    // how much fatter all around, in pixels
    float blur = 0;   // how soft, in pixels
    float shift = 0;  // part of a pixel to the right
};

struct GlyphPicture {
    std::shared_ptr<Texture> page;  // none: nothing to see, such as a blank
    Rect part;                      // on the page
    Vector2 corner;                 // upper left, in pixels from the place on the baseline; y up
};

namespace GlyphPages {
// Stays valid until the next Tidy.
const GlyphPicture& Find(const GlyphLook& look);
// Draws it apart from the pages: white, as opaque as the glyph covers each pixel.
Pixels Draw(const GlyphLook& look, Vector2& corner);
// Between frames: begins anew when many glyphs have gathered that may no longer be needed.
void Tidy();
}  // namespace GlyphPages
