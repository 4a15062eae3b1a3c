#include "events/kit/draws/LingeringPopup.h"

#include "events/kit/TimeUp.h"
#include "ui/widgets/countdown/CountdownTimer.h"

void LingeringPopup::OnTimeOver() {
    ShowTimeIsUp(*countdownTimer);
}
