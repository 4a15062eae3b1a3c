// Boards of the cat puzzle, written as text: rows stand between slashes.
#pragma once

#include <fstream>
#include <sstream>
#include <string>

#include "engine/frame/Device.h"
#include "minigame/banks/RazizudiBankDtos.h"

// Regions and the cats' columns as digits: LevelOf("0021/0011/0031/0331", "2031").
inline RazizudiPuzzleLevel LevelOf(const std::string& regions, const std::string& cats) {
    RazizudiLevelEntryDto entry;
    entry.size = static_cast<int>(cats.size());
    for (const char digit : regions)
        if (digit != '/') entry.regionMap.push_back(digit - '0');
    for (const char digit : cats) entry.solution.push_back(digit - '0');
    return entry.Build("test");
}

inline RazizudiPuzzleLevel SmallLevel() {
    return LevelOf("0021/0011/0031/0331", "2031");
}

inline constexpr std::string_view CellSigns = ".xC!";  // empty, marked, cat, wrong mark

inline RazizudiCells CellsOf(const std::string& text) {
    RazizudiCells cells;
    for (const char sign : text)
        if (sign != '/') cells.push_back(static_cast<RazizudiCellState>(CellSigns.find(sign)));
    return cells;
}

inline std::string TextOf(const RazizudiCells& cells, int size = 4) {
    std::string text;
    for (int cell = 0; cell < std::ssize(cells); ++cell) {
        if (cell > 0 && cell % size == 0) text += '/';
        text += CellSigns[static_cast<int>(cells[cell])];
    }
    return text;
}

// The file of a bank as the content compiler made it.
inline std::string ShippedBank(const std::string& name) {
    std::ostringstream bytes;
    bytes << std::ifstream(Device::AssetFolder() + "/" + name + ".bytes", std::ios::binary).rdbuf();
    return bytes.str();
}
