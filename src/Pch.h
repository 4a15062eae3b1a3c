// The precompiled header of every source: what nearly all of them use, and what seldom changes.
// Heavy libraries stay out of it. Sources still include what they use.
#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

#include "engine/assets/Assets.h"
#include "engine/base/Action.h"
#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/data/Fields.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
