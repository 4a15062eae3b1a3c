#include "events/kit/panels/OverBoard.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "merge/board/MergeComponent.h"
#include "services/language/LocalizedText.h"
#include "ui/FormShowing.h"
#include "ui/widgets/countdown/CountdownTimer.h"

void OverBoard::KeepSquaresOff(FormShowing& showing) {
    GameManager::Merge->DisableSquareColliders();
    showing.AtEnd([] {
        if (GameManager::Merge) GameManager::Merge->EnableSquareColliders();
    });
}

void OverBoard::ShowFinished(CountdownTimer& countdown, bool isFinished) {
    auto& words = countdown.timeText->GetObject().FindOrAdd<LocalizedText>();
    if (isFinished)
        words.SetTerm("Story.Finished");
    else
        words.ClearTerm();
}
