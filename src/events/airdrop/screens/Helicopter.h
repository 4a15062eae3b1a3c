// The helicopter figure wears a skin for each milestone.
#pragma once

class Skeleton;

// Dresses it for the tier, and lets it hover.
void ShowHelicopter(Skeleton& helicopter, int tier);
