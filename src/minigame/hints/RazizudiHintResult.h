// One logical step on a board, and the facts that its explanation needs.
#pragma once

#include <string>
#include <utility>
#include <vector>

// From the simplest to the hardest.
enum class RazizudiHintStrategy {
    None = 0,
    R1Mark = 1,   // mark what a placed cat rules out
    R1 = 2,       // a unit has one cell left for its cat; or a wrong mark must go
    R2 = 3,       // a region is confined to one line, or a line to one region
    R3 = 4,       // two or three regions fill as many lines
    R4 = 5,       // four to six do
    R4Chain = 6,  // a cat here leaves a unit without room, within two forced cats
    R5Chain = 7   // after three or more
};
enum class RazizudiHintR1UnitType { None = 0, Row = 1, Col = 2, Region = 3, FullLine = 4 };
enum class RazizudiHintR2Mode {
    None = 0,
    RegionAllInRow = 1,
    RegionAllInCol = 2,
    RowAllSameRegion = 3,
    ColAllSameRegion = 4
};
enum class RazizudiHintContraType { None = 0, Row = 1, Col = 2, Region = 3 };

struct RazizudiHintResult {
    RazizudiHintStrategy Strategy = RazizudiHintStrategy::None;
    int CellIndex = -1;  // the cat to place, the mark to clear, or the first cell to mark
    std::vector<int> HighlightIndices;
    std::vector<int> UnitCells;  // the unit of an R1 step; else the cells to mark

    int CatCellIndex = -1;  // R1Mark

    RazizudiHintR1UnitType R1UnitType = RazizudiHintR1UnitType::None;
    int UnitIndex = 0;
    bool WrongMark = false;

    RazizudiHintR2Mode R2Mode = RazizudiHintR2Mode::None;
    int Region = -1, Row = -1, Col = -1;

    std::vector<int> Regions, LockedRows, LockedCols;  // R3 and R4

    // Chains: how many cats are forced, and the unit that is left without room.
    int ChainDepth = 0;
    RazizudiHintContraType ContraType = RazizudiHintContraType::None;
    int ContraIndex = -1;
    std::vector<int> ContraCells;

    // Filled by RazizudiHintLocalization.
    std::string DescriptionTerm;
    std::vector<std::pair<std::string, std::string>> DescriptionParams;

    bool Found() const { return Strategy != RazizudiHintStrategy::None; }
    bool PlacesCat() const { return Strategy == RazizudiHintStrategy::R1 && !WrongMark; }
};
