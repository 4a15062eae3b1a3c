// Where the bingo meets the rest of the game: its entrance on the map, its unit in the order bar,
// the steps that start and end a schedule, and the tokens that orders pay.
#pragma once

class CustomContentBehaviourCollection;

namespace WC26ActivityBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}
