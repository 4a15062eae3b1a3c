// The rules page behind the question mark of an event's board; it tells the board when it closes.
#pragma once

#include "engine/base/Action.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class EventTutorial : public ActivityTutorialBase {
public:
    Action<> closed;

protected:
    void OnClose() override;
};
