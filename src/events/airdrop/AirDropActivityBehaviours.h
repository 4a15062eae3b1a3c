// Plugs the air drop into the main board: its energy, its order bar and its popups.
#pragma once

class CustomContentBehaviourCollection;

namespace AirDropActivityBehaviours {

void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
// Drops every pending batch, shows the end menu if it is due, and then runs `done`; also when a form
// fails to show.
void DeliverAndEnd(Action<> done);

}  // namespace AirDropActivityBehaviours
