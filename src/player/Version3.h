// A version of the game, "1.2.3", as a number that grows with it: 10203.
#pragma once

#include <string_view>

// Further parts are ignored. Fails with std::invalid_argument when there are fewer than three
// numbers.
int Version3(std::string_view version);
