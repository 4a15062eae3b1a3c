/*
 * Resets the timer and sets its end text on CountdownOver before starting it, so the handler is in
 * place early.
 */
#include "events/kit/board/EventCountdown.h"

#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/countdown/TimeUp.h"

void EventCountdown::Start(CountdownTimer& timer, std::int64_t endTime) {
    timer.OnReset();
    timer.CountdownOver.Add([](CountdownTimer& over) { ShowTimeIsUp(over); });
    timer.StartCountdown(endTime);
}
