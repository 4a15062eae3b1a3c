// The game itself, in an engine that runs.
#pragma once

#include "game/Features.h"

namespace Game {
enum class Begin {
    Splash,  // as players start: by way of the splash to the map
    Screens  // the services alone, and an empty scene: any screen can be opened
};
void Start(Begin at = Begin::Splash,
           const Features::Choice& features = Features::Choice::Everything());
}  // namespace Game
