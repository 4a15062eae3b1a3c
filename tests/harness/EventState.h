// What the saves of the events that move props say: what they hold, owe and ask for.
#pragma once

#include <string>
#include <vector>

#include "merge/board/MergeComponentType.h"

struct BoardEventRow;

// The one that stands on BoardEventModel and runs; null when there is none.
const BoardEventRow* RunningBoardEvent();
// Such a cloud takes along what seems to lie beneath it.
bool IsNothingBeneath(int attachmentID);
// On the board of an event, as its save has it: under covers and in bubbles, too.
std::vector<int> PropsOfEventBoard(const std::string& board);

// Of the event that has a board of its own.
struct BoardEventState {
    std::string event;  // the name of its feature; empty when none runs
    MergeComponentType type = MergeComponentType::None;
    int run = 0;
    std::string board;
    std::vector<int> waiting;          // in its queue, its statue or its dog
    std::vector<std::string> carried;  // by props in the queue
    int items = 0, score = 0, stage = 0, topRow = 0, dogStage = 0;
    int step = 0;  // to be opened next
    bool isBoostPaid = false;
    std::vector<int> gifts, groups;  // of its collection, that were taken

    static BoardEventState Now();
    std::vector<int> Props() const;
    bool operator==(const BoardEventState&) const = default;
};

// Of all events that bring, take or change props of the main board.
struct EventState {
    std::vector<int> parcels;  // props that helicopters have yet to drop
    bool isDogOwing = false;
    std::vector<int> stallAsks;
    bool isStallServed = false;
    std::vector<int> cartAsks;
    int cartPays = 0, cartLoads = 0;
    int energyMultiplier = 1;
    std::vector<int> tirelessGenerators;  // in the fever
    int frozenChainPosition = -1;
    BoardEventState boardEvent;

    static EventState Now();
    bool operator==(const EventState&) const = default;
};
