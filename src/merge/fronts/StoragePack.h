// The offer of more slots for a storage that fills up. Without it: never offered.
#pragma once

#include <cstdint>

#include "framework/core/Front.h"

class StoragePack : public Front<StoragePack> {
public:
    virtual void TryToTriggerStoragePack() {}
    // While it is on offer, and until when, in Unix seconds.
    virtual bool ShowEntrance() const { return false; }
    virtual std::int64_t GetPackEndTimeStamp() const { return 0; }
    virtual void ShowPopUp() {}
    // The popup comes up by itself, unless it has done so for this offer.
    virtual void PopUpIfDue() {}
};
