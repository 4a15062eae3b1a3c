// What the ledger knows of the events that move props on the main board.
#pragma once

#include <vector>

#include "tests/merge/chance/BoardEventDeals.h"

struct Change;
struct Deal;

void AddEventDeals(const Change& change, std::vector<Deal>& deals);
