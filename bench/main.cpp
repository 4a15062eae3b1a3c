// Prints one row for each figure and fails when one misses its goal or cannot be measured.
#include <cstdio>

#include "bench/Bench.h"

namespace {

bool Print(const Row& row) {
    try {
        double value = row.measure();
        bool met = row.goal.Met(value);
        std::printf("%-44s | %9.3f %-4s | %s %g %s | %s\n", row.name, value, row.goal.unit,
                    row.goal.atMost ? "<=" : ">=", row.goal.bound, row.goal.unit,
                    met ? "met" : "missed");
        return met;
    } catch (const std::exception& error) {
        std::printf("%-44s | not measured: %s\n", row.name, error.what());
        return false;
    }
}

}  // namespace

// With a word: only the rows whose names begin with it.
int main(int count, char** arguments) {
    std::printf("%-44s | %-14s | goal | met or missed\n", "name", "value");
    bool allMet = true;
    for (const Row& row : Rows()) {
        if (count > 1 && !std::string_view(row.name).starts_with(arguments[1])) continue;
        allMet &= Print(row);
        std::fflush(stdout);
    }
    return allMet ? 0 : 1;
}
