/*
 * Shows the current stage's progress and reward in the order bar, and redraws the reward only when
 * it changes.
 */
#include "events/kit/ladder/LadderBarUnit.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "player/items/ItemIcons.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF_AFTER(LadderBarUnit, ProgressBarUnit, stageRewardItem | MayBeMissing)

std::string LadderBarUnit::TokenIcon() const {
    return GameUtility::GetRewardIcon(Event().Tokens(1));
}

void LadderBarUnit::Refresh(bool skipAnim) {
    // CurrInfo needs a stage that the ladder has, which only a held run guarantees.
    if (!Event().IsHeld()) return;
    const LadderStage& stage = Event().CurrInfo();
    ShowProgress(Event().GetScore(), stage.target, skipAnim);
    redPoint->SetActive(Event().NewStageReached());

    const MergeItemData reward = stage.Reward();
    // Refreshes that change only the score stop here and leave the item alone.
    if (!stageRewardItem || stageRewardItem->GetItem() == reward) return;
    stageRewardItem->InitWithNoPlusNorx(reward);
    stageRewardItem->GetTransform().SetScale(reward.IsDiamond() || reward.IsEnergy() ? 1 : 0.8f);
}

void LadderBarUnit::OnUnspawn() {
    // The reward item is released before the base class takes the unit down.
    if (stageRewardItem) stageRewardItem->OnRelease();
    ProgressBarUnit::OnUnspawn();
}
