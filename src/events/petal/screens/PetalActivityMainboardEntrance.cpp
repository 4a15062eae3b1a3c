/*
 * Shows the progress and the remaining time of a run, and links the board's events to the model. A
 * board change makes the model check its marks; a collected petal is announced by an event with
 * its mark, flies from its card to the receiver, and its arrival fills the circle. Nothing is
 * counted on arrival: the score is read from the model, and the flying icon is just a picture.
 */
#include "events/petal/screens/PetalActivityMainboardEntrance.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/LooseIcon.h"
#include "events/petal/PetalActivityModel.h"
#include "events/petal/screens/PetalOnCard.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/ui/board/RightEntrances.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/flights/IconFlight.h"
#include "ui/flights/receivers/FlyReceiver.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/sliders/CircleProgressBar.h"

FIELDS_OF(PetalActivityMainboardEntrance, button, progressCircle, progressText, countDownTimer,
          countdownRootObj, claimRootObj, breatheEffect, receiver, noticeRoot, noticeTexts)

namespace {
using Entrance = PetalActivityMainboardEntrance;

PetalActivityModel& Model() {
    return PetalActivityModel::Instance();
}

// The cast keeps the division from being done in whole numbers: 3 of 5 petals give 0.6, not 0.
float RoundProgress() {
    return static_cast<float>(Model().GetScore()) / PetalActivityModel::MaxScore;
}
}  // namespace

// The entrance is destroyed when it is released, and all that it subscribes to ends with it.
void PetalActivityMainboardEntrance::OnInit() {
    button->OnInit(On(this, &Entrance::OnClick));
    receiver->RegisterOnFlyEndCallback(On(this, &Entrance::OnPetalArrived));
    countDownTimer->CountdownOver.Add(On(this, &Entrance::OnCountdownOver));
    GameManager::Event->Subscribe<CommonEventArgs>(On(this, &Entrance::OnCommonEvent));
    GameManager::Event->Subscribe<PropChangeEventArgs>(On(this, &Entrance::OnPropChange));
    HideNotice();
    // The first showing goes through the same set-up of countdown and progress as a later one.
    OnReopen();
}

void PetalActivityMainboardEntrance::OnReopen() {
    countDownTimer->StartCountdown(Model().GetEndTime());
    RefreshProgress();
}

void PetalActivityMainboardEntrance::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    countDownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void PetalActivityMainboardEntrance::OnCommonEvent(const CommonEventArgs& event) {
    switch (event.Type) {
        case CommonEventType::CookingStateChange:
            return Model().CheckAndClaimActivityTasks();
        case CommonEventType::PetalActivityScoreGet:
            // The event carries the mark of the collected petal. One without data, or one that
            // comes when the activity is not active, starts no flight.
            if (Model().ActivityActive() && !event.UserDatas.empty())
                FlyPetalIn(event.UserDatas[0].Or(0));
            return;
        // Petals of a served order are collected in silence, so there is no flight whose arrival
        // would update the circle.
        case CommonEventType::
            StartMainBoardFinishTaskProcess:  // a served order gives up its petals
        case CommonEventType::PetalActivityRewardGet:
            return RefreshProgress();
        case CommonEventType::PetalActivityNewRoundNotice:
            return ShowNotice(NewRound);
        default:
            return;
    }
}

void PetalActivityMainboardEntrance::OnPropChange(const PropChangeEventArgs& event) {
    // Other kinds of change are passed over; the marks are checked again at the next change of
    // these two kinds or of the cooking state.
    if (event.propChangeType == PropChangeType::Generate ||
        event.propChangeType == PropChangeType::None)
        Model().CheckAndClaimActivityTasks();
}

void PetalActivityMainboardEntrance::OnClick() {
    HideNotice();
    GameManager::UI->ShowUIFormWithGlobalMask(Model().Skinned("PetalActivityMainPanel"));
}

void PetalActivityMainboardEntrance::OnCountdownOver() {
    GameManager::Event->Fire(CommonEventType::PetalActivityClose);
    PetalOnCard::RefreshAll();
    GetObject().SetActive(false);
}

void PetalActivityMainboardEntrance::RefreshProgress() {
    const bool isFull = Model().IsRoundFull();
    UIEasyAnim::SetValueForCircleProgressBar(*progressCircle, RoundProgress());
    progressText->SetText(Format("{0}/{1}", Model().GetScore(), PetalActivityModel::MaxScore));
    // A full round swaps the countdown for the claim sign, but OnUpdate still advances the timer,
    // whose end hides the entrance.
    countdownRootObj->SetActive(!isFull);
    claimRootObj->SetActive(isFull);
    if (isFull) {
        breatheEffect->StartBreathe();
    } else {
        breatheEffect->EndBreathe();
    }
}

void PetalActivityMainboardEntrance::FlyPetalIn(int mark) {
    const PetalOnCard petal = PetalOnCard::Find(mark);
    // Without a card there is nowhere to fly from, so the arrival is shown at once.
    if (!petal.card) return OnPetalArrived();
    const MergeItemData item = Model().GetPetalItem();
    Transform& icon = LooseIcon::Create(item, GetObject(), petal.place->GetPosition(), 0.4f);
    const IconFlight flight{.hop = 40, .rest = 0.1f, .seconds = 0.5f, .arc = 0.1f};
    flight.Start(icon, receiver->GetTransform().GetPosition(), On(&icon, [this, item, &icon] {
                     // The icon goes before the receiver is told, and the receiver's callback then
                     // leads to OnPetalArrived. The item is captured by value because the flight
                     // outlasts this call.
                     icon.GetObject().Destroy();
                     receiver->OnFlyEnd(item);
                 }));
    petal.card->ResetTaskTargetExtra();
}

void PetalActivityMainboardEntrance::OnPetalArrived() {
    // The circle follows the model's score, not the number of arrivals. If the score goes from 2
    // to 4 while the first petal is in the air, its arrival already fills the circle to 0.8.
    UIEasyAnim::SetValueForCircleProgressBar(
        *progressCircle, RoundProgress(), false, 0.5f, {}, On(this, [this] {
            // Text and notices wait until the circle has filled and use the score of that moment:
            // 4 gives OneLeft, 5 gives RoundFull.
            RefreshProgress();
            if (Model().GetScore() == PetalActivityModel::MaxScore - 1) ShowNotice(OneLeft);
            if (Model().IsRoundFull()) ShowNotice(RoundFull);
        }));
}

void PetalActivityMainboardEntrance::ShowNotice(Notice notice) {
    constexpr float PopSeconds = 0.35f, StaySeconds = 1.25f;
    // The position in the list picks the text: RoundFull has the value 2, so the third text is
    // shown and the others are hidden.
    for (int i = 0; const auto& text : noticeTexts) text->SetActive(i++ == notice);
    // A notice still on show is stopped first, or two sequences would scale the same root. The new
    // one grows from the scale it finds and is gone after 0.35 + 1.25 + 0.35 = 1.95 seconds.
    Motion::Kill(*noticeRoot);
    Sequence(*noticeRoot)
        .Append(Motion::Scale(*noticeRoot, 1, PopSeconds).Ease(Ease::OutBack))
        .Wait(StaySeconds)
        .Append(Motion::Scale(*noticeRoot, 0, PopSeconds).Ease(Ease::InBack));
}

void PetalActivityMainboardEntrance::HideNotice() {
    // Stopping comes first, since a running sequence would set the scale again afterwards.
    Motion::Kill(*noticeRoot);
    noticeRoot->SetScale(0);
}
