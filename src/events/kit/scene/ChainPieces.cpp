/*
 * Ties two pieces to the run's open days: the generator rests afterwards, and the strip
 * congratulates for a new best at the last level, which equals the series' length.
 */
#include "events/kit/scene/ChainPieces.h"

#include "framework/core/GameManager.h"
#include "ui/GameUIComponent.h"

void ChainUnlockDisplayer::OnLanded(int level, bool isNewBest) {
    const bool isLast = level == static_cast<int>(Event().MainSeries().size());
    if (isNewBest && isLast && Event().ActivityIsNowOpen())
        GameManager::UI->ShowUIFormWithGlobalMask(Event().AssetName("CongratulationPanel"));
}

bool ChainNewPropGenerator::CanGenerate() const {
    return NewPropGenerator::CanGenerate() && Event().ActivityIsNowOpen();
}
