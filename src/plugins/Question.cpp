/*
 * Evaluates lists of questions in order; an empty filter list passes, and without modifiers a name
 * stays unchanged.
 */
#include "plugins/Question.h"

bool AllPass(const Filters& filters) {
    return std::ranges::all_of(filters, [](const Filter& filter) { return filter(); });
}

std::string Modified(std::string name, const AssetNameModifiers& modifiers) {
    for (auto& modifier : modifiers) name = modifier(name);
    return name;
}
