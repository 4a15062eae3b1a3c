// Plugs the tombola into the map, the order bar and the counting of tasks.
#pragma once

class CustomContentBehaviourCollection;

namespace LotteryWheelBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}  // namespace LotteryWheelBehaviours
