// The units of the order bar that belong to no live event. A unit that is registered later stands
// further to the left, so they come in two parts, with those of many events between them
// (src/game/GameListsHooks.cpp).
#pragma once

class CustomContentBehaviourCollection;

namespace BasicMergeBarUnitBehaviours {
void GetFirstPartCustomContentBehaviour(CustomContentBehaviourCollection& content);
void GetSecondPartCustomContentBehaviour(CustomContentBehaviourCollection& content);
}  // namespace BasicMergeBarUnitBehaviours

// The bar and its units, as layouts may name them.
void RegisterOrderBar();
