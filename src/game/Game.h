// The game itself, in an engine that runs.
#pragma once

namespace Game {
void Start();
}
