// Draws a place from a list of weights. The game's rules use two ways, which differ at the edges;
// each rule names its own.
#pragma once

#include <span>

namespace WeightedPick {
// Exactly by weight. Places without weight are never drawn, unless all are: then the first one.
int Fair(std::span<const int> weights);
// One chance of the last place goes to the first one, which can be drawn without any weight.
int LastLendsFirst(std::span<const int> weights);
}  // namespace WeightedPick
