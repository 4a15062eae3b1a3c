// Letters as glyphs: which shapes in which order, and how wide. All measures are parts of the font
// size, so that a shaped text serves every size.
#pragma once

#include <vector>

#include "engine/draw/text/Fonts.h"
#include "engine/draw/text/Markup.h"

struct ShapedGlyph {
    const Face* face;
    std::uint32_t glyph;
    Vector2 offset;  // from where its cluster begins, on the baseline
};

// The smallest part of a text that is drawn together: mostly one letter.
struct Cluster {
    int letter = 0, letters = 1;  // which it stands for
    int glyph = 0, glyphs = 0;
    float advance = 0;
    std::uint8_t level = 0;  // odd: from right to left
    bool blank = false;
    bool breakBefore = false;  // a line may begin here
    bool newLine = false;      // a line ends here in any case
    // Where a line may begin, but had better not: 1 before a number ("level 7"), 2 before what it
    // counts ("7 coins").
    std::uint8_t tie = 0;
};

struct ShapedText {
    std::vector<Cluster> clusters;  // in reading order
    std::vector<ShapedGlyph> glyphs;
};

// `spriteWidth` gives the width of the letters that stand for pictures.
ShapedText ShapeText(const Markup& markup, int weight, int boldWeight,
                     const std::vector<float>& spriteWidths);
