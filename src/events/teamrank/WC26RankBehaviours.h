// Where the team rank meets the map: its entrance, its four popups, and the step that syncs it.
#pragma once

class CustomContentBehaviourCollection;

namespace WC26RankBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}
