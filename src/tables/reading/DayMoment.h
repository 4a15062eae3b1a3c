// A day text as a moment in Unix seconds, read once and kept. A text that is no day is logged, and
// stands so far off that its row never runs.
#pragma once

#include <cstdint>
#include <string>

class DayMoment {
public:
    std::int64_t BeginOf(const std::string& day) const;  // its first second
    std::int64_t EndOf(const std::string& day) const;    // its last second

private:
    mutable std::int64_t moment = 0;  // 0: not read yet
};
