// What a player sees while one prop is held over another.
#pragma once

class PropLogic;

namespace PropHover {
// Whether the two would become something better. It only promises: the drop itself decides.
bool WouldMerge(const PropLogic& underneath, const PropLogic& held);
}  // namespace PropHover
