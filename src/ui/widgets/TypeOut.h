// Shows a text letter by letter; until `delay` is over it stays empty.
#pragma once

#include "engine/motion/Tween.h"

class Text;

Tween TypeOut(Text& text, float delay = 0);
