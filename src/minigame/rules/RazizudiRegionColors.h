// The twelve colours of regions, and how a level without colours of its own gets them.
#pragma once

#include <array>
#include <span>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"

// Region ids by row, then column.
using RazizudiRegionGrid = std::vector<std::vector<int>>;

namespace RazizudiRegionColorPalette {
inline constexpr int Count = 12;

// Folds any number into 0 to 11; the getters below do that themselves.
int NormalizeIndex(int paletteIndex);
Colour GetColor(int paletteIndex);
std::string GetPaletteName(int paletteIndex);
std::string GetPaletteHex(int paletteIndex);
}  // namespace RazizudiRegionColorPalette

namespace RazizudiColorLocalization {
std::string GetPaletteTerm(int paletteIndex);
}

// Gives each region another colour, as far as can be from those of the regions that it touches.
// Returns palette indices by region id.
namespace RazizudiColorMapGenerator {
using Rgb = std::array<int, 3>;

std::vector<int> ComputeForV3Palette(const RazizudiRegionGrid& regions);
std::vector<int> ComputeForRgb(const RazizudiRegionGrid& regions, std::span<const Rgb> rgb);
}  // namespace RazizudiColorMapGenerator
