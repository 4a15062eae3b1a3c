// Puts a hint into words. Rows and columns are counted from 1, regions named by their colour.
#pragma once

#include "minigame/hints/RazizudiHintResult.h"

class LocalizedText;
struct RazizudiPuzzleLevel;

namespace RazizudiHintLocalization {
void PopulateDescription(RazizudiHintResult& hint, const RazizudiPuzzleLevel& level);
// A hint without a term leaves the text as it is.
void ApplyDescription(LocalizedText& text, const RazizudiHintResult& hint);
}  // namespace RazizudiHintLocalization
