// Which atlases the game has asked for, for whoever watches what a feature costs.
#pragma once

#include <set>
#include <string>

namespace Pictures {
// Those that were read since Pictures::Open. No page of another one can be in any memory.
std::set<std::string> AtlasesInUse();
}  // namespace Pictures
