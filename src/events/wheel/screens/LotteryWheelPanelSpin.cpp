// The spin, the change to the next wheel, and the two hints.
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/motion/Course.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/draws/WheelSpinner.h"
#include "events/wheel/LotteryWheelModel.h"
#include "events/wheel/LotteryWheelRewardPool.h"
#include "events/wheel/screens/LotteryWheelPanel.h"
#include "events/wheel/screens/LotteryWheelSlot.h"
#include "framework/sound/SoundExtension.h"
#include "player/RewardPanelType.h"
#include "rewards/RewardManager.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/flights/receivers/PunchGate.h"
#include "ui/widgets/items/UISingleItem.h"

namespace {
// Spin, prize and upgrade all mask input under this one reason, so an Unmask in one of them ends
// the mask that another put up.
constexpr GlobalMaskReason Busy = GlobalMaskReason::LotteryWheelAnim;
// Seconds from the start of a spin.
constexpr float SelectTime = 3.9f, GrowTime = 4, WinTime = 4.5f, PrizeTime = 5.05f;
}  // namespace

// Puts the token's jump, the win effects and the prize on the spinner's own sequence, at absolute
// times. Input is masked from the first line, and ShowPrize's callbacks lift the mask, so the
// sequence has to reach PrizeTime for the screen to become usable again.
void LotteryWheelPanel::PlaySpinningAnim(const LotteryWheelModel::Draw& draw) {
    Showing().Mask(Busy);
    SoundExtension::PlayAudio("SE_LotteryWheelV2_Spin");
    PlayThenLoop(*wheelMid, "active2", "idle");
    // draw.place is the position around the rim and gives the angle, by the same product that
    // turns the slot in LotteryWheelSlot::OnInit. draw.slot is the index into lotteryWheelSlots;
    // the two must not be swapped.
    Sequence show = spinner->Spin(static_cast<float>(draw.place) * LotteryWheelPrizes::PlaceAngle);
    InsertTokenJump(show);

    const Ref<LotteryWheelSlot> slot = lotteryWheelSlots.at(draw.slot);
    // The lambdas run seconds after this method has returned, so they copy draw and slot instead
    // of referring to the parameter.
    const auto select = [=, this] {
        PlayEffect(selectedParticle.Get());
        // Last among its siblings, the slot is drawn over its neighbours when its prize grows to
        // 1.5.
        slot->GetObject().SetLastSibling();
    };
    const auto win = [=, this] {
        SoundExtension::PlayAudio(draw.isCrit ? "SE_LotteryWheelV2_JackPot_Win"
                                              : "SE_LotteryWheelV2_Normal_Win");
        HideEffect(selectedParticle.Get());
        PlayEffect(selectedParticle2.Get());
        PlayEffect(upgradeParticle_foreground.Get());
        slot->PlayClaimAnim();
    };
    // At 4.0 the prize starts growing for 0.3 s; at 4.5 the effects, the shake and the shrinking
    // start together, ending by 4.65; at 5.05 the reward panel is asked for.
    show.InsertCall(SelectTime, On(this, select))
        .Insert(GrowTime, Motion::Scale(*slot->rewardItem, 1.5f, 0.3f))
        .InsertCall(WinTime, On(this, win))
        .Insert(WinTime, Shake())
        .Insert(WinTime, Motion::Scale(*slot->rewardItem, 1, 0.15f))
        .InsertCall(PrizeTime, On(this, [=, this] { ShowPrize(draw.isCrit); }));
    Showing().Own(show);
}

// Uses absolute times from 0, so the jump runs beside the start of the spin and doesn't lengthen
// it. The token grows for 0.45 s, shrinks for 0.15 s and so lands on the button at 0.6, just when
// it is hidden. Position and scale are set anew because the last jump left the token at the
// button.
void LotteryWheelPanel::InsertTokenJump(Sequence& show) {
    Transform& token = *spinningTokenTrans;
    token.GetObject().SetActive(true);
    token.SetPosition(tokenNumText->GetTransform().GetPosition());
    token.SetScale(0.2f);
    show.Insert(0, Motion::Jump(token, gachaButton->GetTransform().GetPosition(), 0.4f, 1, 0.6f)
                       .Ease(Ease::InOutSine))
        .Insert(0, Motion::Scale(token, 1, 0.45f))
        .Insert(0.45f, Motion::Scale(token, 0.75f, 0.15f))
        .InsertCall(0.6f, On(this, [this] {
                        PlayEffect(tokenUseParticle.Get());
                        spinningTokenTrans->GetObject().SetActive(false);
                    }));
}

void LotteryWheelPanel::ShowPrize(bool isCrit) {
    infoButton->GetObject().SetActive(true);
    const auto collected = [=, this] {
        // Unmasked before OnPrizeCollected: in the other order this call could lift a Busy mask
        // that a following animation had just put up.
        Showing().Unmask(Busy);
        OnPrizeCollected(isCrit);
    };
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::DefaultRewardPanelWithEffect,
                                                 false, On(Showing(), collected),
                                                 On(Showing(), [this] { Showing().Mask(Busy); }),
                                                 On(Showing(), [this] { Showing().Unmask(Busy); }));
}

// A jolt of 0.1 s, up to 15 and back to 0, so shakeRoot must rest at local height 0. It is only
// built here; the callers place it in their own sequences.
Sequence LotteryWheelPanel::Shake() {
    return Sequence(*shakeRoot)
        .Append(Motion::MoveLocalY(*shakeRoot, 15, 0.05f))
        .Append(Motion::MoveLocalY(*shakeRoot, 0, 0.05f));
}

// The old wheel sinks and fades, ShowWheel swaps the contents, and the new one rises. The fade
// takes 0.4 s of the 0.6 s move, so the wheel is already invisible when the swap comes. OnUpgraded
// follows at 1.2 s and lifts the mask; the refresh effect and the shake come at 1.7 s, with input
// open again.
void LotteryWheelPanel::PlayUpgradeAnim() {
    Showing().Mask(Busy);
    GroupAlpha& wheel = *lotteryWheelCG;
    const auto change = [this] {
        ShowWheel();
        wheelMid->GetObject().SetActive(false);
    };
    // The change hides wheelMid and OnUpgraded shows it again. If the showing ends between the
    // two, this is what keeps it from staying hidden.
    Showing().AtEnd(On(this, [this] { wheelMid->GetObject().SetActive(true); }));
    Showing().Own(Sequence(*this)
                      .Append(Motion::MoveLocalY(wheel, -50, 0.6f))
                      .Join(Motion::Fade(wheel, 0, 0.4f))
                      .Call(On(this, change))
                      .Append(Motion::MoveLocalY(wheel, 0, 0.6f))
                      .Join(Motion::Fade(wheel, 1, 0.4f))
                      .Call(On(this, &LotteryWheelPanel::OnUpgraded))
                      .Wait(0.5f)
                      .Call(On(this, [this] { PlayEffect(upgradeParticle_refresh.Get()); }))
                      .Append(Shake()));
}

void LotteryWheelPanel::OnUpgraded() {
    SoundExtension::PlayAudio("SE_LotteryWheel_Upgrade");
    wheelMid->GetObject().SetActive(true);
    PlayThenLoop(*wheelMid, "active", "idle", On(Showing(), [this] { ShowUpgradeHint(); }));
    // The level counts from 0 and indexes the icons directly, so each level needs its icon: at
    // level 1 the second one grows.
    Transform& marker = *levelIcon.at(LotteryWheelModel::Instance().Data.level);
    levelIconParticle->GetTransform().SetPosition(marker.GetPosition());
    Showing().Own(Motion::Scale(marker, 1, 0.25f).OnComplete(On(this, [this] {
        PlayEffect(levelIconParticle.Get());
    })));
    Showing().Unmask(Busy);
    FollowUp(1);
}

// The hint starts at double size and half alpha, settles within 0.25 s, stays for 0.4 s and fades,
// then is switched off.
void LotteryWheelPanel::ShowUpgradeHint() {
    GroupAlpha& hint = *weakHintUpgrade;
    hint.GetObject().SetActive(true);
    hint.alpha = 0.5f;
    hint.GetTransform().SetScale(2);
    Showing().Own(Sequence(hint)
                      .Append(Motion::Scale(hint, 1, 0.25f).Ease(Ease::OutSine))
                      .Join(Motion::Fade(hint, 1, 0.2f))
                      .Call(On(this, [this] { PlayEffect(upgradeParticle_background.Get()); }))
                      .Wait(0.4f)
                      .Append(Motion::Fade(hint, 0, 0.4f))
                      .Call(On(hint, [&hint] { hint.GetObject().SetActive(false); })));
}

void LotteryWheelPanel::ShowNotEnoughHint() {
    GroupAlpha& hint = *weakHintNotEnough;
    // A hint still on its way is left alone, so repeated presses don't restart it. Switching it
    // off at the end opens this guard again.
    if (hint.GetObject().IsActiveSelf()) return;
    hint.GetObject().SetActive(true);
    hint.alpha = 0;
    hint.GetTransform().SetLocalPosition({});
    // The hint rises to 100 by 0.4 s and rests until 1.2 s. It then drifts to 200 while fading
    // from 1.3 s, and both end at 1.6 s.
    Showing().Own(Sequence(hint)
                      .Append(Motion::MoveLocalY(hint, 100, 0.4f))
                      .Join(Motion::Fade(hint, 1, 0.3f))
                      .Insert(1.2f, Motion::MoveLocalY(hint, 200, 0.4f))
                      .Insert(1.3f, Motion::Fade(hint, 0, 0.3f))
                      .Call(On(hint, [&hint] { hint.GetObject().SetActive(false); })));
}
