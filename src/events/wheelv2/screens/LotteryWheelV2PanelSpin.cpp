// The spin, the flight of its rewards and the level-up. Times are seconds from each one's start.
#include <vector>

#include "engine/draw/GroupAlpha.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/draws/WheelSpinner.h"
#include "events/wheelv2/LotteryWheelV2Logic.h"
#include "events/wheelv2/LotteryWheelV2Model.h"
#include "events/wheelv2/LotteryWheelV2Pool.h"
#include "events/wheelv2/screens/LotteryWheelV2Panel.h"
#include "events/wheelv2/screens/LotteryWheelV2Slot.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "tables/items/MergeItemData.h"
#include "ui/GlobalMaskReason.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/flights/receivers/PunchGate.h"
#include "ui/widgets/items/UISingleItem.h"

namespace {
// The inner part of each slot swings 15 degrees out and back when the wheel stops: two loops of
// 0.15 s, so 0.3 s in all.
constexpr float ShakeAngle = 15, ShakeSeconds = 0.15f;
// Moments on the spinner's own sequence. They must keep this order: the slot is picked out, the
// win plays, the claimed mark appears, and only then do the rewards take off.
constexpr float SelectTime = 4.1f, WinTime = 4.55f, ClaimTime = 4.7f, FinishTime = 4.9f;
constexpr float SelectedScale = 1.3f;
constexpr float FlightSeconds = 0.6f;
}  // namespace

// The model decides and books the whole spin in TrySpin; what follows only shows the result.
// Refresh comes first for either outcome, so the token count is right before the wheel turns. Of
// the failures, only a lack of tokens gets a hint.
void LotteryWheelV2Panel::Spin() {
    LotteryWheelV2SpinResult spin;
    const LotteryWheelV2Result result = LotteryWheelV2Model::Instance().TrySpin(spin);
    Refresh();
    if (result == LotteryWheelV2Result::Success) {
        TutorialFront::Get().Finish(MergeGuideType::LotteryWheelV2_S1);
        return PlaySpinningAnim(spin);
    }
    TutorialFront::Get().Leave(MergeGuideType::LotteryWheelV2_S1);
    if (result == LotteryWheelV2Result::InsufficientTokens)
        ShowWeakHint(*weakHintNotEnough, 1.2f, 0.25f);
}

void LotteryWheelV2Panel::PlaySpinningAnim(const LotteryWheelV2SpinResult& spin) {
    Showing().Mask(GlobalMaskReason::LotteryWheelAnim);
    PlaySound("SE_LotteryWheelV2_Spin");
    selectFrame->GetObject().SetActive(false);
    // The stopping angle is the slot's index times SlotAngle, so the slots have to stand on the
    // wheel in index order at that spacing.
    Sequence show = spinner->Spin(static_cast<float>(spin.slot) * LotteryWheelV2Pool::SlotAngle);
    for (auto& each : slots) {
        show.Insert(WheelSpinner::StopTime,
                    Motion::Rotate(*each->innerRotateRoot, -ShakeAngle, ShakeSeconds)
                        .Ease(Ease::Linear)
                        .Loops(2, Loop::Yoyo));
    }

    // The callbacks below run seconds after this method has returned. They hold the slot through
    // this Ref and, by capturing with [=], their own copy of spin, although it came in by
    // reference.
    const Ref<LotteryWheelV2Slot> slot = slots.at(spin.slot);
    show.InsertCall(SelectTime, On(this, [=, this] {
                        slot->GetObject().SetLastSibling();
                        selectFrame->GetObject().SetActive(true);
                        PlayEffect(selectedParticle.Get());
                    }));
    for (const auto& icon : {slot->rewardItem, slot->paidRewardItem}) {
        // Both icons grow from 4.1 to 4.35 s, stay at 1.3, and shrink from 4.55 to 4.7 s. They are
        // back at scale 1 just as the claimed mark appears.
        icon->GetTransform().SetScale(1);
        show.Insert(SelectTime, Motion::Scale(*icon, SelectedScale, 0.25f))
            .Insert(WinTime, Motion::Scale(*icon, 1, ClaimTime - WinTime));
    }
    show.InsertCall(WinTime, On(this, [=, this] { PlayWin(spin.critical); }))
        .InsertCall(ClaimTime, On(this, [=] { slot->SetClaimed(true); }))
        .InsertCall(FinishTime, On(this, [=, this] { FinishSpin(spin); }));
    Showing().Own(show);
}

void LotteryWheelV2Panel::PlayWin(bool critical) {
    PlaySound(critical ? "SE_LotteryWheelV2_JackPot_Win" : "SE_LotteryWheelV2_Normal_Win");
    HideEffect(selectedParticle.Get());
    PlayEffect(selectedParticle2.Get());
    PlayEffect(upgradeParticle_foreground.Get());
    // The crack stays on show until PlayUpgradeAnim hides it, in the same step that binds the
    // slots anew.
    if (critical) PlayEffect(crackParticle.Get());
}

void LotteryWheelV2Panel::FinishSpin(const LotteryWheelV2SpinResult& spin) {
    const LotteryWheelV2Slot& slot = *slots.at(spin.slot);
    const Vector2 paidStart = slot.paidRewardItem->GetTransform().GetPosition();
    // The two lists run in parallel: starts[i] is the place where rewards[i] takes off, so they
    // have to grow together.
    std::vector<MergeItemData> rewards{spin.reward};
    std::vector<Vector2> starts{slot.rewardItem->GetTransform().GetPosition()};

    Sequence flight(*this);
    // Gives the sequence its 0.6 s even when nothing flies into the paid pool, so the mask or the
    // level-up still waits for the rewards to get under way.
    flight.Wait(FlightSeconds);
    if (spin.paidRewardDelivered) {
        rewards.push_back(spin.paidReward);
        starts.push_back(paidStart);
    } else {
        // A paid reward that was not delivered goes to the pool's picture instead of flying with
        // the player's rewards.
        FlyIntoPaidPool(flight, spin.paidReward, paidStart);
    }
    RewardManager::Instance().SimpleFlyDefaultReward(rewards, starts, "LotteryWheelV2 Spin", 1.5f);

    flight.OnComplete(On(this, [this, critical = spin.critical] {
        paidPoolFlyItem->GetObject().SetActive(false);
        // The level-up calls EndAnim itself, later, so the mask is kept on here.
        if (critical) return PlayUpgradeAnim();
        EndAnim();
    }));
    Showing().Own(flight);
}

void LotteryWheelV2Panel::FlyIntoPaidPool(Sequence& flight, const MergeItemData& reward,
                                          Vector2 from) {
    // The icon swells to 1.6 in the first 0.3 s and shrinks to 0.6 in the second, so both halves
    // together last as long as the move. FinishSpin hides it afterwards.
    constexpr float half = FlightSeconds / 2;
    Transform& icon = paidPoolFlyItem->GetTransform();
    paidPoolFlyItem->InitWithNoPlusNorx(reward);
    icon.GetObject().SetActive(true);
    icon.SetPosition(from);
    icon.SetScale(1);
    const Vector2 pool = paidPoolSkeleton->GetTransform().GetPosition();
    flight.Insert(0, Motion::Move(icon, pool, FlightSeconds).Ease(Ease::InCubic))
        .Insert(0, Motion::Scale(icon, 1.6f, half).Ease(Ease::Linear))
        .Insert(half, Motion::Scale(icon, 0.6f, half).Ease(Ease::Linear))
        .InsertCall(0.1f, On(this, [this] { PlayThenLoop(*paidPoolSkeleton, "active", "idle"); }));
}

// The order matters: PlayUpgradeAnim delays every second part, so moving an entry changes which
// parts lag. The pointers are borrowed from the Refs that the panel holds.
std::vector<Transform*> LotteryWheelV2Panel::LevelUpParts() const {
    std::vector<Transform*> parts;
    for (auto& ring : rings) parts.push_back(ring.Get());
    for (auto& slot : slots) {
        parts.push_back(slot->innerRotateRoot.Get());
        parts.push_back(slot->outerRotateRoot.Get());
    }
    return parts;
}

void LotteryWheelV2Panel::PlayUpgradeAnim() {
    // Parts shrink from 0.3 s, the slots are bound anew at 0.567 s while the parts are at or near
    // zero, and growth starts at 0.967 s. The frame turns last.
    constexpr float shrinkTime = 0.3f, bindTime = 0.567f, growTime = 0.967f, frameTime = 1.367f;
    Sequence show(*this);
    show.InsertCall(shrinkTime, [] { PlaySound("SE_LotteryWheelV2_Upgrade"); });
    int count = 0;
    for (Transform* part : LevelUpParts()) {
        // Parts at odd positions lag by 1/30 s when shrinking and by twice that when growing. The
        // last one is full size at 0.967 + 0.067 + 0.25 = 1.284 s, before the frame turns at 1.367
        // s.
        const float stagger = static_cast<float>(count++ % 2) / 30;
        show.Insert(shrinkTime + stagger, Motion::Scale(*part, 0, 0.25f))
            .Insert(growTime + 2 * stagger, Motion::Scale(*part, 1, 0.25f));
    }
    // Starting from 0, the full turn brings the frame back to where it began.
    selectFrame->SetRotation(0);
    show.InsertCall(bindTime, On(this,
                                 [this] {
                                     BindWheel();
                                     HideEffect(crackParticle.Get());
                                 }))
        .Insert(frameTime, Motion::Rotate(*selectFrame, 360, 0.6f, Turn::Full))
        .Call(On(this, &LotteryWheelV2Panel::EndAnim))
        .Wait(0.1f)
        .Call(On(this,
                 [this] {
                     // EndAnim ran 0.1 s earlier, when the frame's turn ended at 1.967 s. The new
                     // hub and the hint therefore appear while the player can already touch.
                     PlayEffect(upgradeParticle_refresh.Get());
                     ResetMidObj();
                 }))
        .Wait(0.1f)
        .Call(On(this, [this] { ShowWeakHint(*weakHintUpgrade, 4, 0.35f); }))
        .Wait(0.2f)
        .Call(On(this, [this] { PlayEffect(upgradeParticle_background.Get()); }));
    Showing().Own(show);
}

void LotteryWheelV2Panel::ShowWeakHint(GroupAlpha& hint, float startScale, float shrinkSeconds) {
    // Repeated taps don't restart a running hint. The last step of the sequence makes it inactive
    // again, which is what lets the next one show. With 0.25 s of shrinking a hint takes 0.25 +
    // 0.8 + 0.3 = 1.35 s.
    if (hint.GetObject().IsActiveSelf()) return;
    hint.GetObject().SetActive(true);
    hint.alpha = 0;
    hint.GetTransform().SetScale(startScale);
    Showing().Own(Sequence(hint)
                      .Append(Motion::Fade(hint, 1, 0.2f))
                      .Join(Motion::Scale(hint, 1, shrinkSeconds))
                      .Wait(0.8f)
                      .Append(Motion::Fade(hint, 0, 0.3f))
                      .Call(On(hint, [&hint] { hint.GetObject().SetActive(false); })));
}
