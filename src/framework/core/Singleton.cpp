/*
 * Keeps a destroyer for each singleton made so far and runs them from the last made to the first.
 */
#include "framework/core/Singleton.h"

#include "engine/base/Guard.h"

namespace {
std::vector<void (*)()> destroyers;
}  // namespace

void Singletons::Remember(void (*destroy)()) {
    destroyers.push_back(destroy);
}

void Singletons::DestroyAll() {
    while (!destroyers.empty()) {
        auto destroy = destroyers.back();
        destroyers.pop_back();
        Safely("end of a singleton", destroy);
    }
}
