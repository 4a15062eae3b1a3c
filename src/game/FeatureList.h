// How Features.cpp writes its lines.
#pragma once

#include <string>
#include <vector>

class Feature;

struct FeatureLine {
    std::string name;
    void (*add)(Feature&);
    bool isGround;
};
std::vector<FeatureLine> FeatureLines();

// FEATURE(Jungle) declares `void AddJungle(Feature&)` and appends it to `lines`, so that a feature
// needs neither a header nor an include.
#define FEATURE_LINE_(Name, isGround) \
    void Add##Name(Feature&);         \
    lines.push_back({#Name, Add##Name, isGround})
#define FEATURE(Name) FEATURE_LINE_(Name, false)
#define GROUND(Name) FEATURE_LINE_(Name, true)
