// Where the crayon picture meets the rest of the game: its popups on the main board, its unit in
// the order bar, and the tokens that orders pay. It has no entrance on the map.
#pragma once

class CustomContentBehaviourCollection;

namespace CrayonActivityBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}
