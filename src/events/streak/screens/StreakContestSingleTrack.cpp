/*
 * Draws the lane of one racer, turning points into a number of stacked pieces with a bubble of
 * points on top. Setup empties the lane and fixes the target; SetProgress then compares the new
 * number of pieces with the old one, shows the old pieces at once, brings in the new ones one
 * after another and rolls the bubble up with them. A racer that arrives in an animated change gets
 * the win display after the rise. One holder owns all the tweens, so Setup and disabling can end
 * them together.
 */
#include "events/streak/screens/StreakContestSingleTrack.h"

#include "engine/base/Numbers.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "framework/sound/SoundExtension.h"

FIELDS_OF_AFTER(StreakContestSingleTrack, RacerBadge, stageImages, selfPanel, normalPanel,
                playerBack, bubble, winBg, RowSkeleton, Fireworks, FireworkWin, ExitEffect,
                avatarRoot)

namespace {
constexpr float AppearDuration = 0.35f, AppearStagger = 0.08f;
constexpr float FireworkAfterRiseDelay = 1;
constexpr float BubbleAboveTop = 2;
}  // namespace

// Rounds down: with 10 pieces and a target of 30, 29 points give 9 pieces and 30 give 10. The
// product is 64 bits wide so that it can't overflow. The target must be above 0, which Setup
// ensures for the lane's own.
int StreakContestSingleTrack::CalcShouldActivate(int points, int target, int pieces) {
    return static_cast<int>(std::int64_t{std::clamp(points, 0, target)} * pieces / target);
}

int StreakContestSingleTrack::PiecesFor(int points) const {
    return CalcShouldActivate(points, totalProgress, static_cast<int>(stageImages.size()));
}

float StreakContestSingleTrack::GetRiseEndDelayTo(int points) const {
    // Counts from the pieces that stand now. Three new ones take 0.4 + 2 * 0.08 + 0.35 = 0.91
    // seconds.
    const int steps = PiecesFor(points) - activatedCount;
    if (steps < 1) return 0;
    return RiseStartDelay + AppearStagger * static_cast<float>(steps - 1) + AppearDuration;
}

void StreakContestSingleTrack::Setup(int target, bool isPlayersLane) {
    // Running tweens must end first, or they would go on changing the lane after it has been
    // emptied.
    motions.End();
    totalProgress = std::max(target, 1);
    currentProgress = activatedCount = 0;
    riseEndDelay = 0;
    isPlayer = isPlayersLane;

    selfPanel->SetActive(isPlayer);
    playerBack->SetActive(isPlayer);
    normalPanel->SetActive(!isPlayer);
    avatarRoot->GetObject().SetActive(true);
    avatarRoot->alpha = 1;
    avatarRoot->GetTransform().SetScale(1);
    for (auto& effect : {winBg, Fireworks, FireworkWin, ExitEffect}) effect->SetActive(false);
    bubble->GetObject().SetActive(false);
    for (int i = 0; i < std::ssize(stageImages); ++i) SetPiece(i, false);
}

void StreakContestSingleTrack::SetPiece(int index, bool isShown) {
    Image& piece = *stageImages[index];
    piece.GetObject().SetActive(isShown);
    // Hidden pieces rest at scale 0 and alpha 0, which is where the tweens of PlayPieceAppear
    // begin.
    piece.GetTransform().SetScale(isShown ? 1 : 0);
    piece.SetAlpha(isShown ? 1 : 0);
}

void StreakContestSingleTrack::SetProgress(int points, bool animated, bool playFalldownSe) {
    // The old score and count are saved, and the delay is worked out, before the fields change,
    // since all of them describe the step from old to new.
    const int from = currentProgress, before = activatedCount;
    riseEndDelay = animated ? GetRiseEndDelayTo(points) : 0;
    currentProgress = std::clamp(points, 0, totalProgress);
    activatedCount = PiecesFor(points);

    for (int i = 0; i < std::ssize(stageImages); ++i) {
        const bool comesIn = animated && i >= before && i < activatedCount;
        // A piece that comes in is hidden first, ready for its tween. Pieces above the new count
        // are hidden too, so a lower score takes them away at once.
        SetPiece(i, i < activatedCount && !comesIn);
        if (comesIn)
            PlayPieceAppear(i, RiseStartDelay + AppearStagger * static_cast<float>(i - before),
                            playFalldownSe);
    }
    // Without a new piece there is no rise, even in an animated change: the bubble jumps to the
    // new points, or stays hidden while the lane has no piece.
    if (riseEndDelay > 0) {
        RollScore(from, activatedCount - before);
    } else if (activatedCount > 0) {
        PlaceBubble(TopOf(activatedCount), currentProgress);
    } else {
        bubble->GetObject().SetActive(false);
    }

    // Holds only for an animated change that crosses the target; the win background then waits for
    // the last piece. A change without animation shows the background at once, without the effects
    // of ShowWin.
    const bool arrivesNow = animated && from < totalProgress && IsCompleted();
    winBg->SetActive(IsCompleted() && !arrivesNow);
    if (arrivesNow)
        motions.Own(Sequence(*this)
                        .Wait(riseEndDelay)
                        .Call(On(this, &StreakContestSingleTrack::ShowWin))
                        .Unscaled());
}

void StreakContestSingleTrack::PlayPieceAppear(int index, float delay, bool playFalldownSe) {
    Image& piece = *stageImages[index];
    piece.GetObject().SetActive(true);
    motions.Own(Motion::Fade(piece, 1, AppearDuration).Delay(delay));
    Tween grow =
        motions.Own(Motion::Scale(piece, 1, AppearDuration).Ease(Ease::OutBack).Delay(delay));
    // Tied to the start of the delayed tween, so that the sounds are staggered like the pieces.
    if (playFalldownSe) grow.OnStart([] { SoundExtension::PlayAudio("falldownSE"); });
}

void StreakContestSingleTrack::RollScore(int from, int steps) {
    // `activatedCount` is already the new count, so taking off the steps gives the old height.
    const float startY = TopOf(activatedCount - steps), endY = TopOf(activatedCount);
    const auto show = [=, this](float part) {
        PlaceBubble(Between(startY, endY, part),
                    ToInt(RoundHalfEven(Between<double>(from, currentProgress, part))));
    };
    // Places the bubble at the old score right away, as the roll itself starts only after the
    // wait.
    show(0);
    Restart(*Fireworks);

    // The roll spans the time from the first piece's start to the last one's, 0.16 seconds for
    // three pieces. For a single piece that would be 0, so the piece's own 0.35 is used.
    const float seconds =
        steps > 1 ? AppearStagger * static_cast<float>(steps - 1) : AppearDuration;
    Sequence roll(*this);
    roll.Wait(RiseStartDelay)
        .Append(Motion::Number(*this, 0, 1, seconds, On(this, show)).Ease(Ease::Linear));
    roll.Wait(FireworkAfterRiseDelay).Call(On(this, [this] { Fireworks->SetActive(false); }));
    motions.Own(roll);
}

// The upper edge of so many pads; without any, the lower edge of the first.
float StreakContestSingleTrack::TopOf(int pieces) const {
    // With 0 pieces the first one still serves as the measure, so the lane needs at least one
    // image; `at` throws otherwise.
    const Transform& piece = stageImages.at(std::max(pieces - 1, 0))->GetTransform();
    const Rect edges = piece.GetRect();
    return piece.GetLocalPosition().y + (pieces > 0 ? edges.Top() : edges.y) + BubbleAboveTop;
}

void StreakContestSingleTrack::PlaceBubble(float y, int points) {
    bubble->GetObject().SetActive(true);
    bubble->Show(isPlayer, points);
    bubble->GetTransform().SetLocalPosition({0, y});
}

void StreakContestSingleTrack::ShowWin() {
    winBg->SetActive(true);
    RowSkeleton->PlayClip("idle", true);
    Restart(*FireworkWin);
}

void StreakContestSingleTrack::ReplayWinFx() {
    if (!isPlayer && IsCompleted()) Restart(*FireworkWin);
}

void StreakContestSingleTrack::PlayExitAndHideStages() {
    if (isPlayer) return;
    // Setup sets the count back to 0, so it is saved for placing the effect.
    const int pieces = activatedCount;
    Setup(totalProgress, false);
    avatarRoot->GetObject().SetActive(false);
    if (pieces == 0) return;
    // The effect plays at the middle piece, or the lower of the two middle ones: 5 pieces give
    // index 2, 4 give index 1.
    ExitEffect->GetTransform().SetPosition(
        stageImages[(pieces - 1) / 2]->GetTransform().GetPosition());
    ExitEffect->SetActive(true);
}

void StreakContestSingleTrack::PrepareAvatarAppear() {
    // Has to come after Setup, which restores full alpha and scale, and before PlayAvatarAppear,
    // which animates from these values.
    avatarRoot->alpha = 0;
    avatarRoot->GetTransform().SetScale(0.6f);
}

void StreakContestSingleTrack::PlayAvatarAppear(float delay) {
    // The fade takes 0.5 seconds and so ends after the scaling, which takes 0.35.
    motions.Own(Motion::Fade(*avatarRoot, 1, 0.5f).Delay(delay));
    motions.Own(
        Motion::Scale(*avatarRoot, 1, AvatarAppearDuration).Ease(Ease::OutBack).Delay(delay));
}
