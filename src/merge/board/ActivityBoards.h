// What an event brings for its merge board. A low floor keeps the list, src/game/ActivityBoards.cpp
// fills it: an event that is not in the game has no board.
#pragma once

#include <string>
#include <vector>

#include "merge/board/MergeComponentType.h"

class SquareGrid;

struct ActivityBoardKind {
    MergeComponentType type = MergeComponentType::None;
    // The board's text in the event's model. Empty: the next time it is opened, the board is new.
    std::string (*read)() = nullptr;
    void (*write)(const std::string& saved) = nullptr;

    struct Cell {
        int row = 0, column = 0;
        int propId = 0, attachmentId = 0;
    };
    // The props of a new board, from the event's tables.
    std::vector<Cell> (*firstCells)(const SquareGrid& squares) = nullptr;
    // Reward props of a new board know at once what they hold.
    bool firstPropsHoldRewards = false;
    // A new board is saved as soon as it stands; otherwise with its first change.
    bool savesFirstBoard = true;

    // The player got this prop: for the event's collection.
    void (*propAppeared)(int propId) = nullptr;
};

const std::vector<ActivityBoardKind>& AllActivityBoards();
// None when the type is no event's board, or the event is not in the game.
const ActivityBoardKind* FindActivityBoard(MergeComponentType type);
