// The pack of an event that runs in editions: taking it unlocks a free second copy. No board of the
// calendar offers one at present; they have the endless treasure.
#pragma once

#include "events/kit/edition/EditionManager.h"
#include "offers/kit/OnePlusOnePackPopUp.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"

// An event says which offers it sells. Layout style: "edition-pack".
class EditionPackPopUp : public OnePlusOnePackPopUp {
protected:
    virtual EditionManager& Event() const = 0;

    bool CanOpen() override {
        return Event().ActivityIsNowOpen() && OnePlusOnePackPopUp::CanOpen();
    }
    int GetPackEverBought() override { return Event().GetPackEverBought(); }
    void SetPackEverBought(int value) override { Event().SetPackEverBought(value); }
    ProductNameType GetSalePack() override { return GetPackAccordingToID(1); }
    ProductNameType GetNormalPack() override { return GetPackAccordingToID(2); }
    std::int64_t GetPackEndTime() override { return Event().EndTime(); }
};

// Its mark shows while the free copy waits.
class EditionPackEntrance : public GeneralMapTopEntrance {
public:
    Ref<SceneObject> alertObj;
    HAS_FIELDS

    std::int64_t EndTime() const override { return Event().EndTime(); }
    void UpdateObj() override;

protected:
    virtual EditionManager& Event() const = 0;
};
