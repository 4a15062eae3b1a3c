// What it costs to skip the rest of a cooking time, and which dish to suggest for an instrument.
#pragma once

#include <vector>

struct DTMergeLevelGoodsCookingData;

namespace CookingRules {
using Recipe = DTMergeLevelGoodsCookingData;

constexpr int SecondsOfACard = 5;
constexpr int SecondsOfAnAd = 600;

// As many as finish the dish, or all that the player has.
int CardsToSpend(int restSeconds, int cardsHeld);
int SkipPrice(int restSeconds, int wholeSeconds, int priceOfWhole);

// Of the recipes for this series of instruments the one that lacks least; the first among equals.
const Recipe* FindClosestRecipe(const std::vector<const Recipe*>& candidates, int instrumentSeries,
                                const std::vector<int>& availablePropIds);
// How many slots of a row are scrolled out to the left, so that the last material that the
// instrument holds is seen beside the missing ones.
int FirstSlotInView(int held, int slots, int slotsInView);
}  // namespace CookingRules
