// Analytics of events with a board.
#pragma once

#include <string>
#include <vector>

namespace BoardReport {
struct Number {
    const char* name;
    int value;
};

// Sends the event with these numbers, the player's level and the order wave.
void Send(const std::string& event, const std::vector<Number>& numbers = {});
}  // namespace BoardReport
