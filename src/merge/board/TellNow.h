// Tells of a change in the middle of it. A listener that fails must not leave it half done.
#pragma once

#include "engine/base/Guard.h"
#include "framework/events/EventComponent.h"

template <class Event>
void TellNow(const Event& event) {
    if (GameManager::Event)
        Safely("a change on a board", [&] { GameManager::Event->FireNow(event); });
}
