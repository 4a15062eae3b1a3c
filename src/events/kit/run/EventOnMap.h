// How the player meets an event with a board on the map: an entrance from its announcement on, and
// popups before it, at its start and at its end.
#pragma once

#include <string>

#include "framework/steps/ProcessType.h"
#include "plugins/Question.h"

class CustomContentBehaviourCollection;
class EventRun;

struct EventOnMap {
    struct Popup {
        ProcessType type{};
        int priority = 0;
    };

    std::string name;  // "FarmActivity": its panels are called "FarmActivityReadyPanel" and so on
    Popup preview, start, end;

    void AddTo(CustomContentBehaviourCollection& content, EventRun& run) const;

    // Level 7 and wave 3.
    static bool PlayerMayTakePart();
    // What is shown before a run has started wears the skin of the calendar; the rest that of the
    // run.
    static AssetNameModifier InAnnouncedSkin(const EventRun& run);
    static AssetNameModifier InRunSkin(const EventRun& run);
};
