#pragma once

#include <vector>

#include "tables/items/MergeItemData.h"

// Equal items become one, in the order of their first appearance.
std::vector<MergeItemData> Summed(const std::vector<MergeItemData>& items);
