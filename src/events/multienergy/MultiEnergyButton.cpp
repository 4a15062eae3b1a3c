/*
 * Keeps the button in step with MultiEnergyManager. Refresh redraws the mark, the countdown and
 * the visibility from the manager's state; it runs on init, on a change of multiplier or period,
 * and when the shown level changes. A tap changes the multiplier in the manager and does not
 * redraw by itself.
 */
#include "events/multienergy/MultiEnergyButton.h"

#include "engine/scene/Transform.h"
#include "events/multienergy/MultiEnergyManager.h"
#include "events/multienergy/MultiplierIndex.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "player/fronts/TutorialFront.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF(MultiEnergyButton, marks, button, countdownTimer)

namespace {
MultiEnergyManager& Manager() {
    return MultiEnergyManager::Instance();
}
}  // namespace

void MultiEnergyButton::OnInit() {
    Manager().CheckEnergyMultiplierVaild();
    Refresh();
    button->OnInit(On(this, &MultiEnergyButton::OnButtonClicked));
    GameManager::Event->Subscribe<MultiEnergyChangeEventArgs>(On(shown, [this] { Refresh(); }));
    GameManager::Event->Subscribe<CommonEventArgs>(On(shown, [this](const CommonEventArgs& event) {
        if (event.Type == CommonEventType::PlayerAnimLevelChangeEvent) Refresh();
    }));
}

void MultiEnergyButton::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    countdownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void MultiEnergyButton::OnRelease() {
    shown.Retire();
    button->OnReset();
    countdownTimer->OnReset();
    // Forgetting the end makes the next Refresh start the countdown again, even if the period
    // still ends at the same time.
    tmpMultiEnergyEndTimeCache = 0;
}

void MultiEnergyButton::Refresh() {
    // A period may have run out unseen, while another screen covered the board.
    Manager().CheckEnergyMultiplierVaild();
    ShowOnlyMultiplier(marks, Manager().GetEnergyMultiplier());
    RefreshCountdown();
    const bool hasChoice =
        Manager().TempMultiEnergyEnabled() || Manager().GetHighestUnlockedMultiplier() > 1;
    // Scaling to 0 hides the button without deactivating its object.
    GetTransform().SetScale(hasChoice ? 1 : 0);
}

void MultiEnergyButton::RefreshCountdown() {
    const bool isLent = Manager().TempMultiEnergyEnabled();
    const std::int64_t end = isLent ? Manager().GetTempMultiEnergyEndTimestamp() : 0;
    // Stores the new end and compares the old one, so the countdown restarts when a period begins,
    // is extended or ends, but not on other refreshes.
    if (std::exchange(tmpMultiEnergyEndTimeCache, end) != end) {
        countdownTimer->OnReset();
        if (isLent) {
            countdownTimer->CountdownOver.Add([] { Manager().OnTempMultiEnergyEnd(); });
            countdownTimer->StartCountdown(end);
        }
    }
    countdownTimer->GetObject().SetActive(isLent);
    // During a period the player may step down to a lower multiplier. The timer is then scaled to
    // 0 but stays active, so it can still end the period.
    const bool isInUse = Manager().GetEnergyMultiplier() == Manager().GetLentMultiplier();
    countdownTimer->GetTransform().SetScale(isInUse ? 1 : 0);
}

void MultiEnergyButton::OnButtonClicked() {
    const bool hasChoice = Manager().ManuallyChangeMultiplier();
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_43_0);
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_42_0);
    if (hasChoice) Manager().ShowWeakHint();
}
