// The entrance of an event with a board on the map. It counts down to the event's start and then to
// its end; from the start on a badge shows what waits to be played.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "framework/events/CommonEventType.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"

class SceneObject;
class Text;

class EventMapEntrance : public GeneralMapTopEntrance {
public:
    Ref<SceneObject> redPointObj;
    Ref<Text> redPointNumText;
    HAS_FIELDS

    void OnInit() override;
    std::int64_t EndTime() const final;
    void OnCountdownOver() override;
    void UpdateObj() override;

protected:
    struct Days {
        std::int64_t start = 0, end = 0;  // Unix seconds
    };
    // Of the run that is announced or played now; none when there is none.
    virtual std::optional<Days> CurrentDays() const = 0;
    virtual int WaitingCount() const = 0;  // 0 without a run
    virtual CommonEventType CountEvent() const = 0;

    bool HasStarted() const;
};
