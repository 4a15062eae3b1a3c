// Finds texts and pictures of items that have too little room on the front screen, as it stands.
#pragma once

#include <string>
#include <vector>

namespace Crowding {
// A line for each text that was shrunk a lot to fit or ends with one word on a line, and for each
// text or picture that lies on another one or stands out of the picture around it.
std::vector<std::string> Find();
}  // namespace Crowding
