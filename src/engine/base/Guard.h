// The barrier between the engine and the game: an error that leaves a callee is logged with the
// place it came from, and the next callee still runs.
#pragma once

#include <exception>
#include <string_view>

void ReportError(std::string_view where, const std::exception& error);
void ReportUnknownError(std::string_view where);

// Runs `work`; answers false when it failed.
template <class F>
bool Safely(std::string_view where, F&& work) {
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        ReportError(where, error);
    } catch (...) {
        ReportUnknownError(where);
    }
    return false;
}
