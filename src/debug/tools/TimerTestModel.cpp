/*
 * Writes stalls and focus changes into a saved text while the log is active. TimerLogWriter
 * watches the frames and the focus and calls the model, whose Append stamps, limits and saves each
 * line.
 */
#include "debug/tools/TimerTestModel.h"

#include "debug/watch/DateText.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"

namespace {
constexpr double StallSeconds = 1;
}

void TimerTestModel::DeActivate() {
    // Switching off also empties the log, so it has to be read before.
    Change(Data.active, false);
    ClearRecord();
}

void TimerTestModel::RecordOnBigDeltaTime() {
    Append(Format("Big Delta Time : {0}", static_cast<float>(Clock::UnscaledDelta())));
}

void TimerTestModel::Append(const std::string& what) {
    // Tested before appending, so the last line may carry the text past the limit.
    if (Data.log.size() > MaxLogLength) return;
    Data.log += Format("{0}  {1} --unscaledTime : {2}--\n", DateText(Clock::UtcNow()), what,
                       static_cast<float>(Clock::UnscaledTime()));
    SaveToLocal();
}

void TimerLogWriter::WhenCreated() {
    App::focused.Add(On(this, [](bool hasFocus) {
        TimerTestModel& log = TimerTestModel::Instance();
        if (!log.Active()) return;
        if (hasFocus) {
            log.RecordOnApplicationFocusTrue();
        } else {
            log.RecordOnApplicationFocusFalse();
        }
    }));
}

void TimerLogWriter::EachFrame() {
    // Unscaled time, so a changed game speed is not taken for a stall; 1.2 seconds are logged,
    // exactly 1 is not.
    if (Clock::UnscaledDelta() > StallSeconds && TimerTestModel::Instance().Active())
        TimerTestModel::Instance().RecordOnBigDeltaTime();
}
