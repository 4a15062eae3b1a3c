/*
 * Redraws the whole bar from the model at each Refresh and keeps no state of its own.
 */
#include "events/cooking/CookingManiaProgressBar.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/cooking/CookingManiaActivityModel.h"

FIELDS_OF(CookingManiaProgressBar, progressBarMask, progressBarSizeRefs, closedBoxes, openedBoxes,
          thresholdTexts, scoreText)

float CookingManiaProgressBar::WidthAt(int stage) const {
    constexpr float StartWidth = 130;  // holds the score
    if (stage == 0) return StartWidth;
    // On the last stage Refresh asks for stage 4 and gets the width of stage 3, so the bar stays
    // full.
    return progressBarSizeRefs.at(std::min(stage, CookingManiaActivityModel::LastStage) - 1)
        ->GetWidth();
}

void CookingManiaProgressBar::Refresh() {
    const auto& model = CookingManiaActivityModel::Instance();
    const int reached = model.GetCurrentStage();
    for (int stage = 1; stage <= CookingManiaActivityModel::LastStage; ++stage) {
        thresholdTexts.at(stage - 1)->SetText(std::to_string(model.GetThreshold(stage)));
        // Only the box of the current stage is open; on stage 2 the box of stage 1 is closed
        // again.
        openedBoxes.at(stage - 1)->SetActive(stage == reached);
        closedBoxes.at(stage - 1)->SetActive(stage != reached);
    }
    scoreText->SetText(std::to_string(model.GetScore()));
    // On stage 0, halfway to a first width of 330, the mask is (130 + 330) / 2 = 230 wide.
    progressBarMask->SetWidth(
        std::lerp(WidthAt(reached), WidthAt(reached + 1), model.GetProgressToNextStage()));
}
