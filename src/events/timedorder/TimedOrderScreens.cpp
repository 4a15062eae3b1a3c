/*
 * Plays the post dog's start, reward and rocket scenes as timed sequences that belong to the
 * form's current showing. The start and the rocket share one path: FocusCard asks the order bar
 * for the card, the answer stores it in `card` and calls Play, and Hide ends the scene. The reward
 * scene needs no card and runs straight from OnShowInit. The start scene shares the model's
 * waitingForStartPanel with ShowTimedOrderWithoutScene, and whichever comes first clears it and
 * refreshes the card.
 */
#include "events/timedorder/TimedOrderScreens.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ScrollView.h"
#include "events/kit/draws/PropGift.h"
#include "events/timedorder/TimeLimitedMergeTaskModel.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/Square.h"
#include "merge/orders/cards/parts/OrderCustomer.h"
#include "merge/orders/units/MergeBarUnit.h"
#include "merge/orders/units/MergeBarUnitLogic.h"
#include "merge/props/views/effects/BoardEffects.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/forms/UIGroup.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/small/HiddenInstruction.h"

FIELDS_OF_AFTER(TimedCardScene, UIForm, targetTaskUnitFocusPosXRef)
FIELDS_OF_AFTER(TimeLimitedMergeTaskStartPanel, TimedCardScene, dogStart, clock, dogSpine, particle)
FIELDS_OF_AFTER(TimeLimitedMergeTaskClaimRewardPanel, UIForm, dogSpine, rewardBornPos, parcel,
                rewardPosRefs, flyRewards, giftBoxOpenEffect)
FIELDS_OF_AFTER(TimeLimitedMergeTaskBuffPanel, TimedCardScene, flyItem)
FIELDS_OF(TimeLimitedMergeTaskSpineControl, dogSpine, dogEffect1, dogEffect2)

namespace {
TimeLimitedMergeTaskModel& Model() {
    return TimeLimitedMergeTaskModel::Instance();
}

// Both streak counters at zero count as a first meeting, so a player whose counters are both back
// at zero gets the long version again.
bool IsFirstMeeting() {
    return Model().Data.winStreakCount == 0 && Model().Data.loseStreakCount == 0;
}

// The dog sits down, the clock grows, can be read and flies to its place; then the card explains
// itself.
constexpr float DogSits = 1.6f, ClockGrows = 0.35f, ClockFlies = 0.45f, UntilExplained = 0.2f;
float ClockStands() {
    return IsFirstMeeting() ? 2 : 0.6f;
}

// Null when there is no bar, when the bar has no unit for the current order, or when the unit has
// no instance of the card's type. Callers must check.
MergeTaskUnit* FindTimedCard() {
    const MergeTopBar* bar = MergeTopBar::Find();
    const MergeBarUnitLogic* unit = bar ? bar->FindTaskUnit(Model().Data.currentTaskID) : nullptr;
    return unit ? dynamic_cast<MergeTaskUnit*>(unit->GetInstance()) : nullptr;
}

// Bound to the form's present showing, so it can be handed to a delay or to the end of a sequence.
// It keeps a reference to the form, not a copy.
Action<> Hiding(UIForm& form) {
    return On(form.Showing(), [&form] { GameManager::UI->HideUIForm(&form); });
}
}  // namespace

void ShowTimedOrderWithoutScene() {
    // Reads and clears the flag in one step, so a second call does nothing. The flag is cleared
    // even when no card is found to refresh.
    if (!std::exchange(Model().waitingForStartPanel, false)) return;
    if (MergeTaskUnit* card = FindTimedCard()) card->RefreshTimeLimitedMergeTaskState();
}

// The dust follows the name of the clip now playing, not a signal from whoever started it.
// Renaming "in" or "out" in the skeleton would turn the dust off without an error.
void TimeLimitedMergeTaskSpineControl::EachFrame() {
    const std::string clip = dogSpine->GetCurrent().GetClip();
    const bool isRunning = clip == "in" || clip == "out";
    for (const auto& effect : {dogEffect1, dogEffect2}) effect->SetActive(isRunning);
}

// ---- On the card

void TimedCardScene::FocusCard() {
    // The answer comes through `focused`, not as a return value. Without a bar there is nobody to
    // answer, so the form hides at once.
    MergeTopBar* bar = MergeTopBar::Find();
    if (!bar) return Hide();
    const auto focused = [this](MergeBarUnit* unit, bool wasInterrupted) {
        card = dynamic_cast<MergeTaskUnit*>(unit);
        // A unit of another kind casts to null, and an interrupted focus leaves the card in the
        // wrong place. Play uses `card` without checking it, so neither case may reach it.
        if (!card || wasInterrupted) return Hide();
        Play();
    };
    // Set before the bar is asked, so that a Hide from inside that call has the last word and is
    // not overwritten afterwards.
    isFocusing = true;
    focusOperation = bar->FocusTaskAfterOrderLayoutSettles(
        Model().Data.currentTaskID, *targetTaskUnitFocusPosXRef, On(Showing(), focused));
}

// Covers the case where `focused` brings no answer: an empty focusOperation while isFocusing is
// true means that nothing holds the card. The flag stays true during Play, so a focus lost in
// mid-scene ends the scene too.
void TimedCardScene::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    UIForm::OnUpdate(elapseSeconds, realElapseSeconds);
    if (isFocusing && !focusOperation) Hide();
}

// Clearing the flag first keeps OnUpdate from asking for the same hide again on a later frame.
void TimedCardScene::Hide() {
    isFocusing = false;
    GameManager::UI->HideUIForm(this);
}

// Disposing of the operation gives up the hold on the card, however the form came to its end. The
// flag goes first, so an operation that is gone is not taken for a lost focus.
void TimedCardScene::OnRelease() {
    isFocusing = false;
    if (focusOperation) focusOperation->Dispose();
    UIForm::OnRelease();
}

// ---- The start

void TimeLimitedMergeTaskStartPanel::OnShowInit() {
    UIForm::OnShowInit();
    Showing().Mask(GlobalMaskReason::TimeLimitedMergeTaskStartAnim);
    // Hidden until Play and SeatTheDog have put them in position; otherwise they would show at
    // their resting places while the row still scrolls.
    for (SceneObject* part : {&dogSpine->GetObject(), &clock->GetObject(), particle.Get()})
        part->SetActive(false);
    // During this tenth of a second isFocusing is still false, so OnUpdate does not mistake the
    // missing operation for a lost one.
    GameManager::Task->AddDelayTriggerTask(0.1f, On(Showing(), [this] { FocusCard(); }));
}

void TimeLimitedMergeTaskStartPanel::Play() {
    const Vector2 seat = card->customer->GetTransform().GetPosition();
    // The start takes its x from dogStart but its y from the seat, so the dog runs level with the
    // card wherever the row stands.
    dogSpine->GetTransform().SetPosition({dogStart->GetPosition().x, seat.y});
    dogSpine->GetObject().SetActive(true);
    dogSpine->PlayClip("happy", true);
    SoundExtension::PlayAudio("SFX_BackpackDog");
    // Bound to the card's spawn rather than to this panel, because the callback touches a part of
    // the card.
    const auto explain =
        On(card->Spawned(), [this] { card->timeLimitedMergeTaskInstruction->Show(); });
    // The jump runs from 0.1 s for 1.5 s and so ends at DogSits, 1.6 s; change one and the other
    // must follow. The words come at 1.6 + 0.35 + 2 + 0.45 + 0.2 = 4.6 s at a first meeting, and
    // at 3.2 s later on, when the clock stands for 0.6 s.
    Sequence scene(*this);
    scene.Insert(0.1f, Motion::Jump(*dogSpine, seat, 0.04f, 4, 1.5f).Ease(Ease::Linear))
        .InsertCall(1.1f, On(card->Spawned(), [this] { card->TryPlayOutAnimation({}); }))
        .InsertCall(DogSits, On(card->Spawned(), [this] { SeatTheDog(); }))
        .InsertCall(DogSits + ClockGrows + ClockStands() + ClockFlies + UntilExplained, explain);
    // Who has met the dog before does not wait for the words, and may read until the next touch.
    if (IsFirstMeeting()) {
        // Counted from the words: a first meeting closes at 4.6 + 1.5 + 0.1 = 6.2 s, a later one
        // at 3.2 + 0.3 + 0.1 = 3.6 s.
        scene.Wait(1.5f).Call(
            On(card->Spawned(), [this] { card->timeLimitedMergeTaskInstruction->Hide(); }));
    } else {
        scene.Wait(0.3f);
    }
    Showing().Own(scene.Wait(0.1f).OnComplete(On(this, [this] { Hide(); })));
}

void TimeLimitedMergeTaskStartPanel::SeatTheDog() {
    // Cleared before the refresh, in the same order as in ShowTimedOrderWithoutScene, which finds
    // nothing left to do after this.
    Model().waitingForStartPanel = false;
    // The card's own dog is drawn from the next frame on.
    const auto leave = On(Showing(), [this] { dogSpine->GetObject().SetActive(false); });
    // The panel's dog goes 0.02 s after the card reports back, so the two overlap for a moment and
    // the seat does not blink empty.
    card->RefreshTimeLimitedMergeTaskState(
        Always([leave] { GameManager::Task->AddDelayTriggerTask(0.02f, leave); }));
    const Vector2 place = card->timeLimitedMergeTaskCountdownRoot->GetTransform().GetPosition();
    clock->GetObject().SetActive(true);
    clock->SetPosition(targetTaskUnitFocusPosXRef->GetPosition());
    clock->SetScale(0.2f);
    particle->GetTransform().SetPosition(place);
    // Runs beside the sequence in Play and shares its constants. At a first meeting the clock
    // lands 0.35 + 2 + 0.45 = 2.8 s after the dog sits, which is UntilExplained before the words
    // appear.
    Showing().Own(Sequence(*this)
                      .Append(Motion::Scale(*clock, 1, ClockGrows).Ease(Ease::OutBack))
                      .Wait(ClockStands())
                      .Append(Motion::Move(*clock, place, ClockFlies).Ease(Ease::OutBack))
                      .Join(Motion::Scale(*clock, 0, ClockFlies).Ease(Ease::InBack))
                      .Call(On(this, [this] { particle->SetActive(true); })));
}

// ---- The reward

void TimeLimitedMergeTaskClaimRewardPanel::OnShowInit() {
    UIForm::OnShowInit();
    Showing().Mask(GlobalMaskReason::TimeLimitedMergeTaskClaimRewardAnim);
    // A finished scene leaves the dog and the parcel at scale 0 and the box effect on, so the
    // starting state is set up afresh for this showing.
    for (auto& icon : flyRewards) icon->GetObject().SetActive(false);
    giftBoxOpenEffect->SetActive(false);
    dogSpine->PlayClip("happy", true);
    dogSpine->GetTransform().SetScale(0);
    parcel->SetPosition(dogSpine->GetTransform().GetPosition());
    parcel->SetScale(0);
    // The parcel starts to shrink at 1.8 s and HandOut runs at 1.85 s, so the props seem to come
    // out of it. They set off home at 1.85 + 0.3 + 0.6 = 2.75 s, well before the form hides at
    // 4.35 s.
    Showing().Own(
        Sequence(*this)
            .Insert(0, Motion::Scale(*dogSpine, 1, 0.4f).Ease(Ease::OutBack))
            .Insert(0.6f, Motion::Scale(*parcel, 1, 0.4f))
            .Insert(0.6f, Motion::Jump(*parcel, rewardBornPos->GetPosition(), 0.15f, 1, 0.6f))
            .InsertCall(0.9f, On(this, [this] { dogSpine->PlayClip("nod", true); }))
            .Insert(1.25f, Motion::PunchRotation(*parcel, 12, 0.5f))
            .Insert(1.8f, Motion::Scale(*parcel, 0, 0.15f))
            .InsertCall(
                1.85f,
                On(this, [this, orderID = Model().Data.pendingClaimTaskID] { HandOut(orderID); }))
            // The dog leaves before the props land behind it.
            .Insert(2.5f, Motion::Scale(*dogSpine, 0, 0.3f).Ease(Ease::InBack))
            .InsertCall(4.35f, Hiding(*this)));
}

// The order's ID was captured when the scene was built, so a later change of pendingClaimTaskID
// does not alter which reward is taken.
void TimeLimitedMergeTaskClaimRewardPanel::HandOut(int orderID) {
    std::vector<PropGift> gifts;
    // The props are given before anything moves, so the reward does not depend on the flight.
    // Giving them in the loop below would lose those without an icon.
    for (int propID : Model().TakeClaimReward(orderID)) gifts.push_back(PropGift::Give(propID));
    // Tied to the end of the showing, not of the flight, so a form that closes early still reveals
    // the gifts. The list is copied because the local one is gone by then.
    Showing().AtEnd(Always([gifts] {
        for (const PropGift& gift : gifts) gift.Reveal();
    }));
    giftBoxOpenEffect->SetActive(true);
    SoundExtension::PlayAudio("SFX_Click");
    // Stops at the shortest list: with five gifts but four icons, four fly and the fifth is still
    // given and revealed.
    for (std::size_t i = 0; i < std::min({gifts.size(), flyRewards.size(), rewardPosRefs.size()});
         ++i) {
        flyRewards[i]->InitWithNoPlusNorx(MergeItemData::FromSinglePropID(gifts[i].propID));
        Showing().AtEnd(On(flyRewards[i].Get(), &UISingleItem::OnRelease));
        Transform& icon = flyRewards[i]->GetTransform();
        icon.GetObject().SetActive(true);
        // Starts a tenth of the way towards its own place, so the icons are already slightly apart
        // when they appear.
        icon.SetPosition(
            Between(rewardBornPos->GetPosition(), rewardPosRefs[i]->GetPosition(), 0.1f));
        icon.SetScale(0.2f);
        Showing().Own(
            Sequence(*this)
                .Append(Motion::Scale(icon, 0.8f, 0.3f))
                .Join(Motion::Move(icon, rewardPosRefs[i]->GetPosition(), 0.3f).Ease(Ease::OutBack))
                .Wait(0.6f)
                .Append(gifts[i].FlyHome(icon, 0.35f, "TimeLimitedMergeTaskPropGeneratePartical")));
    }
}

// ---- The rocket

void TimeLimitedMergeTaskBuffPanel::OnInit(UIGroup* group, const Action<>& ready,
                                           const Value& userData) {
    // Taken before the base OnInit, which receives `ready`, so the instrument is known by the time
    // anyone hears that the form is ready. Without fitting data it is an empty reference, which
    // OnShowInit checks.
    propLogic = userData.Or(Ref<PropLogic>());
    flyItem->GetObject().SetActive(false);
    UIForm::OnInit(group, ready, userData);
}

void TimeLimitedMergeTaskBuffPanel::OnShowInit() {
    UIForm::OnShowInit();
    MergeTaskUnit* timed = FindTimedCard();
    if (!timed || !propLogic || !propLogic->GetSquare()) {
        // Hides through a delay of 0 rather than from inside OnShowInit. Returning here also means
        // no mask is set and no countdown is paused.
        GameManager::Task->AddDelayTriggerTask(0, Hiding(*this));
        return;
    }
    Showing().Mask(GlobalMaskReason::TimeLimitedMergeTaskStartAnim);
    timed->PauseCountDown();
    // Registered right after the pause and tied to the end of the showing, so the countdown
    // resumes whether the rocket flew or the focus failed.
    Showing().AtEnd(On(timed, &MergeTaskUnit::ResumeCountDown));
    FocusCard();
}

void TimeLimitedMergeTaskBuffPanel::Play() {
    const auto cheer = [this] {
        if (Skeleton* dog = card->customer->GetFigure()) PlayThenLoop(*dog, "surprise", "idle");
    };
    // The dog cheers at 0.1 s and throws at 0.74 s. The rocket lands 0.55 s later, at 1.29 s, and
    // the form hides at 1.84 s; a flight longer than 1.1 s would be cut off.
    Showing().Own(Sequence(*this)
                      .Wait(0.1f)
                      .Call(On(card->Spawned(), cheer))
                      .Wait(0.64f)
                      .Call(On(card->Spawned(), [this] { ThrowRocket(); }))
                      .Wait(1.1f)
                      .OnComplete(Hiding(*this)));
}

void TimeLimitedMergeTaskBuffPanel::ThrowRocket() {
    constexpr float Seconds = 0.55f, Turns = -560;
    constexpr Vector2 BesideTheDog{150, 5};
    // Checked again because the instrument may have left the board while the row was scrolling.
    // Without a throw the form still hides on time.
    if (!propLogic || !propLogic->GetSquare()) return;
    flyItem->GetObject().SetActive(true);
    flyItem->SetPosition(card->customer->GetTransform().GetPosition());
    // The offset is added in local units after the world position is set, so it scales with the
    // form's layout.
    flyItem->SetLocalPosition(flyItem->GetLocalPosition() + BesideTheDog);
    flyItem->SetScale(0.8f);
    flyItem->SetRotation(0);
    const Vector2 instrument = propLogic->GetSquare()->GetTransform().GetPosition();
    Showing().Own(
        Sequence(*this)
            .Append(Motion::Jump(*flyItem, instrument, 0.75f, 1, Seconds).Ease(Ease::Linear))
            .Join(Motion::Scale(*flyItem, 1.3f, Seconds).Ease(Ease::InSine))
            .Join(Motion::Rotate(*flyItem, Turns, Seconds, Turn::Full).Ease(Ease::Linear))
            .Call(On(this, [this] { FinishCooking(); })));
}

void TimeLimitedMergeTaskBuffPanel::ShowRocketEffect(Vector2 place) {
    BoardEffects::Show("Effect_RocketDog_Accelerator", place);
}

// The rocket disappears even if there is nothing left to speed up. The dish may have been
// finished, or the instrument gone, during the flight.
void TimeLimitedMergeTaskBuffPanel::FinishCooking() {
    flyItem->GetObject().SetActive(false);
    if (!propLogic || !propLogic->recentEffectiveRecipe) return;
    // Rounds up so that no fraction stays behind: 12.3 s left becomes 13. With 0 left it still
    // passes 1.
    propLogic->SpeedUpCooking(
        std::max(1, static_cast<int>(std::ceil(propLogic->GetRestCookingTime()))), false, 1.8f);
}
