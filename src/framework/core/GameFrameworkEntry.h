// The frame loop: modules do the framework's work in an order that they choose by priority.
#pragma once

#include "framework/core/GameFrameworkModule.h"

namespace GameFrameworkEntry {
// A new module goes behind all modules of equal priority.
void Add(GameFrameworkModule& module);
void Remove(GameFrameworkModule& module);
void Update(float elapseSeconds, float realElapseSeconds);
// Shuts the modules down, the last one first, and empties the reference pools.
void Shutdown();
}  // namespace GameFrameworkEntry
