// What leads the player to an event that runs in editions. Each plug-in follows the event from one
// edition to the next.
#pragma once

#include <string>

#include "framework/steps/ProcessType.h"
#include "plugins/Question.h"

class CustomContentBehaviourCollection;
class EditionManager;

namespace EditionPlugins {
// In the left column of the map, also while the edition is only announced.
void AddMapEntrance(CustomContentBehaviourCollection& content, EditionManager& event,
                    const std::string& assetName);
// While the edition is open to the player.
void AddBarUnit(CustomContentBehaviourCollection& content, EditionManager& event,
                const std::string& assetName);
// The menus that come up by themselves when the player enters the map.
struct MapSteps {
    ProcessType openMenu, endMenu;
    int priority = 0;  // of the first; the second comes just before it
};
void AddMapSteps(CustomContentBehaviourCollection& content, EditionManager& event, MapSteps steps);
}  // namespace EditionPlugins
