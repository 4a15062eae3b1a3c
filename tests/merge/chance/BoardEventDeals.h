// What the ledger knows of the event that has a board of its own. Its props are worth the same on
// that board, under a cloud, in the drop queue and in the statue; so only what makes, takes or pays
// something is a deal.
#pragma once

#include <vector>

struct Change;
struct Deal;

// What changed of its items and its score. When a run begins or is settled, anything may change.
void CompareBoardEvents(Change& change);
void AddBoardEventDeals(const Change& change, std::vector<Deal>& deals);
