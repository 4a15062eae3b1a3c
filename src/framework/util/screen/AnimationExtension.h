// Plays of a figure that many screens need. The "active" clip is the first that is called "active"
// or "02", or else the last one.
#pragma once

#include <string>
#include <string_view>

#include "engine/motion/Skeleton.h"

namespace AnimationExtension {
// A figure without a file plays whatever it is told.
bool IsSkeletonAnimNameExist(const Skeleton& figure, std::string_view clip);
std::string GetActiveSkeletonName(const Skeleton& figure);

// The clip of its layout, from its first frame on, once.
void SetToStartOfStartingAnimation(Skeleton& figure);
// The active clip from its begin, from a time on, or on its last frame.
void SetToFirst(Skeleton& figure, Action<> completed = {});
void SetToMid(Skeleton& figure, float seconds);
void SetToEnd(Skeleton& figure, Action<> completed = {});
}  // namespace AnimationExtension
