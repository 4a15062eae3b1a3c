/*
 * Narrows a text of two or more lines by 12 at a time while its preferred height does not grow.
 */
#include "ui/widgets/EvenLines.h"

#include "engine/draw/Text.h"

void FillLinesEvenly(Text& text, float width) {
    constexpr float Step = 12;
    text.GetTransform().SetWidth(width);
    if (text.GetLineCount() < 2) return;
    const float height = text.GetPreferredHeight(width);
    while (width > 2 * Step && text.GetPreferredHeight(width - Step) <= height) width -= Step;
    text.GetTransform().SetWidth(width);
}
