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
    bool brokeWord = false;  // a word alone was too wide
    int brokenTie = 0;       // the closest tie (see Cluster) where a line begins
};

// All in parts of the font size. Ties hold where that takes no further line.
Lines BreakLines(const ShapedText& text, float width);

// Moves the last word of the line before the last one down, where it has room and company.
void LengthenLastLine(const ShapedText& text, Lines& lines, float width);

// The order in which a line's clusters stand from left to right.
std::vector<int> OrderOfDrawing(const ShapedText& text, const Line& line);
