// Shows only what lies inside the object's rectangle; touches outside it pass too.
#pragma once

#include "engine/scene/Component.h"

class RectMask final : public Component {};
