// Breaks a text that is as wide as `width` into lines of much the same length, so that no word stands
// alone on the last one. There are no more lines than before.
#pragma once

class Text;

void FillLinesEvenly(Text& text, float width);
