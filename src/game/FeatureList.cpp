/*
 * Turns a choice of features into the one GameLists object that the game reads through
 * Features::Lists. Wake checks the names, and Gather then fills fresh lists and sorts them, which
 * takes the place of the old content. Before the first Wake, the first reader gets lists gathered
 * from an empty choice.
 */
#include "game/FeatureList.h"

#include <stdexcept>

#include "framework/core/Log.h"
#include "game/Features.h"
#include "game/GameLists.h"

namespace {
GameLists Gather(const Features::Choice& choice) {
    GameLists lists;
    lists.isWhole = choice.isEverything;
    for (const FeatureLine& line : FeatureLines()) {
        const bool isChosen = std::count(choice.names.begin(), choice.names.end(), line.name) > 0;
        // Sleeping features run their add function too; only this flag tells them apart.
        Feature feature(line.name, lists, line.isGround || choice.isEverything || isChosen);
        line.add(feature);
    }
    lists.ArrangeTables();
    lists.ArrangeModels();
    lists.ArrangeHooks();
    return lists;
}

GameLists& Current() {
    static GameLists lists = Gather({});
    return lists;
}
}  // namespace

void Features::Wake(const Choice& choice) {
    const std::vector<FeatureLine> lines = FeatureLines();
    // Names are checked before anything changes, so a throw leaves the lists as they were.
    for (const std::string& name : choice.names) {
        if (std::none_of(lines.begin(), lines.end(), [&](auto& line) { return line.name == name; }))
            throw std::invalid_argument("there is no feature " + name);
    }
    Current() = Gather(choice);
    for (const std::string& problem : Current().problems) Log::Error("Features: {0}", problem);
}

const GameLists& Features::Lists() {
    return Current();
}

std::vector<std::string> Features::Names() {
    std::vector<std::string> names;
    for (const FeatureLine& line : FeatureLines())
        if (!line.isGround) names.push_back(line.name);
    return names;
}
