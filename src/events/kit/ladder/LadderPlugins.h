// The plug-ins that every LadderEvent has: its entrance on the map, its unit in the order bar, the
// popups of its main menu, and the tokens that orders and merges pay.
#pragma once

#include <functional>
#include <string>

#include "framework/steps/ProcessType.h"
#include "tables/items/MergeItemData.h"

class CustomContentBehaviourCollection;
class LadderEvent;

struct LadderPluginsRow {
    std::string name;  // "JungleActivity" names "JungleActivityMainMenu" and its other assets
    ProcessType startPopup{}, afterOrderPopup{}, merge{};
    std::function<bool(const MergeItemData&)> isToken;
};

namespace LadderPlugins {
void Add(CustomContentBehaviourCollection& content, LadderEvent& event,
         const LadderPluginsRow& row);
}
