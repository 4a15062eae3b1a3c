// What every board that is played by hand asks about the finger: the merge boards and the storage.
// Points are screen pixels.
#pragma once

#include "engine/scene/SceneObject.h"
#include "ui/UIFormType.h"

namespace BoardFinger {
enum class Phase { None, Press, Hold, Release };
// What the first finger does in this frame.
Phase GetPhase();

// Of the top collider there.
SceneObject* ObjectUnder(Vector2 point);
template <class T>
T* PartOf(const SceneObject* object) {
    return object ? object->Find<T>() : nullptr;
}

// A form of that layer lies over the board.
bool HasForm(UIFormType group);
bool IsGuideRunning();
// While the tutorial runs, only what it points at can be touched or dragged to.
bool IsOutsideGuide(Vector2 point);
}  // namespace BoardFinger
