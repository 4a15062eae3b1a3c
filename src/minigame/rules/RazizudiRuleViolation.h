// Which rule a cat would break. Of several, the one with the lowest value is named.
#pragma once

#include "minigame/rules/RazizudiPuzzleLevel.h"

enum class RazizudiRuleType { None = 0, SameColor = 1, SameLine = 2, NoTouch = 3 };

namespace RazizudiRuleViolation {
// Against all other cats among `cells`.
RazizudiRuleType Classify(const RazizudiPuzzleLevel& level, const RazizudiCells& cells,
                          int attemptIndex);
RazizudiRuleType ClassifyPair(const RazizudiPuzzleLevel& level, int attemptIndex, int catIndex);
}  // namespace RazizudiRuleViolation
