/*
 * Shows the held run's stage progress in the order bar. It names no status event for its base
 * class and listens to the crayon event itself, refreshing at once only when the run or its stage
 * changes. Every number comes from the model.
 */
#include "events/crayon/CrayonActivityMergeBarUnit.h"

#include "engine/scene/SceneObject.h"
#include "events/crayon/CrayonActivityModel.h"
#include "framework/events/EventComponent.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/items/ItemIcons.h"

namespace {
const CrayonActivityModel& Model() {
    return CrayonActivityModel::Instance();
}

std::pair<int, int> RunAndStage() {
    return {Model().Data.scheduleID, Model().GetStage()};
}
}  // namespace

void CrayonActivityMergeBarUnit::OnSpawn(const Value& unitData) {
    ProgressBarUnit::OnSpawn(unitData);
    // Set before subscribing, so that the first event is compared with the state at spawn.
    shown = RunAndStage();
    GameManager::Event->Subscribe<CrayonActivityEventArgs>(On(Spawned(), [this] {
        // Stores the new pair and compares the old one in a single step.
        const auto now = RunAndStage();
        // A higher score alone is shown when its crayon lands.
        if (std::exchange(shown, now) != now) OnStatusChange();
    }));
}

bool CrayonActivityMergeBarUnit::IsRunning() const {
    return Model().ActivityStarted();
}

std::optional<std::int64_t> CrayonActivityMergeBarUnit::EndTime() const {
    const CrayonActivitySchedule* schedule = Model().GetSchedule();
    return schedule ? std::optional(schedule->EndDayTimeStamp()) : std::nullopt;
}

std::string CrayonActivityMergeBarUnit::TokenIcon() const {
    return GameUtility::GetRewardIcon(
        {MergeItemDataType::Item, MergeItemData::CRAYON_ACTIVITY_TOKEN_ID, 1});
}

void CrayonActivityMergeBarUnit::Refresh(bool skipAnim) {
    // An ended run has stage -1 and no progress worth showing.
    if (!Model().IsHeld()) return;
    redPoint->SetActive(Model().NewStageReached());
    if (Model().IsActivityCompleted()) return ShowProgress(Model().GetScore(), 0, true, "{0}/-");
    ShowProgress(Model().GetScore(), Model().GetCurrentStageThreshold(), skipAnim);
}

// The bar then finds the event over, and hides the unit.
void CrayonActivityMergeBarUnit::OnCountdownOver() {
    GetGameTopBar()->DeferRefreshLayout();
}
