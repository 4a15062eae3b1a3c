// Where the merge masters meet the rest of the game: entrance, unit of the order bar and popups.
#pragma once

class CustomContentBehaviourCollection;

namespace MergeMastersBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
// Shows the result of a round that ended while the player was on the board.
void QueueRoundEndOnBoard();
}  // namespace MergeMastersBehaviours
