/*
 * Copies the scene loader's progress to the fill and the percentage each frame, showing 0 while
 * GameManager::Scene is null.
 */
#include "ui/bars/MenuLoadingBarManager.h"

#include "framework/assets/SceneComponent.h"

FIELDS_OF(MenuLoadingBarManager, loadingFill, progressText)

void MenuLoadingBarManager::EachFrame() {
    const float progress = GameManager::Scene ? GameManager::Scene->GetPercentComplete() : 0;
    loadingFill->SetFill(progress);
    progressText->SetText(Format("Loading...{0}%", progress * 100));
}
