/*
 * Draws the current stage in the order bar and picks the picture that flies in for a merge. Score,
 * target, rewards and red dot are read from the model at each Refresh. The base class is given no
 * status event, so the subscription made in OnSpawn is what reports a run that has stopped.
 */
#include "events/parrot/ParrotActivityMergeBarUnit.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/parrot/ParrotActivityModel.h"
#include "events/parrot/screens/StageRewardGroup.h"
#include "framework/core/Log.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "player/items/ItemIcons.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropMergeData.h"

FIELDS_OF_AFTER(ParrotActivityMergeBarUnit, ProgressBarUnit, stageRewardGroup)

namespace {
const ParrotActivityModel& Model() {
    return ParrotActivityModel::Instance();
}
}  // namespace

// The status event comes with every token; the bar waits for the token to land.
void ParrotActivityMergeBarUnit::OnSpawn(const Value& unitData) {
    ProgressBarUnit::OnSpawn(unitData);
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(Spawned(), [this](const CommonEventArgs& event) {
            if (event.Type == CommonEventType::ParrotActivityStatusChange && !IsRunning())
                OnStatusChange();
        }));
}

bool ParrotActivityMergeBarUnit::IsRunning() const {
    return Model().ParrotActivityAvailable();
}

std::optional<std::int64_t> ParrotActivityMergeBarUnit::EndTime() const {
    const ParrotActivityScheduleData* schedule = Model().GetSchedule();
    return schedule ? std::optional(schedule->EndMomentTimeStamp()) : std::nullopt;
}

void ParrotActivityMergeBarUnit::Refresh(bool skipAnim) {
    // The dot pops from 0.4 to full size only when its state changes; a refresh with the same
    // answer leaves it alone.
    if (const bool canClaim = Model().RewardAvailable(); canClaim != redPoint->IsActiveSelf()) {
        redPoint->SetActive(canClaim);
        redPoint->GetTransform().SetScale(0.4f);
        Motion::Scale(redPoint->GetTransform(), 1, 0.25f);
    }
    const LadderStage* stage = Model().GetCurrentStage();
    if (!stage) return;
    ShowProgress(Model().GetScore(), stage->target, skipAnim, "{0} / {1}");
    stageRewardGroup->SetMergeItems(stage->rewards);
}

std::string ParrotActivityMergeBarUnit::TokenIcon() const {
    return GameUtility::GetPropIcon(Model().GetMainPropID());
}

int ParrotActivityMergeBarUnit::ChainPlaceFor(int count) {
    constexpr int Highest = 4;
    // Up to 4 the place is half of count - 1, rounded down; from 5 on it is count - 2. So 1 and 2
    // give 0, 3 and 4 give 1, 5 gives 3, and 6 or more give 4.
    return std::clamp(count >= 5 ? count - 2 : (count - 1) / 2, 0, Highest);
}

std::string ParrotActivityMergeBarUnit::FlyingIcon(int count) const {
    const int place = ChainPlaceFor(count);
    if (place == 0) return TokenIcon();
    const auto* chain =
        TableOf<DTMergePropMergeData>()->GetDataRowContainingTargetPropID(Model().GetMainPropID());
    // A route too short for the place, or no chain at all, falls back to the token's own picture.
    if (chain && place < std::ssize(chain->MergeRoute()))
        return GameUtility::GetPropIcon(chain->MergeRoute()[place]);
    Log::Error("The chain of the prop {0} needs five props.", Model().GetMainPropID());
    return TokenIcon();
}
