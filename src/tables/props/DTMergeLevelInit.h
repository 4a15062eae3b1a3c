// The first board of a new player. A cell names a prop, its box or web, and the player's level from
// which it is usable: "100103/2001/5". A 0 leaves the square empty.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"

struct MergeLevelInitData {
    int Row = 0;  // for the reader of the sheet: the rows' order counts
    std::string Column1, Column2, Column3, Column4, Column5, Column6, Column7;
    FIELDS(MergeLevelInitData, Row, Column1, Column2, Column3, Column4, Column5, Column6, Column7)

    struct Cell {
        int propID = 0;
        int attachmentID = 0;
        int levelRestrict = 0;
        bool operator==(const Cell&) const = default;
    };
    std::vector<Cell> Cells() const;
};

struct DTMergeLevelInit {
    std::vector<MergeLevelInitData> mergeLevelInitData;
    // For players of an experiment; where it is missing they get the usual board.
    std::vector<MergeLevelInitData> mergeLevelInitDataOverrider;
    FIELDS(DTMergeLevelInit, mergeLevelInitData, mergeLevelInitDataOverrider | NullWhenEmpty)

    const std::vector<MergeLevelInitData>& ActiveMergeLevelInitData() const;
    const MergeLevelInitData* GetDataRow(int row) const;
};
