#include "ui/widgets/countdown/TimeUp.h"

#include "engine/draw/Text.h"
#include "services/language/LocalizationComponent.h"
#include "services/language/LocalizedText.h"

namespace {
void Replace(CountdownTimer& timer, const char* term) {
    timer.OnReset();
    if (!timer.timeText) return;
    // Not as a term of the text: the next countdown writes into it again.
    timer.timeText->SetText(GameManager::Localization->GetString(term));
}
}  // namespace

void ShowTimeIsUp(CountdownTimer& timer) {
    Replace(timer, "Story.Finished");
}

void ShowLastChance(CountdownTimer& timer) {
    Replace(timer, "UI.RaceActivity.LastChance");
}
