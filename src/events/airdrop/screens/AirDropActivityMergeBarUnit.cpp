/*
 * Keeps the order bar's air drop entry in step with AirDropActivityModel. Air drop events come in
 * through one handler, which passes status changes on, sends spent energy flying from its source
 * and answers other events with an unanimated refresh. A refresh reads score and config row from
 * the model, has AirDropProgress cut out the current stretch, and then sets slider, text, full
 * mark, red point and helicopter. Only the tier last dressed is kept here.
 */
#include "events/airdrop/screens/AirDropActivityMergeBarUnit.h"

#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "events/airdrop/AirDropActivityBehaviours.h"
#include "events/airdrop/AirDropActivityModel.h"
#include "events/airdrop/DTAirDropActivity.h"
#include "events/airdrop/screens/AirDropProgress.h"
#include "events/airdrop/screens/Helicopter.h"
#include "framework/events/EventComponent.h"
#include "player/items/ItemIcons.h"
#include "tables/items/MergeItemData.h"
#include "tables/items/MergeItemDataType.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(AirDropActivityMergeBarUnit, ProgressBarUnit, heliSkeleton, progressMaxGO)

void AirDropActivityMergeBarUnit::OnSpawn(const Value& unitData) {
    // No tier equals -1, so the first refresh after a respawn dresses the helicopter even when the
    // tier has not changed.
    lastAppliedHeliSkinTier = -1;
    ProgressBarUnit::OnSpawn(unitData);
    GameManager::Event->Subscribe<AirDropEventArgs>(
        On(Spawned(), [this](const AirDropEventArgs& event) { OnAirDropEvent(event); }));
}

void AirDropActivityMergeBarUnit::OnAirDropEvent(const AirDropEventArgs& event) {
    // Comes before the running check because the end of the window is a status change too, and by
    // then IsRunning() may be false.
    if (event.Type == AirDropEventType::StatusChange) return OnStatusChange();
    if (!IsRunning()) return;
    if (event.Type != AirDropEventType::EnergyConsumeRewardFly) return Refresh(true);
    if (event.EnergyConsumeSource)
        RewardFly(event.EnergyConsumeSource->GetPosition(), event.EnergyConsumeAmount);
}

bool AirDropActivityMergeBarUnit::IsRunning() const {
    return AirDropActivityModel::Instance().RefreshAndIsActivityRunning();
}

std::optional<std::int64_t> AirDropActivityMergeBarUnit::EndTime() const {
    return AirDropActivityModel::Instance().Data.activityEndTimestamp;
}

std::string AirDropActivityMergeBarUnit::TokenIcon() const {
    return GameUtility::GetRewardIcon(
        {MergeItemDataType::Item, MergeItemData::AIRDROP_ACTIVITY_TOKEN_ID, 1});
}

// The menu of a window that is over would show a score of 0; what was reached is on its way instead.
void AirDropActivityMergeBarUnit::OnButtonClick() {
    if (IsRunning()) return ProgressBarUnit::OnButtonClick();
    AirDropActivityBehaviours::DeliverAndEnd({});
}

void AirDropActivityMergeBarUnit::Refresh(bool skipAnim) {
    if (!IsRunning()) return;
    auto& model = AirDropActivityModel::Instance();
    const AirDropActivityConfigRow* row = model.GetActivityConfigRowForCurrentSession();
    const int score = model.Data.activityScore;
    // Without a config row the length is 0: the text is still shown, the slider is put to 0 below,
    // and the bar never counts as full.
    const auto segment =
        row ? AirDropProgress::SegmentOf(score, *row) : AirDropProgress::Segment{score, 0};
    ShowProgress(segment.score, segment.length, skipAnim);
    if (segment.length == 0) progressSlider->SetValue(0);
    // Reaching a middle milestone starts the next stretch at 0, so with milestones 10, 30 and 60 a
    // score of 30 gives 0 of 30, while 60 or more gives 30 of 30 and is full.
    const bool isFull = segment.length > 0 && segment.score >= segment.length;
    progressMaxGO->SetActive(isFull);
    progressText->GetObject().SetActive(!isFull);
    redPoint->SetActive(model.HasClaimableMilestone());

    // The first unclaimed milestone, counted from 1. With 1 and 2 claimed it is 3, and with all
    // claimed it stays at the last.
    int tier = 1;
    while (tier < AirDropMilestone::Count && model.IsMilestoneRewardClaimed(tier)) ++tier;
    // ShowHelicopter starts the idle clip anew, so it runs only when the tier differs from the one
    // stored; otherwise each refresh would make the hover jump.
    if (std::exchange(lastAppliedHeliSkinTier, tier) != tier) ShowHelicopter(*heliSkeleton, tier);
}
