// The hidden way into the console; it sits on the version number in the settings menu. From the
// tenth tap on, the player's name decides: the setting "console.developerName" opens the console,
// "console.preparedSaveName" loads a prepared save, any other name closes the console. A setting
// that is empty matches no name, and in a release build the taps do nothing.
#pragma once

#include "engine/scene/Pointer.h"

class DebuggerTrigger : public Component, public PointerListener {
public:
    void TriggerClick();
    void PointerClick(PointerEvent&) override { TriggerClick(); }

private:
    int debugClickTime = 0;
};
