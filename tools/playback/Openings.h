// The screens that `tools/screens` draws, also those that no feature's life meets.
#pragma once

#include <set>
#include <string>
#include <vector>

class Visitor;

namespace Openings {
// What belongs to no feature.
constexpr const char* Rewards = "Rewards";  // the panels that present rewards
constexpr const char* Rest = "Rest";

// The layouts of a feature, or of what belongs to none, that a player sees as screens of their own.
std::set<std::string> ScreensOf(const std::string& feature);
// Shows a screen with what it needs: on the board, about a prop, with items ...
void Show(Visitor& visitor, const std::string& screen);
std::vector<std::string> RewardPanels();
void ShowRewardPanel(const std::string& panel);
}  // namespace Openings
