// The events that give an order a time limit reckon in points: 50 for an easy order, 1,000 for one that
// takes 45 minutes. On this road an order is worth 2 to 192 (MergePropData::RecycleValue), and a player
// makes about 50 of worth in that time.
#pragma once

namespace OrderPoints {
constexpr float PerWorth = 20;
}
