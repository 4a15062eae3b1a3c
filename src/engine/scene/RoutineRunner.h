// Keeps the running routines and resumes them when their waits are over. Only the sources of this
// folder use it.
#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace RoutineRunner {
// Runs it up to its first wait, now.
void Start(Component& host, Routine routine);
// One that is running at this moment goes on to its next wait.
void StopAllOf(const Component& host);
void Run();
void RunEndOfFrame();
// Lets go of what stopped routines held, while their hosts still stand.
void FreeStopped();
void Clear();
}  // namespace RoutineRunner
