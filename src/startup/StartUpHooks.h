// What the game's features do on the way from the splash to the map. They hand in their entries
// through plugins/Feature.h.
#pragma once

#include <string>
#include <vector>

#include "framework/core/Hooks.h"

class PendingWorks;

// An outside service that begins behind the splash. The start waits until it is ready, but never
// for longer than `seconds`; one that nobody can ask is simply given that time.
struct StartUpService {
    std::string name;
    void (*start)();
    bool (*isReady)();
    float seconds = 0;
};
const std::vector<StartUpService>& StartUpServices();

// Tables and services are there.
const Hooks<>& PreloadedHandlers();

// Each time before the map is shown; it waits for works that are begun here.
const Hooks<PendingWorks&>& MapPreparations();
// Once a run, on the map.
const Hooks<>& MapStarts();
