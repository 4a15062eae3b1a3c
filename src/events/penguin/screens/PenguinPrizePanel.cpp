/*
 * Plays the prize's victory show and restores the panel for the next round.
 * PlayVictoryRewardSequence either lets the multiplier fly onto the prize and counts the score up,
 * or just enlarges the icon; both ways end in FlyPieces, which sends copies of the icon to the
 * target and then switches the marks. The show leaves parts hidden, scaled or lit, so
 * RestoreUnfinishedRewardVisual has to run before the panel is used again. Most motions belong to
 * the page's showing.
 */
#include "events/penguin/screens/PenguinPrizePanel.h"

#include <numbers>

#include "engine/base/Chance.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "framework/sound/SoundExtension.h"

FIELDS_OF(PenguinPrizePanel, unfinishedMark, finishedMark, rewardFlyIcon, roundRewardScoreText,
          infoRewardMultiplierBgs, multiplierBacks, multiplierFlyRef, multiplyFocusMask,
          chestCanClaimEffect, fallGroundEffect, infoRewardBackEffect)

namespace {
constexpr float VictoryMultiplyStartDelay = 0.55f, ImpactPause = 0.08f, PreFlyPause = 0.2f;
constexpr float MultiplierPunchDuration = 0.15f, MultiplierPunchScale = 2,
                MultiplierFlyDuration = 0.35f;
constexpr float NumsRollDuration = 0.45f, IconPunchDuration = 0.12f, IconPunchScale = 1.5f;
constexpr int IconFlyCount = 6;
constexpr float IconPieceScale = 0.42f, IconBurstDuration = 0.18f;
constexpr float IconFlyDuration = 0.4f, IconFlyStagger = 0.04f;
constexpr float InfoMarkScaleDuration = 0.25f;

void Hit() {
    SoundExtension::PlayAudio("SFX_DIAMOND_Hit");
}
}  // namespace

// Undoes what the victory show changes: the hidden icon and multiplier, the swapped marks, the
// mask and the effects. The score is shown as given, without multiplying.
void PenguinPrizePanel::RestoreUnfinishedRewardVisual(int multiplier, int score) {
    unfinishedMark->SetScale(1);
    finishedMark->SetScale(0);
    rewardFlyIcon->GetObject().SetActive(true);
    rewardFlyIcon->GetTransform().SetScale(1);
    roundRewardScoreText->SetText(std::to_string(score));
    ShowOnlyMultiplier(infoRewardMultiplierBgs, multiplier);
    ShowOnlyMultiplier(multiplierBacks, multiplier);
    multiplyFocusMask->SetAlpha(0);
    for (auto& effect : {chestCanClaimEffect, fallGroundEffect, infoRewardBackEffect})
        effect->SetActive(false);
}

void PenguinPrizePanel::PlayInfoRewardBackPunch(int multiplier) {
    if (multiplier < 2) return;
    SoundExtension::PlayAudio("Penguin_BlinkSE");
    // The list starts at multiplier 1, so multiplier 2 takes entry 1; a multiplier beyond the list
    // makes at() throw.
    Motion::PunchScale(multiplierBacks.at(multiplier - 1)->GetTransform(), {0.3f, 0.3f}, 0.4f, 1,
                       0.5f)
        .Unscaled()
        .OnComplete(On(this, [this] { Restart(*infoRewardBackEffect); }));
}

void PenguinPrizePanel::PlayVictoryRewardSequence(int multiplier, int baseScore,
                                                  const Transform& target, Action<> onComplete) {
    Sequence sequence(*this);
    if (multiplier > 1) {
        AppendMultiplying(sequence, multiplier, baseScore);
    } else {
        sequence.Wait(PreFlyPause);
        sequence.Append(
            Motion::Scale(*rewardFlyIcon, IconPunchScale, IconPunchDuration).Ease(Ease::OutBack));
        sequence.Wait(PreFlyPause);
    }
    // The target is held by reference and its position is read only when the pieces start, so it
    // must live until then and may move meanwhile. The action is copied, as this call returns long
    // before it runs.
    Showing().Own(
        sequence.OnComplete(On(target, [=, this, &target] { FlyPieces(target, onComplete); })));
}

void PenguinPrizePanel::AppendMultiplying(Sequence& sequence, int multiplier, int baseScore) {
    SceneObject& back = *multiplierBacks.at(multiplier - 1);
    // A copy flies, so the original keeps its place and size and only has to be shown again for
    // the next round.
    const Ref<SceneObject> flyer = &back.Copy(back.GetParent());
    flyer->SetName("VictoryMulBackTemp");
    back.SetActive(false);
    const Transform& place = flyer->GetTransform();
    // Bound to the sequence's end by killing, so a show that is cut short leaves no copy behind.
    // The check covers a copy that is already gone.
    sequence.OnKilled(Always([flyer] {
        if (flyer) flyer->Destroy();
    }));

    sequence.Wait(VictoryMultiplyStartDelay).Call(On(this, [this] {
        chestCanClaimEffect->SetActive(true);
    }));
    sequence.Append(
        Motion::Scale(place, MultiplierPunchScale, MultiplierPunchDuration).Ease(Ease::OutBack));
    sequence.Join(Motion::Fade(*multiplyFocusMask, 0.78f, 0.18f));
    sequence.Append(Motion::Move(place, multiplierFlyRef->GetPosition(), MultiplierFlyDuration)
                        .Ease(Ease::InCubic));
    sequence.Join(Motion::Scale(place, multiplierFlyRef->GetScale(), MultiplierFlyDuration)
                      .Ease(Ease::InQuad));
    sequence.Call(On(this, [=, this] {
        flyer->SetActive(false);
        Restart(*fallGroundEffect);
        Hit();
    }));

    // Multiplies the base by a growing factor: with base 50 and multiplier 3, a factor of 2.2
    // shows 110, and the count ends at 150.
    const auto count = [=, this](float factor) {
        roundRewardScoreText->SetText(
            std::to_string(ToInt(RoundHalfEven(baseScore * double{factor}))));
    };
    sequence.Wait(ImpactPause);
    sequence.Append(
        Motion::Scale(*rewardFlyIcon, IconPunchScale, IconPunchDuration).Ease(Ease::OutBack));
    sequence.Append(
        Motion::Number(*this, 1, static_cast<float>(multiplier), NumsRollDuration, On(this, count))
            .Ease(Ease::OutCubic));
    // The fade is owned by the page and not appended, so the sequence ends here and the pieces
    // start while the mask is still clearing.
    sequence.Wait(PreFlyPause).Call(On(this, [this] {
        Showing().Own(Motion::Fade(*multiplyFocusMask, 0, 0.15f));
    }));
}

void PenguinPrizePanel::FlyPieces(const Transform& target, const Action<>& onComplete) {
    chestCanClaimEffect->SetActive(false);
    Transform& icon = rewardFlyIcon->GetTransform();
    // Both ways into this method leave the icon enlarged, so it is set back before it is copied.
    icon.SetScale(1);
    const float radius = 0.38f * std::max(icon.GetWidth(), icon.GetHeight());

    Sequence flight(*this);
    for (int i = 0; i < IconFlyCount; ++i) {
        const Ref<SceneObject> piece = &icon.GetObject().Copy(icon.GetObject().GetParent());
        piece->SetName("RewardFlyIconTemp");
        Transform& place = piece->GetTransform();
        place.SetScale(0.35f * IconPieceScale);
        // Spreads the six pieces 60 degrees apart, each off by up to 0.18 radians so that the ring
        // looks uneven.
        const float angle = static_cast<float>(i) * 2 * std::numbers::pi_v<float> / IconFlyCount +
                            Chance::Range(-0.18f, 0.18f);
        const Vector2 aside =
            Vector2(std::cos(angle), std::sin(angle)) * radius * Chance::Range(0.72f, 1.05f);
        flight.Insert(0,
                      Motion::MoveLocal(place, icon.GetLocalPosition() + aside, IconBurstDuration)
                          .Ease(Ease::OutCubic));
        flight.Insert(0,
                      Motion::Scale(place, IconPieceScale, IconBurstDuration).Ease(Ease::OutCubic));

        // The pieces leave one after another: the first at 0.18 seconds, landing at 0.58, the last
        // at 0.38, landing at 0.78, each with its own sound.
        const float start = IconBurstDuration + IconFlyStagger * static_cast<float>(i);
        flight.Insert(
            start, Motion::Move(place, target.GetPosition(), IconFlyDuration).Ease(Ease::InCubic));
        flight.InsertCall(start + IconFlyDuration, [] { Hit(); });
        flight.OnKilled(Always([piece] {
            if (piece) piece->Destroy();
        }));
    }
    // Hidden only after the loop, since the pieces are copied from the visible icon.
    icon.GetObject().SetActive(false);
    // The caller's action does not wait for the marks, whose 0.25 seconds only begin here.
    flight.OnComplete(On(this, &PenguinPrizePanel::AnimateInfoMarksToFinished))
        .OnComplete(onComplete);
    Showing().Own(flight);
}

void PenguinPrizePanel::AnimateInfoMarksToFinished() {
    Showing().Own(
        Motion::Scale(*unfinishedMark, 0, InfoMarkScaleDuration).Ease(Ease::InBack).Unscaled());
    Showing().Own(
        Motion::Scale(*finishedMark, 1, InfoMarkScaleDuration).Ease(Ease::OutBack).Unscaled());
}
