// A saved log of stalls and of the times when the game lost or got the focus, to be read afterwards
// in the console or in an exported save. It is off unless a save switches it on.
#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "player/saves/BaseModel.h"

struct TimerTestModelData : BaseModelData {
    bool active = false;
    std::string log;
    FIELDS(TimerTestModelData, active, log)
};

class TimerTestModel : public BaseModel<TimerTestModel, TimerTestModelData> {
public:
    static constexpr std::size_t MaxLogLength = 100'000;  // a longer log takes no more lines

    bool Active() const { return Data.active; }
    void Activate() { Change(Data.active, true); }
    void DeActivate();
    void ClearRecord() { Change(Data.log, ""); }
    void RecordOnApplicationFocusTrue() { Append("OnApplicationFocus : true"); }
    void RecordOnApplicationFocusFalse() { Append("OnApplicationFocus : false"); }
    void RecordOnBigDeltaTime();

private:
    void Append(const std::string& what);
};

// Tells the log what happens while it is active.
class TimerLogWriter : public Component {
public:
    void WhenCreated() override;
    void EachFrame() override;
};
