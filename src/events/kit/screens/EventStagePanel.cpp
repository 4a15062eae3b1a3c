/*
 * Fills the stage reward list from the event model and scrolls it to the player's stage. The base
 * panel builds the rows from TotalStage and GetStageRewards; OnOpen then hangs the question mark
 * buttons on the last stage's slots and sets the scroll position. Because a button may sit inside
 * a row, OnRelease takes it back before the base clears the rows.
 */
#include "events/kit/screens/EventStagePanel.h"

#include <algorithm>

#include "engine/base/Value.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/panels/EXCVStyleStageRewardRow.h"
#include "events/kit/run/StagedEventModel.h"
#include "events/kit/screens/SecretReward.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(EventStagePanel, EXCVStyleStageRewardPanel, converterItemInfoButton | MayBeMissing,
                converterItemInfoButton_grandPrize | MayBeMissing)

std::vector<MergeItemData> EventStagePanel::Shown(std::vector<MergeItemData> rewards) {
    std::erase_if(rewards,
                  [](const MergeItemData& reward) { return reward.IsFarmBoardMergeProp(); });
    return rewards;
}

bool EventStagePanel::CanOpen() {
    // OnOpen relies on there being at least one stage: it reads stage TotalStage() - 1 and the
    // last row.
    return !Event().Ended() && TotalStage() > 0;
}

std::int64_t EventStagePanel::EndTime() const {
    return Event().EndTime();
}

float EventStagePanel::GetStagePercentage() const {
    return Event().GetStagePercentage();
}

int EventStagePanel::TotalStage() const {
    return Event().StageCount();
}

std::vector<MergeItemData> EventStagePanel::GetStageRewards(int stage) const {
    // Stages count from 0; at() throws for a stage outside the list.
    return Shown(Event().GetCurrentRewardInfos().at(static_cast<std::size_t>(stage))->Rewards());
}

void EventStagePanel::OnOpen(const Value& userData) {
    EXCVStyleStageRewardPanel::OnOpen(userData);
    // Filtered through Shown like the rows themselves, so that an index in this list matches the
    // slot at the same index.
    const std::vector<MergeItemData> last = GetStageRewards(TotalStage() - 1);
    if (converterItemInfoButton)
        SecretReward::Mark(*converterItemInfoButton, last,
                           GetEXCVStyleStageRewardRows().back()->rewards);
    if (converterItemInfoButton_grandPrize)
        SecretReward::Mark(*converterItemInfoButton_grandPrize, last,
                           grandPrizeStageReward->rewards);

    constexpr float RowsAboveCurrent = 2.5f;
    const float window = scrollViewContentRoot->GetObject().GetParent()->GetTransform().GetHeight();
    // Zero when the content fits in the window, which keeps the clamp's range valid and the list
    // unscrolled.
    const float hidden = std::max(scrollViewContentRoot->GetHeight() - window, 0.0f);
    // With 10 stages and the player at stage 3 this is 10 - 3 - 2.5 = 4.5 rows. At stage 9 it is
    // -1.5 rows, which the clamp turns into 0.
    const float above =
        (static_cast<float>(TotalStage() - Event().GetStage()) - RowsAboveCurrent) * RewardSpace();
    scrollViewContentRoot->SetAnchoredPosition({0, std::clamp(above, 0.0f, hidden)});
}

// The rows are destroyed, and the button must not go with them.
void EventStagePanel::OnRelease() {
    if (converterItemInfoButton) converterItemInfoButton->GetObject().SetParent(&GetObject());
    EXCVStyleStageRewardPanel::OnRelease();
}
