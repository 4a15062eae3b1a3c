/*
 * Raises the number of visible letters at 0.03 seconds each, so 50 take 1.5; fractions are cut
 * off, so no letter shows early.
 */
#include "ui/widgets/TypeOut.h"

#include "engine/draw/Text.h"

Tween TypeOut(Text& text, float delay) {
    constexpr float SecondsPerLetter = 0.03f;
    const auto letters = static_cast<float>(text.GetCharacterCount());
    text.SetVisibleCharacters(0);
    return Motion::Number(
               text, 0, letters, letters * SecondsPerLetter,
               On(&text,
                  [&text](float count) { text.SetVisibleCharacters(static_cast<int>(count)); }))
        .Delay(delay)
        .Ease(Ease::Linear);
}
