/*
 * Holds the palette and assigns colours to regions that have none. The getters fold their index
 * through EntryOf, so any number finds an entry. ComputeForRgb first finds which regions touch,
 * then colours them one by one, those with the most neighbours first. Each choice depends on the
 * colours already given, so the order affects the result.
 */
#include "minigame/rules/RazizudiRegionColors.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <limits>
#include <numeric>
#include <set>

using RazizudiColorMapGenerator::Rgb;

namespace {
struct PaletteEntry {
    const char* name;
    std::uint32_t rgb;
};
// The position is the palette index that colour maps refer to, so reordering the entries would
// recolour levels.
constexpr PaletteEntry Palette[RazizudiRegionColorPalette::Count] = {
    {"OliveYellow", 0xC9B35B}, {"Rose", 0xD37291},      {"Purple", 0x8175BF},
    {"Magenta", 0xEFA2E0},     {"Orange", 0xF2A269},    {"Yellow", 0xF0CF7E},
    {"DarkBlue", 0x5580B4},    {"LightBlue", 0xA4C5E7}, {"SkyBlue", 0x4DB5CA},
    {"DarkGreen", 0x3FA068},   {"Green", 0xA1D388},     {"Brown", 0xB07959}};
constexpr int Uncoloured = -1;

const PaletteEntry& EntryOf(int paletteIndex) {
    return Palette[RazizudiRegionColorPalette::NormalizeIndex(paletteIndex)];
}

// Straight-line distance in RGB: differences of 3, 4 and 0 give 5.
float Distance(const Rgb& a, const Rgb& b) {
    int squares = 0;
    for (std::size_t i = 0; i < a.size(); ++i) squares += (a[i] - b[i]) * (a[i] - b[i]);
    return std::sqrt(static_cast<float>(squares));
}

// Regions are neighbours when two of their cells share an edge.
std::vector<std::set<int>> FindNeighbours(const RazizudiRegionGrid& regions) {
    // Takes a square grid with ids from 0 to size - 1; where two different regions meet, at()
    // throws on an id outside that range.
    const std::size_t size = regions.size();
    std::vector<std::set<int>> neighbours(size);
    const auto join = [&](int a, int b) {
        if (a == b) return;
        neighbours.at(a).insert(b);
        neighbours.at(b).insert(a);
    };
    for (std::size_t row = 0; row < size; ++row) {
        for (std::size_t col = 0; col < size; ++col) {
            // Looking right and down is enough to meet every shared edge once, because join
            // records both directions.
            if (col + 1 < size) join(regions[row][col], regions[row][col + 1]);
            if (row + 1 < size) join(regions[row][col], regions[row + 1][col]);
        }
    }
    return neighbours;
}

// Scores a colour by its distance to the nearest coloured neighbour and takes the highest score.
// Distances of 100 and 40 score 40, so a colour with 60 and 70 wins.
int FarthestFreeColour(const std::set<int>& neighbours, const std::vector<int>& colours,
                       std::span<const Rgb> rgb) {
    int best = 0;
    // Below any real distance, so the first free colour is always accepted. If all are taken, the
    // answer stays 0.
    float bestScore = -1;
    for (int colour = 0; colour < std::ssize(rgb); ++colour) {
        // Skips colours used anywhere on the board, not just next door, so regions differ while
        // colours last.
        if (std::count(colours.begin(), colours.end(), colour) > 0) continue;
        // Stays infinite when no neighbour has a colour yet; the first free colour then wins, as
        // later ones only tie.
        float score = std::numeric_limits<float>::infinity();
        for (const int neighbour : neighbours) {
            if (colours[neighbour] == Uncoloured) continue;
            score = std::min(score, Distance(rgb[colour], rgb[colours[neighbour]]));
        }
        if (score > bestScore) {
            best = colour;
            bestScore = score;
        }
    }
    return best;
}
}  // namespace

int RazizudiRegionColorPalette::NormalizeIndex(int paletteIndex) {
    // The remainder is taken first, which keeps abs within range even for the lowest int. -13
    // leaves -1 and so gives 1.
    return std::abs(paletteIndex % Count);
}

Colour RazizudiRegionColorPalette::GetColor(int paletteIndex) {
    return Colour::Hex(EntryOf(paletteIndex).rgb);
}

std::string RazizudiRegionColorPalette::GetPaletteName(int paletteIndex) {
    return EntryOf(paletteIndex).name;
}

std::string RazizudiRegionColorPalette::GetPaletteHex(int paletteIndex) {
    char text[16];
    std::snprintf(text, sizeof text, "#%06X", EntryOf(paletteIndex).rgb);
    return text;
}

std::string RazizudiColorLocalization::GetPaletteTerm(int paletteIndex) {
    const std::string name = EntryOf(paletteIndex).name;
    return "UI.MDK." + (name == "Yellow" ? "Yellowl" : name);  // so spelt in the language tables
}

std::vector<int> RazizudiColorMapGenerator::ComputeForV3Palette(const RazizudiRegionGrid& regions) {
    std::vector<Rgb> v3Rgb;
    for (const PaletteEntry& entry : Palette) {
        const int rgb = static_cast<int>(entry.rgb);
        // Splits the packed value into red, green and blue: 0xC9B35B becomes 201, 179, 91.
        v3Rgb.push_back({rgb >> 16, (rgb >> 8) & 255, rgb & 255});
    }
    return ComputeForRgb(regions, v3Rgb);
}

std::vector<int> RazizudiColorMapGenerator::ComputeForRgb(const RazizudiRegionGrid& regions,
                                                          std::span<const Rgb> rgb) {
    const auto neighbours = FindNeighbours(regions);
    std::vector<int> busiestFirst(regions.size());
    std::iota(busiestFirst.begin(), busiestFirst.end(), 0);
    // Crowded regions choose while many colours are free. Neighbour counts of 2, 4 and 4 give the
    // order 1, 2, 0; the stable sort keeps ties in id order, so a grid gets the same colours each
    // time.
    std::stable_sort(busiestFirst.begin(), busiestFirst.end(),
                     [&](int a, int b) { return neighbours[a].size() > neighbours[b].size(); });

    std::vector<int> colours(regions.size(), Uncoloured);
    for (const int region : busiestFirst)
        colours[region] = FarthestFreeColour(neighbours[region], colours, rgb);
    return colours;
}
