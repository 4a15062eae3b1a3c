// Counts down with hundredths of a second, by itself: "01:15.45".
#pragma once

#include "ui/widgets/countdown/CountdownTimer.h"

class MilliSecondCountdownTimer : public Component {
public:
    Ref<Text> timeText;
    HAS_FIELDS

    CountdownOverEvent<MilliSecondCountdownTimer> CountdownOver;
    void StartCountdown(std::int64_t timeStamp);  // Unix seconds; shown from the next frame on
    void EachFrame() override;

private:
    std::int64_t targetTimeStamp = 0;
    bool isStart = false;
};
