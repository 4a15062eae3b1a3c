// Where the soup kitchen meets the rest of the game: its start when the main board opens, its two
// popups, its entrance beside the board, and the score that orders pay. Its box on the cards of
// orders is a node of their layout (CookingManiaMergeTaskRewardRoot).
#pragma once

class CustomContentBehaviourCollection;

namespace CookingManiaActivityBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}
