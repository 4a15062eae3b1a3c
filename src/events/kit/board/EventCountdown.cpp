#include "events/kit/board/EventCountdown.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "services/language/LocalizedText.h"
#include "ui/widgets/countdown/CountdownTimer.h"

void EventCountdown::ShowFinished(CountdownTimer& timer) {
    timer.timeText->GetObject().FindOrAdd<LocalizedText>().SetTerm("Story.Finished");
}

void EventCountdown::Start(CountdownTimer& timer, std::int64_t endTime) {
    timer.OnReset();
    if (auto* word = timer.timeText->GetObject().Find<LocalizedText>()) word->ClearTerm();
    timer.CountdownOver.Add([](CountdownTimer& over) { ShowFinished(over); });
    timer.StartCountdown(endTime);
}
