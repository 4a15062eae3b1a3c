// Where frozen props meet the board: after each merge, and after each order.
#pragma once

class CustomContentBehaviourCollection;

namespace FrozenPropBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}
