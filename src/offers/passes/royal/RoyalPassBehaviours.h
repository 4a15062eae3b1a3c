// A level that was reached is presented after the next order or on the map, whichever comes first.
#pragma once

class CustomContentBehaviourCollection;

namespace RoyalPassBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}
