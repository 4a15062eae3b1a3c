// A part of one in percent, as the player's language writes it: "28.57%" in English, "28,57 %" in
// German.
#pragma once

#include <string>

std::string PercentText(double part, int decimals = 0);
