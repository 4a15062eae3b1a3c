// Packs of collector's cards that wait in the reward area, unopened. Without an album: none.
#pragma once

#include <vector>

#include "framework/core/Front.h"

class WaitingCardPacks : public Front<WaitingCardPacks> {
public:
    virtual int GetWaitingPackCount() const { return 0; }
    // Without those that still fly, and the one that is being opened.
    virtual int GetVisualWaitingPackCount() const { return 0; }
    virtual int GetFirstWaitingPackID() const { return 0; }
    virtual void SetPackIDWaitingToOpen(int /*packID*/) {}
    // New orders are dealt the packs that they will bring.
    virtual void OnGetTasks(const std::vector<int>& /*orderIDs*/) {}
};
