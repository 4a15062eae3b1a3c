// What props are made from: for the walks from an order down to what the player needs for it.
#pragma once

#include <vector>

struct DTMergeLevelGoodsCookingData;
struct MergePropData;

namespace Production {
const MergePropData* FindProp(int propID);
bool IsCooked(const MergePropData& prop);
const DTMergeLevelGoodsCookingData* RecipeOf(int propID);  // none for what is not cooked
// None, with a line in the log, for a dish that no recipe makes.
const DTMergeLevelGoodsCookingData* FindRecipe(int dishID);
// What the player must bring for a dish: its materials, and a bowl when it is mixed in one.
std::vector<int> MaterialsOf(int dishID);
// What gives the first prop of its route: a generator, or a prop that turns into it.
const MergePropData* FindFirstSource(const MergePropData& prop);
// The prop one level lower on a prop's route; 0 without one.
int LowerPropID(const MergePropData& prop);
// Its route up to the prop itself, the lowest first.
std::vector<int> RouteUpTo(const MergePropData& prop);
// What is merged to get it, the nearest first.
std::vector<int> RouteBelow(int propID);
std::vector<int> ConversionsOf(int propID);  // what it turns into
int MaxCapacity(int propID);                 // how often it does so; 0 when it does not
int OneTimeInstrumentOfSeries(int series);   // 0 without one
}  // namespace Production

// One step of such a walk. Tables that lead in a circle would make the walk endless; the step that
// closes the circle says so in the log and is false.
//
//   if (const Descent step(path, propID); !step) return;
class Descent {
public:
    Descent(std::vector<int>& path, int propID);
    ~Descent();
    Descent(const Descent&) = delete;
    explicit operator bool() const { return isNew; }

private:
    std::vector<int>& path;
    bool isNew;
};
