// What every board that is played by hand asks about the finger: the merge boards and the storage.
// Points are screen pixels.
#pragma once

#include "engine/frame/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/services/local/Sheet.h"

namespace BoardFinger {
// Runs the one that tells what the first finger does in this frame; none without a finger.
template <class Press, class Hold, class Release>
void Follow(Press press, Hold hold, Release release) {
    if (Input::TouchCount() == 0 || Sheet::IsAnyOpen()) return;
    switch (Input::GetTouch(0).phase) {
        case TouchPhase::Began:
            return press();
        case TouchPhase::Moved:
        case TouchPhase::Stationary:
            return hold();
        default:
            return release();
    }
}

// Of the top collider there.
SceneObject* ObjectUnder(Vector2 point);
template <class T>
T* PartOf(const SceneObject* object) {
    return object ? object->Find<T>() : nullptr;
}

bool IsGuideRunning();
// While the tutorial runs, only what it points at can be touched or dragged to.
bool IsOutsideGuide(Vector2 point);
}  // namespace BoardFinger
