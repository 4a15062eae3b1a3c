/*
 * Shows an event's countdown and waiting count in the order bar and opens its form on a tap. A
 * common event of the type CountEvent drives the badge: with a source transform the earned item
 * flies in first and the badge follows on landing, otherwise it changes at once. Callbacks are
 * bound to the current spawn, as the unit can leave the bar while a flight or a wait is running.
 */
#include "events/kit/board/EventBarUnit.h"

#include "engine/base/Value.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/board/CopyFlight.h"
#include "events/kit/board/EventCountdown.h"
#include "framework/core/GameManager.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/WhenAtRest.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(EventBarUnit, MergeBarUnit, countDownTimer, button, flyRewardTo, redPoint,
                redPointText)

namespace {
constexpr int OpenRetries = 5;
constexpr float SecondsBetweenFlights = 0.08f;
}  // namespace

void EventBarUnit::OnSpawn(const Value&) {
    button->OnInit(On(this, &EventBarUnit::OnButtonClick));
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(Spawned(), [this](const CommonEventArgs& event) { OnCommonEvent(event); }));
    EventCountdown::Start(*countDownTimer, EndTime());
    RefreshRedPoint();
}

void EventBarUnit::OnUnspawn() {
    button->OnReset();
    countDownTimer->OnReset();
}

void EventBarUnit::OnUpdate(float deltaTime, float realElapseSeconds) {
    countDownTimer->OnUpdate(deltaTime, realElapseSeconds);
}

void EventBarUnit::RefreshRedPoint() {
    // Kept in a field so that derived units can tell which number the badge shows.
    shownCount = WaitingCount();
    redPoint->SetActive(shownCount > 0);
    redPointText->SetText(std::to_string(shownCount));
}

void EventBarUnit::OnTopBarActivityRewardHit() {
    PlayRewardHitAnimation(RewardHitVisualTarget());
    RefreshRedPoint();
}

void EventBarUnit::OnCommonEvent(const CommonEventArgs& event) {
    if (event.Type != CountEvent()) return;
    // An event without arguments, or whose first one is not a transform reference, yields an empty
    // reference and so no flight.
    const auto source =
        event.UserDatas.empty() ? Ref<Transform>() : event.UserDatas.front().Or(Ref<Transform>());
    if (source) {
        RewardFly(EarnedItem(), source->GetPosition());
    } else {
        OnCountChange();
    }
}

// Start scale is a factor on 0.45: a value of 2 sets out at 0.9.
void EventBarUnit::RewardFly(const MergeItemData& item, Vector2 from, float startScale,
                             int delayOffset) {
    const CopyFlight flight{.startScale = 0.45f * startScale,
                            .glows = false,
                            .bursts = false,
                            .rise = 75,
                            .rest = 0.25f,
                            .seconds = 0.4f};
    // One piece flies whatever the item's count is, so a caller that wants several calls this once
    // for each.
    const MergeItemData one(item.itemType, item.itemID, 1);
    // Spaces out flights that start together: an offset of 3 waits 0.24 s.
    GameManager::Task->AddDelayTriggerTask(
        SecondsBetweenFlights * static_cast<float>(delayOffset), On(Spawned(), [=, this] {
            // The landing refreshes the badge, so the number changes when the picture arrives and
            // not when it sets out.
            flight.Start(one, from, flyRewardTo,
                         On(Spawned(), [this] { OnTopBarActivityRewardHit(); }));
        }));
}

// The event's board suspends the main board itself, so a form that fails to show harms nothing.
void EventBarUnit::OpenEvent() {
    // An empty name means that the unit has no form to show, and the tap does nothing here.
    const std::string name = PanelName();
    if (!name.empty()) GameManager::UI->ShowUIFormWithGlobalMask(name);
}

void EventBarUnit::OnButtonClick() {
    // Opening waits for the main board to come to rest, since the event's board takes over the
    // merge component from it.
    WhenAtRest(OpenRetries, On(Spawned(), [this] { OpenEvent(); }));
}
