#pragma once

#include <string>
#include <vector>

struct MergeItemData;

// Credits without a panel or a flight, as for what an event still owed when it ended. The counters
// and the waiting props beside the board show it at once.
void CreditQuietly(const std::vector<MergeItemData>& rewards, const std::string& source);
