// Numbers as the player's language writes them: "0.5" and "28.57%" in English, "0,5" and "28,57 %"
// in German.
#pragma once

#include <string>

std::string DecimalText(double number, int decimals);
std::string PercentText(double part, int decimals = 0);  // a part of one
// One that a table or a saved record holds as text, "80%".
std::string PercentText(const std::string& written);
