// Follows props to what they come from: the level below, their generators, their ingredients, what
// turns into them. A prop that leads back to itself can never be had, and whoever walks that way
// never arrives.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

struct DTMergeLevelGoodsCooking;
struct DTMergePropData;
struct DTMergePropGenerateData;
struct MergePropData;

class PropOrigins {
public:
    PropOrigins(const DTMergePropData& props, const DTMergeLevelGoodsCooking& recipes,
                const DTMergePropGenerateData* conversions);

    // The first circle on the way of a prop, "101 < 102 < 101"; none when all ways end.
    std::optional<std::string> FindCircle(int propID);

private:
    std::vector<int> Of(int propID) const;
    std::optional<std::string> Follow(int propID);

    std::unordered_map<int, const MergePropData*> props;
    std::map<std::pair<int, int>, int> propOfLevel;  // by series and level
    std::unordered_map<int, std::vector<int>> materials, converters;
    std::vector<int> way;
    std::unordered_set<int> finished;
};
