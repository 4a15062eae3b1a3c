// Short effects on the live board, which go on when the prop that they are about is gone.
#pragma once

#include <string>

#include "engine/base/Geometry.h"

namespace BoardEffects {
// At a point of the world, for two seconds. It begins after a delay, unless its board is closed by
// then.
void Show(const std::string& asset, Vector2 place, float delay = 0);
}  // namespace BoardEffects
