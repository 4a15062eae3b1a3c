// The tutorial of the crayon menu: four tips in a row. Only the last one stores them, so a player
// who leaves on the way starts again.
#pragma once

#include <span>

struct GuideStep;

std::span<const GuideStep> CrayonGuideSteps();
