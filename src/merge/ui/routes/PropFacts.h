// What the tables say about a prop, as far as the player may know it. Lists hold prop ids, and are
// empty where the question does not apply.
#pragma once

#include <vector>

struct MergePropData;

namespace PropFacts {
constexpr int Undiscovered = -1;  // in a list: something that the player has yet to find

// What it gives at a tap or by itself. Boxes and batteries do not count.
std::vector<int> Products(const MergePropData& prop);
std::vector<int> Dishes(const MergePropData& instrument);
// One of each chain that gives it: the best that the player has had, else the first.
std::vector<int> Sources(const MergePropData& prop);
std::vector<int> Contents(const MergePropData& box);

// One to five, for a generator at this place of its chain.
int Stars(int rank);
}  // namespace PropFacts
