// What a prop is shown as: selected, merged, sold, hinted at, hit by a tool.
#include <limits>

#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/views/PropHover.h"
#include "player/items/PendingItemPool.h"
#include "rewards/RewardManager.h"
#include "ui/effects/skeletons/SkeletonEffects.h"
#include "ui/flights/IItemFlyReceiver.h"
#include "ui/flights/IconFlight.h"

namespace {
// `finished` runs once. When the motion is cut short it runs in the next frame: whoever cut it may
// be about to release the very prop that `finished` is about.
void TellEnd(Tween motion, Action<> finished) {
    // Both callbacks share one holder. Completion empties it before the call, so a kill that comes
    // afterwards finds nothing to tell.
    const auto told = std::make_shared<Action<>>(std::move(finished));
    motion.OnComplete(Always([told] { std::exchange(*told, {})(); })).OnKilled(Always([told] {
        // With the task component already gone there is no next frame to wait for, and `finished`
        // is dropped.
        if (*told && GameManager::Task)
            GameManager::Task->AddDelayTriggerTask(0, std::exchange(*told, {}));
    }));
}
}  // namespace

// Plays the beats one after another: {0.7, 0.1} and {1.1, 0.1667} shrink to 0.7 in a tenth of a
// second and reach 1.1 at 0.2667. End the list with scale 1, as the callers do, because nothing
// here puts the size back.
Sequence Prop::Pulse(Component& of, std::initializer_list<Beat> beats, EaseCurve ease) {
    Sequence pulse(of);
    for (const Beat& beat : beats)
        pulse.Append(Motion::Scale(of, beat.scale, beat.seconds).Ease(ease));
    return pulse;
}

// ---- Selected, and hovered over

void Prop::OnSelected() {
    // The show must last at least as long as its beats, here about 0.73 seconds, or the idle
    // wobble could start within them.
    BeginShow(0.8f);
    Pulse(*this, {{0.7f, 0.1f}, {1.1f, 0.1667f}, {0.972f, 0.2f}, {1, 0.2667f}});
}

bool Prop::OnHoverEnter(PropLogic& hovering) {
    if (!propLogic) return false;
    bool promises = canUpgradeEffect.IsWanted();  // a wild card works here
    // Whatever is wrong with a prop's rows, the drag goes on.
    Safely("Prop.OnHoverEnter",
           [&] { promises = promises || PropHover::WouldMerge(*propLogic, hovering); });
    if (!promises) return false;
    // The order counts: the held prop is sent last after this one, so among the same siblings it
    // ends up on top.
    GetObject().SetLastSibling();
    if (hovering.GetProp()) hovering.GetProp()->GetObject().SetLastSibling();
    ShowPropCanMergeEffect();
    return true;
}

void Prop::OnHoverExit() {
    // Ends the show without a time limit that ShowPropCanMergeEffect began.
    ClearAnim();
    RecyclePropCanMergeEffect();
}

// ---- Merged

void Prop::OnGeneratedByMerge() {
    ClearAnim();
    // Comes after ClearAnim, which may set the scale to 1.
    GetTransform().SetScale(0.3f);
    GetObject().SetActive(true);
    Pulse(*this, {{1.15f, 0.1333f}, {0.9f, 0.2f}, {1, 0.2f}});
    ShowPropMergeEffect();
}

void Prop::OnMergeToDisappear(Action<> finished) {
    ClearAnim();
    GetTransform().SetScale(1);
    if (propLogic) propLogic->isInMergeAnim = true;
    TellEnd(Motion::Scale(*this, 0.4f, 0.1f), std::move(finished));
}

// ---- Sold, and taken back

void Prop::OnSold(int salePrice, Action<> shrinkStart, Action<> complete) {
    // The coins are announced at once, before the prop has begun to shrink.
    GameManager::Event->Fire(CoinNumChangeEventArgs{salePrice});
    BeginShow(0.32f);
    // BeginShow kills motions only when a show was running. Those begun without one, like the
    // pulse after a merge, are ended here.
    Motion::Kill(GetObject());
    if (body) Motion::Kill(*body);
    GetTransform().SetScale(1);
    if (propLogic) propLogic->isInMergeAnim = true;
    // shrinkStart is called after 0.12 seconds, at the largest size, and complete after 0.32, when
    // nothing is left to see.
    Sequence(*this)
        .Append(Motion::Scale(*this, 1.15f, 0.12f).Ease(Ease::OutSine))
        .Call(std::move(shrinkStart))
        .Append(Motion::Scale(*this, 0, 0.2f).Ease(Ease::InSine))
        .OnComplete(std::move(complete));
}

void Prop::OnCancelSold() {
    // Cut off in the middle of a sale, the scale is first put back to 1; after the sale's show has
    // run out, the prop grows from 0.
    BeginShow(0.3f);
    Motion::Kill(GetObject());
    if (body) Motion::Kill(*body);
    Sequence(*this)
        .Append(Motion::Scale(*this, 1.1f, 0.15f).Ease(Ease::OutSine))
        .Append(Motion::Scale(*this, 1, 0.15f).Ease(Ease::InOutSine));
}

// ---- Hints

void Prop::ShowMergeHintAnim(PropLogic& other) {
    if (!other.GetProp()) return;
    BeginShow(5);
    const Square* square = propLogic ? propLogic->GetSquare() : nullptr;
    if (!square) return;
    // Taken from the square and not from the prop, so repeated hints cannot make it drift.
    const Vector2 home = square->GetTransform().GetPosition();
    const Vector2 way =
        other.GetProp()->GetTransform().GetPosition() - GetTransform().GetPosition();
    // Two props at the same place give no direction, and dividing by that length must be avoided.
    // Such a prop, like an immovable one, only swells where it stands.
    const bool moves = way.Length() > 0.00001f && !propLogic->IsImmovable();
    // The nudge is 0.015 long at any distance: with the other prop 0.6 to the right, the factor is
    // 0.025 and the step 0.015 to the right.
    const Vector2 nudge = moves ? home + way * (0.015f / way.Length()) : home;
    const auto start = [=, this] {
        mergeHintTask = 0;
        const auto smooth = [](Tween tween) { return tween.Ease(Ease::InOutQuad); };
        // One round takes 0.35 and 0.7 seconds, so three take 3.15 and fit within the 5 seconds of
        // the show.
        mergeHintAnim = Sequence(*this)
                            .Append(smooth(Motion::Move(*this, nudge, 0.35f)))
                            .Join(smooth(Motion::Scale(*this, 1.2f, 0.35f)))
                            .Append(smooth(Motion::Move(*this, home, 0.7f)))
                            .Join(smooth(Motion::Scale(*this, 1, 0.7f)))
                            .Loops(3);
    };
    // Both of a pair begin together.
    mergeHintTask = GameManager::Task->AddDelayTriggerTask(0, On(this, start));
}

void Prop::StopMergeHintAnim() {
    // Other shows are left alone: it goes on only if a hint is moving or about to start.
    if (showAnimTime <= 0 || (!mergeHintAnim.IsRunning() && mergeHintTask == 0)) return;
    const Square* square = propLogic ? propLogic->GetSquare() : nullptr;
    if (!square)
        return Log::Warning("{0} Seemed to catch Exception at StopMergeHintAnim", GetName());
    if (mergeHintTask != 0) GameManager::Task->RemoveDelayTriggerTask(mergeHintTask);
    mergeHintTask = 0;
    std::exchange(mergeHintAnim, {}).Kill();
    // Unlike StopShow, which jumps back, this leaves a short show in which the prop glides home.
    showAnimTime = 0.2f;
    Motion::Scale(*this, 1, 0.2f);
    Motion::Move(*this, square->GetTransform().GetPosition(), 0.2f);
}

// ---- Tools, cooking, the fever

void Prop::ShowPutIntoAnim() {
    BeginShow(0.5f);
    Pulse(*this, {{0.7f, 0.1f}, {1.2f, 0.2f}, {1, 0.2f}}, Ease::InOutSine);
}
void Prop::ShowAdd8TimesAnim() {
    BeginShow(0.5f);
    Pulse(*this, {{1.2f, 0.1f}, {0.9f, 0.2f}, {1, 0.2f}}, Ease::InOutSine);
}
void Prop::ShowFindAnim() {
    BeginShow(0.65f);
    Pulse(*this, {{1.2f, 0.1f}, {0.9f, 0.15f}, {1.2f, 0.1f}, {0.9f, 0.15f}, {1, 0.15f}},
          Ease::InOutSine);
}
void Prop::ShowScaleUpAnimForFeverRelayModeHit() {
    BeginShow(0.45f);
    Pulse(*this, {{0.85f, 0.0833f}, {1.3f, 0.1333f}, {1, 0.2333f}}, Ease::InOutSine);
}
void Prop::ShowSpeedUpCookingAnim() {
    // The delay of 1.1 seconds and the beats of 0.7333 make up the whole time.
    BeginShow(1.8333f);
    Pulse(*this, {{1.2f, 0.2333f}, {0.9f, 0.2f}, {1, 0.3f}}, Ease::InOutSine).Delay(1.1f);
}

void Prop::ShowTimeAcceleratedAnim(float delay) {
    BeginShow(delay + 0.4f);
    const auto hop = [this] {
        // It lands where it took off. The place is read when the hop starts, as the prop may have
        // moved during the delay.
        Motion::JumpLocal(*this, GetTransform().GetLocalPosition(), 50, 1, 0.4f)
            .Ease(Ease::Linear)
            .OnComplete(On(this, &Prop::StandOnSquare));
    };
    GameManager::Task->AddDelayTriggerTask(delay, On(this, hop));
}

// ---- Leaving the board

void Prop::ShowAcquiredByMergeTaskAnim(Vector2 target, Action<> done) {
    GetObject().SetLastSibling();
    // However the flight ends, the order that takes the prop goes on.
    const auto arrive = [self = Ref<Prop>(this), done] {
        // The view may have been released on the way; then there is no prop left to release, but
        // `done` is still called.
        if (self && self->propLogic) GameManager::Merge->ReleaseProp(self->propLogic.Get(), true);
        done();
    };
    // The punch takes 0.4 seconds, then the trail starts and the prop flies and shrinks for 0.5.
    TellEnd(Sequence(*this)
                .Append(Motion::PunchScale(*this, {-0.4f, -0.4f}, 0.4f, 6, 1))
                .Call(On(this, &Prop::ShowPropTrailEffect))
                .Append(Motion::Jump(*this, target, 0.02f, 1, 0.5f).Ease(Ease::InSine))
                .Join(Motion::Scale(*this, 0.4f, 0.5f).Ease(Ease::InSine)),
            Always(arrive));
}

// It goes on when the prop is gone.
void Prop::ShowEnergyReturnAnim(int taskId, Vector2 bornPosition) {
    constexpr const char* Pool = "FlyEnergyPool";
    const MergeItemData energy = MergeItemData::EnergyItemData(1);
    // Each way out ends here: arrival, no receiver, and a failed spawn, which has no icon. So the
    // pending task is carried out in all three.
    const auto land = [=](const Ref<SceneObject>& icon, const ReceiverRef& receiver) {
        if (icon) GameManager::ObjectPool->Unspawn(Pool, *icon);
        PendingItemPool::Instance().ExecuteTask(taskId);
        if (receiver) receiver->OnFlyHit(energy);
    };
    const auto fly = [=](SceneObject& made) {
        // The icon comes from a pool and may still have the size its last flight left it with.
        made.GetTransform().SetScale(1);
        made.SetActive(true);
        const Ref<SceneObject> icon = &made;
        const ReceiverRef receiver =
            RewardManager::Instance().GetLastItemReceiverByType(ReceiverType::Energy);
        if (!receiver) return land(icon, receiver);
        // An arc that dips.
        const IconFlight dip{.rest = 0.15f, .seconds = 0.5f, .arc = -0.5f, .ease = Ease::Linear};
        dip.Start(made.GetTransform(), receiver->GetItemTargetPos(energy),
                  Always([=] { land(icon, receiver); }));
    };
    GameManager::ObjectPool->Spawn("FlyEnergy", Pool, bornPosition, PropsManager::EffectLayer(),
                                   Always(fly), Always([land] { land({}, {}); }));
}
