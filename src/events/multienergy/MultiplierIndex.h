// Layouts list their pictures in the order of the multipliers 1, 2, 4 and 8.
#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

// Shows the object of that multiplier and hides the others. `lowest` is the first one's.
inline void ShowOnlyMultiplier(const std::vector<Ref<SceneObject>>& objects, int multiplier,
                               int lowest = 1) {
    for (const auto& object : objects) {
        object->SetActive(lowest == multiplier);
        lowest *= 2;
    }
}
