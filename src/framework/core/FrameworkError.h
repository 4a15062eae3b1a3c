// A programming error that the framework reports to whoever called it.
#pragma once

#include <stdexcept>

class FrameworkError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};
