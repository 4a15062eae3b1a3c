// The features of the game (Features.cpp has one line for each), and which of them take part.
#pragma once

#include <string>
#include <vector>

struct GameLists;

namespace Features {
// Players have every feature. A test wakes only those that it is about, so that no other one comes
// up with a popup. The ground (board, map, player, services) is always awake.
struct Choice {
    bool isEverything = false;
    std::vector<std::string> names{};

    static Choice Everything() { return {true}; }
};

// Builds the lists anew; only between two runs of the game. Throws for an unknown name. Until the
// first call only the ground is awake.
void Wake(const Choice& choice);
const GameLists& Lists();
// All that are not of the ground.
std::vector<std::string> Names();
}  // namespace Features
