// Where the cherry blossom meets the rest of the game: its popups, its entrance beside the main
// board, and its petals on the cards of orders.
#pragma once

class CustomContentBehaviourCollection;

namespace PetalActivityBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}
