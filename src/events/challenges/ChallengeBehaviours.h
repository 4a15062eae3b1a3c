// Where the two challenges meet the rest of the game: their entrances, their start popups, and the
// steps that settle them.
#pragma once

class CustomContentBehaviourCollection;

namespace EnergyChallengeBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}
namespace PackChallengeBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}
