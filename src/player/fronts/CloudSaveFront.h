// The save in the cloud, as far as the player's records start it.
#pragma once

#include "framework/core/Front.h"

class CloudSaveFront : public Front<CloudSaveFront> {
public:
    virtual bool IsSignedIn() const { return false; }
    // Uploads the save unless the cloud holds one that the player must choose about. Asks nothing.
    virtual void SyncInBackground() {}
};
