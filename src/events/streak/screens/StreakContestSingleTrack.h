// One racer of a streak round: lily pads stack up toward the target, and its points ride on top.
#pragma once

#include "events/kit/contest/ContestWidgets.h"
#include "ui/forms/FormShowing.h"

class GroupAlpha;
class Image;

class StreakContestSingleTrack : public RacerBadge {
public:
    static constexpr float RiseStartDelay = 0.4f;
    static constexpr float AvatarAppearDuration = 0.35f, AvatarAppearStagger = 0.08f;
    static constexpr float ExitEffectDuration = 1;

    std::vector<Ref<Image>> stageImages;     // the lowest first
    Ref<SceneObject> selfPanel, playerBack;  // only on the player's lane
    Ref<SceneObject> normalPanel;            // only on the others
    Ref<PointsBubble> bubble;
    Ref<SceneObject> winBg, Fireworks, FireworkWin, ExitEffect;
    Ref<Skeleton> RowSkeleton;  // on the win background
    Ref<GroupAlpha> avatarRoot;
    HAS_FIELDS

    // Empties the lane.
    void Setup(int target, bool isPlayersLane);
    void SetProgress(int points, bool animated, bool playFalldownSe = false);
    // How long an animated change to these points would take; 0 when no pad is added.
    float GetRiseEndDelayTo(int points) const;
    float RiseEndDelay() const { return riseEndDelay; }
    bool IsCompleted() const { return currentProgress >= totalProgress; }
    // How many of `pieces` stand for these points; the last one only comes at the target.
    static int CalcShouldActivate(int points, int target, int pieces);

    // For rivals, when the player has won: one that is not at the goal leaves, the others cheer.
    void PlayExitAndHideStages();
    void ReplayWinFx();

    void PrepareAvatarAppear();
    void PlayAvatarAppear(float delay);

    void WhenDisabled() override { motions.End(); }

private:
    int PiecesFor(int points) const;
    void SetPiece(int index, bool isShown);
    void PlayPieceAppear(int index, float delay, bool playFalldownSe);
    void RollScore(int from, int steps);
    float TopOf(int pieces) const;
    void PlaceBubble(float y, int points);
    void ShowWin();

    int totalProgress = 1, currentProgress = 0, activatedCount = 0;
    bool isPlayer = false;
    float riseEndDelay = 0;
    FormShowing motions;  // owns the lane's tweens
};
