// The prize of the running duel with its multiplier. After a win the multiplier jumps onto the
// prize, and the prize bursts into pieces that fly to the reward track. It only shows.
#pragma once

#include "engine/motion/Sequence.h"
#include "events/penguin/screens/PenguinWidgets.h"

class PenguinPrizePanel : public PenguinPage {
public:
    Ref<Transform> unfinishedMark, finishedMark;
    Ref<Image> rewardFlyIcon;
    Ref<Text> roundRewardScoreText;
    std::vector<Ref<SceneObject>> infoRewardMultiplierBgs, multiplierBacks;  // by multiplier
    Ref<Transform> multiplierFlyRef;
    Ref<Image> multiplyFocusMask;  // darkens all behind the panel
    Ref<SceneObject> chestCanClaimEffect, fallGroundEffect, infoRewardBackEffect;
    HAS_FIELDS

    void RestoreUnfinishedRewardVisual(int multiplier, int score);
    // At a round's start, a multiplier above 1 draws the eye.
    void PlayInfoRewardBackPunch(int multiplier);
    void PlayVictoryRewardSequence(int multiplier, int baseScore, const Transform& target,
                                   Action<> onComplete);

private:
    void AppendMultiplying(Sequence& sequence, int multiplier, int baseScore);
    void FlyPieces(const Transform& target, const Action<>& onComplete);
    void AnimateInfoMarksToFinished();
};
