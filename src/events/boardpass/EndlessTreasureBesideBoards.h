// The endless treasure as event boards see it; that offer implements it. Without the offer a board
// shows no entrance to it.
#pragma once

#include <string>

#include "framework/core/Front.h"

class GeneralMapTopEntrance;

class EndlessTreasureBesideBoards : public Front<EndlessTreasureBesideBoards> {
public:
    // Begins its next run, and pays what the last one owes.
    virtual void TryStartInActivityBoard() {}
    // Only asks.
    virtual bool AvailableInActivityBoard() { return false; }
    // With their themes. The entrance has a GeneralMapTopEntrance on its root.
    virtual std::string EntranceName() { return {}; }
    virtual std::string MainPanelName() { return {}; }
    // Whether the entrance shows that free rewards wait.
    virtual bool IsAlerting(const GeneralMapTopEntrance&) { return false; }
};
