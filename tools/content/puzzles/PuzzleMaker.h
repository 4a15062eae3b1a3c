// Invents boards of the cat puzzle. The same seed gives the same board on every machine.
#pragma once

#include <optional>

#include "minigame/banks/RazizudiBankDtos.h"

namespace content {

// A board with connected regions and exactly one solution, which the game's hints find. Its `tier`
// is the hardest reasoning that they need, from 1 to 5, and `steps` their number. None when this
// seed leads nowhere.
std::optional<RazizudiLevelEntryDto> MakePuzzle(int size, int seed);

}  // namespace content
