/*
 * Claims the rewards before anything is laid out, because the list decides the panel's size and
 * which of the two texts shows.
 */
#include "events/kit/panels/EXCVStyleEndAndUnclaimedRewardPanel.h"

#include "engine/scene/SceneObject.h"

FIELDS_OF_AFTER(EXCVStyleEndAndUnclaimedRewardPanel, EXCVStyleUnclaimedRewardPanel,
                bgTrans | MayBeMissing, noUnclaimedRewardBgRef, endText, endTextNoUnclaimedReward)

void EXCVStyleEndAndUnclaimedRewardPanel::WhenCreated() {
    EXCVStyleUnclaimedRewardPanel::WhenCreated();
    if (!bgTrans) bgTrans = cachedTransform;
    // Measured before OnOpen first resizes `bgTrans`, which would otherwise hide the layout's own
    // size.
    fullSize = bgTrans->GetSize();
}

void EXCVStyleEndAndUnclaimedRewardPanel::OnOpen(const Value&) {
    const std::vector<MergeItemData> rewards = ClaimUnclaimedRewards();
    EXCVStyleUnclaimedRewardPanel::OnOpen(rewards);

    bgTrans->SetSize(rewards.empty() ? noUnclaimedRewardBgRef->GetSize() : GetFittingSize());
    endText->SetActive(!rewards.empty());
    endTextNoUnclaimedReward->SetActive(rewards.empty());
}
