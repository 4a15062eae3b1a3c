// What the album plugs into the map and into the tutorial.
#pragma once

class CustomContentBehaviourCollection;

namespace CardCollectionBehaviours {
// Its entrance, the receiver of jokers, and four popups, in the order in which they come: the last
// call for jokers, the season's end, its start, and the jokers' reminder in its last hour.
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
// The steps that lead from the first pack to a set's page.
void AddLessons();
}  // namespace CardCollectionBehaviours
