// The calls that led to a place. An error that derives from it is logged with them in a developer
// build; a release build keeps none.
#pragma once

#include <array>
#include <string>

class CallTrace {
public:
    CallTrace();  // the calls that lead here
    // A line each, the latest first. Empty when nothing is known.
    std::string GetLines() const;

private:
    std::array<void*, 24> places;
    int count = 0;
};
