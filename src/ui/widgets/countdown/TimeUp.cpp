#include "ui/widgets/countdown/TimeUp.h"

#include "engine/draw/Text.h"
#include "services/language/LocalizationComponent.h"
#include "services/language/LocalizedText.h"
#include "ui/widgets/countdown/CountdownTimer.h"

void ShowTimeIsUp(CountdownTimer& timer) {
    timer.OnReset();
    if (!timer.timeText) return;
    // Not as a term of the text: the next countdown writes into it again.
    timer.timeText->SetText(GameManager::Localization->GetString("Story.Finished"));
}
