// Where the cat rescue meets the rest of the game: its popups, its entrance on the map, its unit in
// the order bar, and the tokens that orders and merges pay.
#pragma once

class CustomContentBehaviourCollection;

namespace CatRescueActivityBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}
