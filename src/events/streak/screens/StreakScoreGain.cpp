/*
 * Stages a prize as two sequences with a tap between them. Play resets the stage, builds the first
 * sequence and binds the button; the tap runs FlyTo, whose sequence ends in StopScoreGain and then
 * the caller's callback. Whichever sequence is current sits in scoreGainSeq, so that StopScoreGain
 * can kill it at any stage. The number and its root are moved and scaled in place, so each run
 * depends on the reset before it.
 */
#include "events/streak/screens/StreakScoreGain.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "events/kit/contest/ContestWidgets.h"
#include "events/streak/screens/StreakMultiplierBoard.h"
#include "framework/sound/SoundExtension.h"

FIELDS_OF(StreakScoreGain, middlePos1Ref, middlePos2Ref, rewardNum, middleRewardScaleRoot,
          middleRewardSkeleton, MiddleRefEffect, FallGroundEffect, FollowEffect, scoreGainDim,
          scoreGainContinueTip, scoreGainClickButton)

namespace {
constexpr Colour NumberColours[] = {
    {1, 1, 1, 1}, {1, 0.95f, 0.35f, 1}, {1, 0.55f, 0.2f, 1}, {1, 0.28f, 0.35f, 1}};
constexpr float Beat = 0.15f, FlightSeconds = 0.4f;
}  // namespace

int StreakScoreGain::MultiplierToShowIndex(int multiplier) {
    // The steps are 1 or less: 0, 2 and 3: 1, 4 to 9: 2, 10 and more: 3. The result also indexes
    // NumberColours, so a new step needs a colour there.
    if (multiplier > 9) return 3;
    if (multiplier > 3) return 2;
    return multiplier > 1 ? 1 : 0;
}

void StreakScoreGain::Play(int prize, int multiplier, StreakMultiplierBoard& board,
                           Transform& trackIcon, Action<> onComplete) {
    // This clears what an earlier run left behind. It also hides this object, so the activation
    // has to come after it.
    StopScoreGain();
    GetObject().SetActive(true);
    scoreGainDim->SetActive(true);
    middleRewardScaleRoot->GetObject().SetActive(true);
    middleRewardScaleRoot->SetPosition(middlePos1Ref->GetPosition());
    middleRewardScaleRoot->SetScale(1);
    rewardNum->SetText(std::to_string(prize));

    Sequence sequence(*this);
    sequence.Wait(middleRewardSkeleton->PlayClip("active").GetDuration());
    sequence.Call(On(this, [this] {
        middleRewardSkeleton->PlayClip("idle", true);
        rewardNum->GetObject().SetActive(true);
    }));
    if (multiplier > 1) AppendMultiplying(sequence, prize, multiplier, board);
    sequence.Call(On(this, [this] {
        scoreGainContinueTip->SetActive(true);
        scoreGainClickButton->interactable = true;
    }));
    scoreGainSeq = sequence;

    // The tap comes long after Play has returned. Capturing trackIcon itself with [=] would copy
    // the Transform behind the reference, so the handler holds a Ref to it instead.
    const Ref<Transform> icon = &trackIcon;
    scoreGainClickButton->Bind(On(this, [=, this] { FlyTo(*icon, onComplete); }));
}

void StreakScoreGain::AppendMultiplying(Sequence& sequence, int prize, int multiplier,
                                        StreakMultiplierBoard& board) {
    // A copy does the flying, so the board itself is merely hidden and keeps its place and scale.
    // StopScoreGain destroys the copy.
    boardCopy = &board.GetObject().Copy(&GetObject());
    boardCopy->SetActive(false);
    Transform& copy = boardCopy->GetTransform();
    copy.SetPosition(board.GetTransform().GetPosition());
    const Vector2 size = copy.GetScale();

    // The swap waits for its turn in the sequence: until the prize has appeared, the real board
    // stays visible and the copy hidden.
    sequence.Call(On(board, [this, &board] {
        board.GetObject().SetActive(false);
        boardCopy->SetActive(true);
        boardCopy->Find<StreakMultiplierBoard>()->Celebrate();
    }));
    sequence.Wait(0.6f);
    sequence.Append(Motion::Scale(copy, size * 1.3f, Beat).Ease(Ease::OutCubic));
    sequence.Append(Motion::Scale(copy, size, Beat).Ease(Ease::InCubic));
    // Read before the move is appended, so this is the moment when the flight starts. The two
    // inserted scalings run inside the flight of 0.4 s: the copy swells from 0.06 to 0.23 and
    // shrinks to the size of middlePos2Ref from 0.23 to 0.40, just as it lands.
    const float takeOff = sequence.Duration();
    sequence.Append(
        Motion::Move(copy, middlePos2Ref->GetPosition(), FlightSeconds).Ease(Ease::InCubic));
    sequence.Insert(takeOff + 0.06f, Motion::Scale(copy, size * 1.5f, 0.17f).Ease(Ease::OutCubic));
    sequence.Insert(takeOff + 0.23f,
                    Motion::Scale(copy, middlePos2Ref->GetScale(), 0.17f).Ease(Ease::OutCubic));
    sequence.Call(On(this, [this] {
        boardCopy->SetActive(false);
        PlayFallGroundEffect(rewardNum->GetTransform(), "SFX_PlusTimes");
    }));

    // The hit: the number jumps to 1.8 and settles at 1.3, while the root gives way to 0.9 and
    // then 0.8. They keep these scales until the flight; StopScoreGain resets the number's scale,
    // Play the root's.
    sequence.Append(Motion::Scale(*rewardNum, 1.8f, Beat).Ease(Ease::OutCubic));
    sequence.Join(Motion::Scale(*middleRewardScaleRoot, 0.9f, Beat).Ease(Ease::OutCubic));
    sequence.Call(On(this, [=, this] {
        rewardNum->SetColour(NumberColours[MultiplierToShowIndex(multiplier)]);
        MiddleRefEffect->SetActive(true);
    }));
    sequence.Append(Motion::Scale(*rewardNum, 1.3f, Beat).Ease(Ease::OutCubic));
    sequence.Join(Motion::Scale(*middleRewardScaleRoot, 0.8f, Beat).Ease(Ease::OutCubic));
    // Counts up from the prize to its product: for a prize of 50 and a multiplier of 3, factor 1.5
    // shows 75 and the last step shows 150. The product is taken in double because a float cannot
    // hold every large prize exactly.
    const auto count = [=, this](float factor) {
        rewardNum->SetText(std::to_string(ToInt(RoundHalfEven(prize * double{factor}))));
    };
    sequence.Append(Motion::Number(*this, 1, static_cast<float>(multiplier), 0.4f, On(this, count))
                        .Ease(Ease::OutCubic));
}

void StreakScoreGain::FlyTo(const Transform& trackIcon, const Action<>& onComplete) {
    // Locked first, so that a second tap cannot start another flight.
    scoreGainClickButton->interactable = false;
    for (auto& part : {scoreGainContinueTip, MiddleRefEffect, scoreGainDim}) part->SetActive(false);
    FollowEffect->SetActive(true);

    Sequence flight(*this);
    // Both are inserted at 0 and fly together. The number gets a move of its own, which is why
    // StopScoreGain has to bring it back to numberHome.
    for (const Transform* flyer : {middleRewardScaleRoot.Get(), &rewardNum->GetTransform()}) {
        flight.Insert(
            0, Motion::Move(*flyer, trackIcon.GetPosition(), FlightSeconds).Ease(Ease::InCubic));
        flight.Insert(
            0, Motion::Scale(*flyer, trackIcon.GetScale(), FlightSeconds).Ease(Ease::InCubic));
    }
    // Runs on landing, at 0.4 s. The wait of 0.3 s after it leaves the effect on screen before
    // StopScoreGain hides everything.
    flight.Call(On(trackIcon, [this, &trackIcon] {
        middleRewardScaleRoot->GetObject().SetActive(false);
        rewardNum->GetObject().SetActive(false);
        PlayFallGroundEffect(trackIcon, "SFX_DIAMOND_Hit");
    }));
    flight.Wait(0.3f).OnComplete(On(this, [=, this] {
        // The reset comes before the callback; the other way round it would wipe out a new Play
        // that the callback had started.
        StopScoreGain();
        onComplete();
    }));
    scoreGainSeq = flight;
}

void StreakScoreGain::PlayFallGroundEffect(const Transform& at, const char* sound) {
    // One effect object serves both the multiplier's hit and the landing on the track, so it is
    // moved and restarted each time.
    FallGroundEffect->GetTransform().SetPosition(at.GetPosition());
    Restart(*FallGroundEffect);
    SoundExtension::PlayAudio(sound);
}

void StreakScoreGain::StopScoreGain() {
    scoreGainSeq.Kill();
    if (boardCopy) boardCopy->Destroy();
    scoreGainClickButton->interactable = false;
    for (auto& part : {scoreGainContinueTip, MiddleRefEffect, FallGroundEffect, FollowEffect})
        part->SetActive(false);

    Transform& number = rewardNum->GetTransform();
    // The home is taken on the first call. Play makes that call before it builds any sequence, so
    // no flight has displaced the number yet; later calls put it back there.
    if (!numberHome) numberHome = number.GetLocalPosition();
    number.SetLocalPosition(*numberHome);
    number.SetScale(1);
    number.GetObject().SetActive(false);
    rewardNum->SetColour(NumberColours[0]);
    GetObject().SetActive(false);
}
