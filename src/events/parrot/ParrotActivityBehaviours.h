// Where the hungry chicks meet the rest of the game: their popups and entrance on the map, their
// unit in the order bar, and the tokens that orders and merges pay.
#pragma once

class CustomContentBehaviourCollection;

namespace ParrotActivityBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}
