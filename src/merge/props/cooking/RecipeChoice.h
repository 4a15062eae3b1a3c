// What can become of the materials in an instrument.
//
//   With recipes for A+B and A+B+C, and A and B inside: A+B can be cooked now, both are still
//   possible, and C may go in.
#pragma once

#include <vector>

struct DTMergeLevelGoodsCookingData;

struct RecipeChoice {
    using Recipe = DTMergeLevelGoodsCookingData;
    RecipeChoice(const std::vector<const Recipe*>& recipes, const std::vector<int>& inside);

    std::vector<const Recipe*> possible;  // those that take all that is inside
    std::vector<int> missingMaterials;    // of these, each once
    const Recipe* complete = nullptr;     // of several the last
};
