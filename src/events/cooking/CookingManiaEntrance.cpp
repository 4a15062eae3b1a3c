/*
 * Puts the running shift beside the board and keeps it current from the model, which holds all the
 * numbers. A stage change swaps the icon, while the ring moves only when a score icon from
 * RewardFly lands. When the countdown runs out, the entrance hides itself and passes the end on to
 * the order cards through events.
 */
#include "events/cooking/CookingManiaEntrance.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/cooking/CookingManiaActivityModel.h"
#include "events/cooking/CookingManiaMainPanel.h"
#include "events/kit/LooseIcon.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/steps/TaskComponent.h"
#include "merge/ui/board/RightEntrances.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/flights/receivers/FlyReceiver.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/sliders/CircleProgressBar.h"

FIELDS_OF(CookingManiaEntrance, button, progressCircle, entranceIcon, countdownTimer, flyReceiver,
          breatheEffect, stageIcon)

namespace {
const CookingManiaActivityModel& Model() {
    return CookingManiaActivityModel::Instance();
}
}  // namespace

// The entrance is destroyed when it is released, and its subscription and flights end with it.
void CookingManiaEntrance::OnInit() {
    GameManager::Event->Subscribe<CookingManiaStateChangeEventArgs>(
        On(this, &CookingManiaEntrance::OnStateChange));
    button->OnInit(On(this, &CookingManiaEntrance::OnButtonClicked));
    countdownTimer->CountdownOver.Add(On(this, &CookingManiaEntrance::OnCountdownOver));
    countdownTimer->StartCountdown(Model().GetEndTime());
    RefreshIcon();
    // The ring starts at its value; only later gains are animated.
    RefreshProgress(false);
    breatheEffect->StartBreathe();
}

void CookingManiaEntrance::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    countdownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void CookingManiaEntrance::OnStateChange(const CookingManiaStateChangeEventArgs& event) {
    // BeforeStageChange and End leave the icon alone, so the new one appears with StageChange,
    // when the upgrade panel's showing ends.
    if (event.ChangeType == CookingManiaStateChangeType::StageChange) RefreshIcon();
}

void CookingManiaEntrance::OnButtonClicked() {
    if (Model().AcivityStarted())
        GameManager::UI->ShowUIFormWithGlobalMask<CookingManiaMainPanel>();
}

// End goes out before the refresh, so the cards' gift boxes have begun to leave when the cards are
// told to look at their state again.
void CookingManiaEntrance::OnCountdownOver() {
    constexpr float SecondCall = 1.5f;  // for cards that were busy at the first
    const auto refreshCards = [] {
        GameManager::Event->Fire(CommonEventType::TaskUnitExtraActivityStateChange);
    };
    GetObject().SetActive(false);
    GameManager::Event->Fire(
        CookingManiaStateChangeEventArgs{CookingManiaStateChangeType::End, {}});
    refreshCards();
    GameManager::Task->AddDelayTriggerTask(SecondCall, refreshCards);
}

void CookingManiaEntrance::RefreshIcon() {
    // With stage 2 the {0} in the address becomes 2. This is the current stage, which is one ahead
    // of the reward stage while an upgrade popup is pending.
    icon.Load(*entranceIcon, Format(stageIcon, Model().GetCurrentStage()), {}, false);
}

void CookingManiaEntrance::RefreshProgress(bool animate) {
    UIEasyAnim::SetValueForCircleProgressBar(*progressCircle, Model().GetProgressToNextStage(),
                                             !animate, 0.5f);
}

void CookingManiaEntrance::RewardFly(const MergeItemData& item, const Transform& source) {
    const float scale = 0.45f * source.GetScale().x;
    const Vector2 from = source.GetPosition(), to = flyReceiver->GetTransform().GetPosition();
    const Vector2 way = to - from;
    // The bend lies beside the midpoint, at a right angle to the way, by half the height covered.
    // From (0, 0) to (300, 400) the midpoint (150, 200) moves by (-160, 120) to (-10, 320). A
    // level flight has no bend and runs straight.
    const Vector2 bend =
        (from + to) / 2 + Vector2(-way.y, way.x).Normalized() * (std::fabs(way.y) / 2);
    const Vector2 curve[] = {to, bend, bend};

    Transform& score = LooseIcon::Create(item, GetObject(), from, scale);
    // Growing takes 0.35 s and shrinking 0.15 s, which together fill the 0.5 s of the path. From a
    // source of scale 1 the icon goes from 0.45 to 0.81 and lands at 0.279.
    LooseIcon::Flight(score)
        .Append(Motion::Path(score, curve, 0.5f).Ease(Ease::InQuad))
        .Join(Motion::Scale(score, 1.8f * scale, 0.35f).Ease(Ease::OutSine))
        .Insert(0.35f, Motion::Scale(score, 0.62f * scale, 0.15f).Ease(Ease::InSine))
        .OnComplete(On(this, [this] {
            flyReceiver->ExternalPlayPunchAnim();
            RefreshProgress(true);
        }));
}
