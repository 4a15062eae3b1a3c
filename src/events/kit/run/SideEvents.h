// What makes an event with a board a host of the board pass and of the shared boost.
#pragma once

class BoardEventModel;
class CustomContentBehaviourCollection;

namespace SideEvents {
void Add(CustomContentBehaviourCollection& content, BoardEventModel& event);
}  // namespace SideEvents
