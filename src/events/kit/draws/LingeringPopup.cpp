/*
 * Passes the popup's countdown to ShowTimeIsUp when time is over.
 */
#include "events/kit/draws/LingeringPopup.h"

#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/countdown/TimeUp.h"

void LingeringPopup::OnTimeOver() {
    ShowTimeIsUp(*countdownTimer);
}
