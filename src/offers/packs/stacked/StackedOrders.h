// Which orders carry the layers of the cake. An order's difficulty is the part of its value that the
// player has yet to make; those in reserve rise in steps that are as even as can be.
#pragma once

#include <map>
#include <vector>

struct StackedPackModelData;

namespace StackedOrders {
using Difficulties = std::map<int, float>;  // by order

bool IsOnBar(int taskID);
bool IsFinished(int taskID);
bool IsLastWave();
int WaveOf(int taskID);  // the present one, or else the next

// Tops the reserve up and takes the easiest order out of it, one of this wave if it can; 0 without one.
int PickTask(StackedPackModelData& run);
// So many neighbours by difficulty, the easiest first.
std::vector<int> SelectMinimumVarianceTasks(std::vector<int> pool, const Difficulties& difficulties,
                                            int count);
}  // namespace StackedOrders
