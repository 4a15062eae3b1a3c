/*
 * Drives the map entrance and the order bar unit from the model's state. Both open the carousel
 * through LotteryWheelV2Behaviours::Open and show a red point when a spin is affordable. The unit
 * refreshes itself on every change event and when its countdown runs out, while the entrance
 * overrides the hooks of its base class.
 */
#include "events/wheelv2/LotteryWheelV2Entrances.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/wheelv2/DTLotteryWheelV2.h"
#include "events/wheelv2/LotteryWheelV2Behaviours.h"
#include "events/wheelv2/LotteryWheelV2Model.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(LotteryWheelV2MapTopEntrance, GeneralMapTopEntrance, redPoint)
FIELDS_OF_AFTER(LotteryWheelV2MergeBarUnit, MergeBarUnit, button, countdown, countText, redPoint,
                flyRewardTo)

std::int64_t LotteryWheelV2MapTopEntrance::EndTime() const {
    const auto& model = LotteryWheelV2Model::Instance();
    const LotteryWheelV2Schedule* next = model.PreviewSchedule();
    // An announced period takes precedence, so the entrance then counts to its start and not to
    // the stored period's end.
    return next ? next->StartTimestamp() : model.Data.endTimestamp;
}

void LotteryWheelV2MapTopEntrance::OnButtonClicked() {
    LotteryWheelV2Behaviours::Open();
}

void LotteryWheelV2MapTopEntrance::OnCountdownOver() {
    // The preview's countdown ends when the new period may begin, so the start is tried before
    // availability is asked. In the other order the entrance could close just as the wheel opens.
    if (previewMode) LotteryWheelV2Model::Instance().TryStartActivity();
    if (LotteryWheelV2Behaviours::MapEntranceAvailable()) return OnReopen();
    GeneralMapTopEntrance::OnCountdownOver();
}

void LotteryWheelV2MapTopEntrance::UpdateObj() {
    const auto& model = LotteryWheelV2Model::Instance();
    // Kept for OnCountdownOver, since the model may no longer report a preview at that moment.
    previewMode = model.PreviewSchedule() != nullptr;
    redPoint->SetActive(model.Active() && model.CanSpin());
}

void LotteryWheelV2MergeBarUnit::OnSpawn(const Value&) {
    button->OnInit([] { LotteryWheelV2Behaviours::Open(); });
    GameManager::Event->Subscribe<LotteryWheelV2ChangedEventArgs>(
        On(Spawned(), [this] { Refresh(); }));
    countdown->CountdownOver.Add(On(this, &LotteryWheelV2MergeBarUnit::Refresh));
    Refresh();
}

void LotteryWheelV2MergeBarUnit::Refresh() {
    const auto& model = LotteryWheelV2Model::Instance();
    // Outside a period the count is 0, which also switches the red point off.
    const int spins = model.Active() ? model.AffordableSpins() : 0;
    countText->SetText(std::to_string(spins));
    redPoint->SetActive(spins > 0);
    if (model.Active()) countdown->StartCountdown(model.Data.endTimestamp);
    if (MergeTopBar* bar = GetGameTopBar()) bar->DeferRefreshLayout();
}

void LotteryWheelV2MergeBarUnit::OnUpdate(float deltaTime, float realElapseSeconds) {
    countdown->OnUpdate(deltaTime, realElapseSeconds);
}

void LotteryWheelV2MergeBarUnit::OnUnspawn() {
    countdown->OnReset();
    button->OnReset();
}
