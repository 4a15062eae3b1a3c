// Shaped text in lines: where each cluster stands.
#pragma once

#include <vector>

#include "engine/draw/text/Shaping.h"

struct Line {
    int from = 0, to = 0;  // clusters
    float width = 0;       // without blanks at its end
};

struct Lines {
    std::vector<Line> lines;
    float widest = 0;
    bool brokeWord = false;    // a word alone was too wide
    bool partsNumber = false;  // a number ends a line, and what it counts begins the next
};

// All in parts of the font size. A number stays with what it counts, unless that took another line.
Lines BreakLines(const ShapedText& text, float width);

// The order in which a line's clusters stand from left to right.
std::vector<int> OrderOfDrawing(const ShapedText& text, const Line& line);
