// Chooses the prop that an order brings in the soup kitchen: one that is worth about a given share
// of the order, and that the player lacks for the current orders, or else for the next wave, or
// else one of the everyday chains.
#pragma once

#include <string>
#include <vector>

struct MergeTaskData;

namespace CookingManiaRewardSelector {
struct Choice {
    int propId = 0;       // 0: none
    std::string failure;  // why not
};
Choice Select(const MergeTaskData& order, float rate);

// Only props that the player has made before, and that orders can ask for, are given.
bool IsEligible(int propId);
// The eligible props that the player is short of for these orders.
std::vector<int> Shortages(const std::vector<int>& orderIds);
// One of those whose worth is nearest to the aim; 0 without candidates.
int Nearest(const std::vector<int>& candidates, double aim);
// The recycle values of all that an order asks for.
double WorthOf(const MergeTaskData& order);
}  // namespace CookingManiaRewardSelector
