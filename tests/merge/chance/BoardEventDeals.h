// What the ledger knows of the event that has a board of its own. Its props are worth the same on
// that board, under a cloud, in the drop queue and in the statue; so only what makes, takes or pays
// something is a deal.
#pragma once

#include <string>
#include <vector>

#include "merge/board/MergeComponentType.h"

struct Change;
struct Deal;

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

// What changed of its items and its score. When a run begins or is settled, anything may change.
void CompareBoardEvents(Change& change);
void AddBoardEventDeals(const Change& change, std::vector<Deal>& deals);
