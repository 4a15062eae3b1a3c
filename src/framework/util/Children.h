// Rows and grids whose children are copies of one sample:
//
//   for (UISingleItem* slot : GameUtility::FillWithFirstChild<UISingleItem>(*grid, rewards.size()))
//       slot->Init(rewards[i++]);
//
// Children that are too many are hidden and used again later.
#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

namespace GameUtility {
// The first `count` children, shown; copies of the sample are added where there are too few.
std::vector<SceneObject*> AddChild(SceneObject& parent, const SceneObject& sample, int count);
// The sample is the first child. Fails without one.
std::vector<SceneObject*> FillWithFirstChild(SceneObject& parent, int count);
// Destroys what is shown beneath an object; hidden children, the samples, stay.
void DestroyAllChild(SceneObject& parent);

template <class T>
std::vector<T*> PartsOf(const std::vector<SceneObject*>& children) {
    std::vector<T*> parts;
    for (SceneObject* child : children) parts.push_back(child->Find<T>());
    return parts;
}
template <class T>
std::vector<T*> AddChild(SceneObject& parent, const T& sample, int count) {
    return PartsOf<T>(AddChild(parent, sample.GetObject(), count));
}
template <class T>
std::vector<T*> FillWithFirstChild(SceneObject& parent, int count) {
    return PartsOf<T>(FillWithFirstChild(parent, count));
}
}  // namespace GameUtility
