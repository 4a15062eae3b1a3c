// Finds texts that have too little room, in the state in which the game stands.
#pragma once

#include <string>
#include <vector>

namespace Crowding {
// A line for each text of the front screen that is set much smaller than it should be, lies on
// another one, or stands out of the display.
std::vector<std::string> Find();
}  // namespace Crowding
