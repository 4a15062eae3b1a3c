// Where the postcard jigsaw meets the rest of the game: its popups and entrance on the map, its
// unit in the order bar, and the pieces that orders pay.
#pragma once

class CustomContentBehaviourCollection;

namespace JigsawActivityBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}
