// Lets something appear from nothing, a little too large at first.
#pragma once

#include "engine/motion/Tween.h"

// Takes the place of whatever moved it before.
Tween PopIn(Transform& target, float growSeconds = 0.15f, float settleSeconds = 0.15f);
