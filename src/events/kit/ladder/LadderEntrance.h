// The map entrance of a LadderEvent: its time left, and a red dot while a stage waits to be paid.
#pragma once

#include "engine/scene/SceneObject.h"
#include "events/kit/ladder/LadderEvent.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"

class LadderEntrance : public GeneralMapTopEntrance {
public:
    Ref<SceneObject> redPoint;
    FIELDS_AFTER(LadderEntrance, GeneralMapTopEntrance, redPoint)

    std::int64_t EndTime() const override { return Event().GetEndTime(); }
    void UpdateObj() override { redPoint->SetActive(Event().NewStageReached()); }

protected:
    virtual const LadderEvent& Event() const = 0;
};
