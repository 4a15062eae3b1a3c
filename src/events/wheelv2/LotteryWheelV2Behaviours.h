// Plugs the carousel into the map, the orders and the order bar.
#pragma once

#include <string>

#include "engine/assets/AssetRequest.h"

class CustomContentBehaviourCollection;
class PromptBox;

namespace LotteryWheelV2Behaviours {

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);

// The name with the skin of the player's period.
std::string AssetNameModifier(const std::string& name);
// Outside a period: with the skin of the one that comes.
std::string AssetNamePredictor(const std::string& name);

bool MapEntranceAvailable();
// Shows the wheel, or the preview of the next period.
void Open();
// Gives another feature's prompt box the picture that explains the token. The caller releases it.
AssetRequest ApplyTokenTipsSprite(PromptBox& promptBox, Action<> loaded = {});

}  // namespace LotteryWheelV2Behaviours
