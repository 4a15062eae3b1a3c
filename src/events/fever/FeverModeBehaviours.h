// The three checks after each order, which move the fever on, and its entrance beside the board.
#pragma once

class CustomContentBehaviourCollection;

namespace FeverModeBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
// As the board opens: the game may have been closed between an order and its checks.
void QueueMissedChecks();
}  // namespace FeverModeBehaviours
