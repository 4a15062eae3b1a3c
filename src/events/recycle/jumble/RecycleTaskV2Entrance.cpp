/*
 * Turns board events and the passing of time into calls on the jumble sale's model, and shows the
 * result on a button. New props and cooking changes may score; a prop that scored waits in a list
 * until it rests, then sends a token to the button, and the progress ring is refreshed when that
 * lands. The model's own change event refreshes the order cards and the button's visibility.
 */
#include "events/recycle/jumble/RecycleTaskV2Entrance.h"

#include "engine/draw/Image.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/recycle/jumble/RecycleTaskV2Model.h"
#include "events/recycle/jumble/RecycleTaskV2Screens.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/MergeComponentType.h"
#include "merge/board/Square.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/orders/units/MergeBarUnitLogic.h"
#include "merge/props/PropMovementState.h"
#include "merge/ui/board/RightEntrances.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/UIEasyAnim.h"
#include "ui/flights/receivers/PunchGate.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/sliders/CircleProgressBar.h"

FIELDS_OF(RecycleTaskV2Entrance, button, progressCircle, stage1ActiveRoot, tokenTemplate,
          countdownTimer, breatheEffect, punchParticle)

namespace {
using enum RecycleTaskV2StateChangedEventArgs::Flag;

Ref<RecycleTaskV2Entrance> current;

RecycleTaskV2Model& Model() {
    return RecycleTaskV2Model::Instance();
}

bool IsOnMainBoard() {
    return GameManager::Merge->RecentType == MergeComponentType::MainBoard_1;
}

// Does nothing without a top bar, and the cast skips order units that are not MergeTaskUnit cards.
void RefreshTaskTargetExtras() {
    MergeTopBar* bar = MergeTopBar::Find();
    if (!bar) return;
    for (const auto& unit : bar->GetGameBarUnits(BarUnits::Order))
        if (auto* card = dynamic_cast<MergeTaskUnit*>(unit->GetInstance()))
            card->ResetTaskTargetExtra();
}
}  // namespace

// Being the current entrance is not enough: once OnModelStateChanged has hidden the button, this
// returns null.
RecycleTaskV2Entrance* RecycleTaskV2Entrance::Find() {
    return current && current->GetObject().IsActive() ? current.Get() : nullptr;
}

void RecycleTaskV2Entrance::OnInit() {
    current = this;
    button->OnInit(On(this, &RecycleTaskV2Entrance::OnButtonClick));
    auto& events = *GameManager::Event;
    events.Subscribe<PropChangeEventArgs>(
        On(listening, [this](const PropChangeEventArgs& event) { OnPropChange(event); }));
    events.Subscribe<CommonEventArgs>(
        On(listening, [this](const CommonEventArgs& event) { OnCommonEvent(event); }));
    // New or changed orders can alter what stage 1 asks for, so its targets are matched to them
    // again.
    events.Subscribe<MergeTaskChangeEventArgs>(On(listening, [] { Model().SyncStage1Targets(); }));
    events.Subscribe<RecycleTaskV2StateChangedEventArgs>(On(
        listening,
        [this](const RecycleTaskV2StateChangedEventArgs& event) { OnModelStateChanged(event); }));
    breatheEffect->StartBreathe();
    // Comes last, so that a state change caused by scoring here finds the handlers above in place.
    OnReopen();
}

void RecycleTaskV2Entrance::OnRelease() {
    // All four subscriptions hang on this one object, so retiring it stops them together.
    listening.Retire();
    breatheEffect->EndBreathe();
}

void RecycleTaskV2Entrance::OnReopen() {
    // Scores first, so that the ring then shows the new value at once, without animation.
    Model().TryScoreSatisfiedStage1Targets();
    RefreshProgress(false);
    RefreshTaskTargetExtras();
}

void RecycleTaskV2Entrance::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    countdownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
    // The countdown runs on any board, but the model is driven and waiting props are examined on
    // the main board only.
    if (!IsOnMainBoard()) return;
    // Part 1 is closed before stage 2 is looked at, so time running out is dealt with in that
    // order within one frame.
    Model().TryEndPart1IfNeeded();
    Model().TryRefreshStage2Task();
    std::erase_if(waitingForFlyPropLogicList, [this](const Ref<PropLogic>& prop) {
        // A prop that is gone or has left its square has no place to fly from, so the ring is
        // refreshed without a token. A moving prop stays in the list for the next frame; one at
        // rest flies and is dropped from the list.
        if (!prop || !prop->GetSquare()) {
            RefreshProgress(true);
            return true;
        }
        if (prop->GetMovementState() != PropMovementState::Static) return false;
        FlyItemToEntrance(*prop);
        return true;
    });
}

void RecycleTaskV2Entrance::OnButtonClick() {
    // Ends an expired part 1 first, so that a tap does not open the panel of a part that is
    // already over.
    Model().TryEndPart1IfNeeded();
    if (Model().Part1Active())
        GameManager::UI->ShowUIFormWithGlobalMask<RecycleTaskV2MainPanel>({}, {},
                                                                          /*by a tap*/ true);
    else if (Model().Stage2HasRemainingTime())
        GameManager::UI->ShowUIFormWithGlobalMask<RecycleTaskV2NotEndPanel>();
}

void RecycleTaskV2Entrance::OnPropChange(const PropChangeEventArgs& event) {
    if (!IsOnMainBoard() || event.propChangeType != PropChangeType::Generate) return;
    // Only a prop whose arrival made something score is queued, while the stage 2 task is
    // refreshed either way.
    if (Model().TryScoreSatisfiedStage1Targets()) waitingForFlyPropLogicList.push_back(event.Data);
    Model().ExternalRefreshStage2Task();
}

void RecycleTaskV2Entrance::OnCommonEvent(const CommonEventArgs& event) {
    if (event.Type != CommonEventType::CookingStateChange || !IsOnMainBoard()) return;
    // A cooking change can satisfy a target without a new prop. If the sender is no PropLogic, the
    // cast gives null, and OnUpdate then just refreshes the ring and drops the entry.
    if (Model().TryScoreSatisfiedStage1Targets())
        waitingForFlyPropLogicList.emplace_back(dynamic_cast<PropLogic*>(event.Sender.Get()));
}

void RecycleTaskV2Entrance::OnModelStateChanged(const RecycleTaskV2StateChangedEventArgs& event) {
    RefreshTaskTargetExtras();
    // This also reaches the handler from OnInit that syncs the stage 1 targets, so a sync that
    // raised a state change every time would never settle.
    GameManager::Event->Fire(MergeTaskChangeEventArgs{});
    GetObject().SetActive(Model().EntranceVisible());
    // While props wait, the refresh is left to their tokens, so the ring does not run ahead of
    // them. The end of part 1 cannot wait and is shown without animation.
    if (waitingForFlyPropLogicList.empty() || event.HasAny(Part1Ended))
        RefreshProgress(!event.HasAny(Part1Ended));
}

void RecycleTaskV2Entrance::RefreshProgress(bool animate) {
    const bool isPart1 = Model().Part1Active();
    stage1ActiveRoot->SetActive(isPart1);
    // The last argument is false only for an animated refresh during part 1; outside part 1 it is
    // true whatever the caller asked for.
    UIEasyAnim::SetValueForCircleProgressBar(*progressCircle, Model().RoundShare(),
                                             !animate || !isPart1);
    countdownTimer->StartCountdown(isPart1 ? Model().Data.part1EndTimestamp
                                           : Model().Data.stage2EndTimestamp);
}

// The prop must be on a square, which OnUpdate has checked. Each flight uses its own copy of the
// template, so several can run at once. Growing and rising start together and take 0.25 s, then
// come a pause of 0.15 s and a flight of 0.5 s, 0.9 s in all. The button's position is read when
// the sequence is built, not followed.
void RecycleTaskV2Entrance::FlyItemToEntrance(const PropLogic& from) {
    SceneObject& token = tokenTemplate->Copy(tokenTemplate->GetParent());
    Transform& place = token.GetTransform();
    token.SetActive(true);
    place.SetPosition(from.GetSquare()->GetTransform().GetPosition());
    place.SetScale(0.5f);
    Sequence(place)
        .Append(Motion::Scale(place, 1, 0.25f).Ease(Ease::OutBack))
        .Join(Motion::MoveLocalY(place, place.GetLocalPosition().y + 75, 0.2f))
        .Wait(0.15f)
        .Append(Motion::Move(place, button->GetTransform().GetPosition(), 0.5f).Ease(Ease::InQuad))
        .OnComplete(On(token, [this, &token] {
            token.Destroy();
            RefreshProgress(true);
            PlayAbsorbFeedback();
        }));
}

void RecycleTaskV2Entrance::PlayAbsorbFeedback() {
    SoundExtension::PlayAudio("SFX_itemget");
    PlayEffect(punchParticle.Get());
    // Tokens can land in quick succession, so an earlier punch is stopped before a new one begins.
    // Both scales are absolute, which brings the button back to 1 even if it was caught halfway.
    Motion::Kill(*button);
    Sequence(*button)
        .Append(Motion::Scale(*button, 1.14f, 0.2f).Ease(Ease::OutBack))
        .Append(Motion::Scale(*button, 1, 0.2333f).Ease(Ease::OutQuad));
}
