// Where a player's account may come from.
#pragma once

#include "engine/base/Names.h"

#define LOGIN_TYPES(X) X(None, 0) X(Facebook, 1) X(Google, 2) X(Apple, 3)
NAMED_ENUM(LoginType, LOGIN_TYPES)
