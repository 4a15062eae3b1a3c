// What a gift box lets the player choose from: props of one level, first those that the orders need.
#pragma once

#include <set>
#include <string>
#include <vector>

namespace GiftChoice {
// Ascending. The same seed gives the same choice while the orders stay the same. It is shorter than
// the box's number of choices when there are not enough props, and empty for a prop that is no such box.
std::vector<int> GetRewardList_V2(int boxPropID, const std::string& seedText);

// The draw alone: `count` of the needed props, filled up from the fallback.
std::vector<int> Pick(std::set<int> needed, const std::set<int>& fallback, int count,
                      const std::string& seedText);
}  // namespace GiftChoice
