#pragma once

#include <utility>

#include "engine/base/Chance.h"

// Every place in turn changes with a drawn one. The last place is never drawn, so a list of two
// always comes back exchanged.
template <class List>
void Shuffle(List& list) {
    const int count = static_cast<int>(list.size());
    for (int i = 0; i < count; ++i) {
        std::swap(list[i], list[Chance::Range(0, count - 1)]);
    }
}
