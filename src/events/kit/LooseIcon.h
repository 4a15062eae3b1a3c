// The picture of an item as an object of its own, for a screen that flies it along its own path.
#pragma once

#include "engine/motion/Sequence.h"

class SceneObject;
class Transform;
struct MergeItemData;

namespace LooseIcon {
// At a point of the world. With a scale of 1 it is as large as a reward in a reward panel.
Transform& Create(const MergeItemData& item, SceneObject& parent, Vector2 position, float scale);
// A sequence for the icon's way. However that ends, the icon is destroyed.
Sequence Flight(Transform& icon);
}  // namespace LooseIcon
