// Finds the next logical step on a board, the simplest first. It reasons from regions, cats and
// marks alone; the solution serves only to find a mark that stands where a cat belongs.
#pragma once

#include <set>

#include "minigame/hints/RazizudiHintResult.h"
#include "minigame/rules/RazizudiPuzzleLevel.h"

namespace RazizudiHintEngine {
using Level = RazizudiPuzzleLevel;

// Tries the strategies below in their order. RazizudiHintLocalization puts the step into words.
RazizudiHintResult FindBestHint(const Level& level, const RazizudiCells& cells);

RazizudiHintResult FindMarkHint(const Level& level, const RazizudiCells& cells);
RazizudiHintResult FindWrongMarkHint(const Level& level, const RazizudiCells& cells);
RazizudiHintResult FindR1Hint(const Level& level, const RazizudiCells& cells);
RazizudiHintResult FindR2Hint(const Level& level, const RazizudiCells& cells);
RazizudiHintResult FindR3R4Hint(const Level& level, const RazizudiCells& cells);
RazizudiHintResult FindChainHint(const Level& level, const RazizudiCells& cells);

// The cells that a step marks when it is applied; none for an R1 step.
std::vector<int> CollectMarkIndices(const Level& level, const RazizudiCells& cells,
                                    const RazizudiHintResult& hint);
// Carries a step out on a bare board.
void Apply(const Level& level, RazizudiCells& cells, const RazizudiHintResult& hint);
// The cats that cannot be found without R4 or a chain.
std::set<int> ComputeR4PlusCells(const Level& level, RazizudiCells cells);
}  // namespace RazizudiHintEngine
