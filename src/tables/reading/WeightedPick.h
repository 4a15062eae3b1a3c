// Draws a place from a list of weights. The game's rules use three ways, which differ at the edges;
// each rule names its own.
#pragma once

#include <cstdint>
#include <span>

namespace WeightedPick {
// Exactly by weight. Places without weight are never drawn, unless all are: then the first one.
int Fair(std::span<const int> weights);
// One chance of the last place goes to the first one, which can be drawn without any weight.
int LastLendsFirst(std::span<const int> weights);
// The first place has one chance more than its weight.
int FirstHasOneMore(std::span<const int> weights);

// What all three share: the first place at which the sum of the weights so far reaches `drawn`;
// place 0 when none does.
int Reaching(std::span<const int> weights, std::int64_t drawn);
}  // namespace WeightedPick
