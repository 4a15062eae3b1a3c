// Where the board pass meets the player: its entrance and its end on the map, and its panel over a
// host's board.
#pragma once

#include <string>

#include "engine/base/Action.h"

class CustomContentBehaviourCollection;

namespace SmallBoardPassBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
// False while the feature sleeps.
bool IsInGame();

// With the suffix of the running pass, or of the one that would start now.
std::string AssetNameModifier(const std::string& name);
std::string AssetNamePredictor(const std::string& name);

// For a host's board, once it has opened: shows the panel, at most once an hour, when rewards wait
// or only the paid column is left. After true, `hidden` runs when the panel has hidden or failed to
// show.
bool TryPopupOverBoard(Action<> hidden = {});
}  // namespace SmallBoardPassBehaviours
