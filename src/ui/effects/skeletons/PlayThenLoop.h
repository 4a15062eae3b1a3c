#pragma once

#include <string>

#include "engine/base/Action.h"

class Skeleton;

// Plays `clip` once and then loops `idleClip`. `played` runs between the two; not at all when
// another play replaces `clip`.
void PlayThenLoop(Skeleton& figure, const std::string& clip, const std::string& idleClip,
                  Action<> played = {});
