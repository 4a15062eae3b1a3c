// A test fails on every logged error that it has not announced (tests/main.cpp sees to that):
//
//   ExpectError("Create UI form");      an error with these words must come before the test ends
//   AllowErrors("is damaged");          such errors may come; AllowErrors("") allows any
#pragma once

#include <string>
#include <vector>

struct AnnouncedError {
    std::string words;
    bool isRequired = false;
};
inline std::vector<AnnouncedError> announcedErrors;  // of the running test

inline void ExpectError(std::string words) {
    announcedErrors.push_back({std::move(words), true});
}
inline void AllowErrors(std::string words) {
    announcedErrors.push_back({std::move(words), false});
}
