// The save in the cloud, as far as the player's records start it.
#pragma once

#include "engine/base/Action.h"
#include "framework/core/Front.h"

class CloudSaveFront : public Front<CloudSaveFront> {
public:
    virtual bool IsSignedIn() const { return false; }
    // Asks for the cloud's copy while the game starts; `answered` runs in any case.
    virtual void FetchAtStart(Action<> answered) { answered(); }
    // Uploads the save unless the cloud holds one that the player must choose about. Asks nothing.
    virtual void SyncInBackground() {}
    // The same at the player's wish, with a choice on the screen where there is one to make.
    // `answered` runs once the cloud has answered or failed to.
    virtual void SyncWithPlayer(Action<> answered) { answered(); }
    // Uploads the save as the player puts the game aside, since the next visit may be on another
    // device. Asks nothing, and nobody waits for it.
    virtual void SyncBeforeLeaving() {}
    // The player is back, and may have played on another device meanwhile: asks on the map which save
    // counts, before one grows that must go.
    virtual void SyncAfterAbsence() {}
    // Whether the cloud's copy is gone.
    virtual void DeleteCopy(Action<bool> answer) { answer(false); }
};
