// The running boost: the levels from the trigger to the target, the player's portrait on the last
// one reached, the reward and the time left. It plays the steps that were reached since it was last
// seen; after the last one it hands over to the chest.
#pragma once

#include <vector>

#include "rewards/panels/ChestScreens.h"
#include "ui/popups/Popup.h"

class GroupAlpha;
class HeadPortrait;
class RewardPreviewer;
class SceneObject;
class Skeleton;
class SmallBoardBoostV2ItemSlot;
class Text;

class SmallBoardBoostV2MainPanel : public Popup {
public:
    Ref<DelayButton> closeButton2;
    std::vector<Ref<SmallBoardBoostV2ItemSlot>> itemSlots;  // three; a short boost skips the middle
    Ref<SmallBoardBoostV2ItemSlot> animSlot;                // flies to the host's level bar
    Ref<GroupAlpha> rootCG;                                 // all but `animSlot`
    Ref<RewardPreviewer> rewardPreviewer;
    Ref<HeadPortrait> headPortrait;
    Ref<Skeleton> stepBar;  // idle0, idle1, action1 to action3; each action has the event "step"
    Ref<Text> countdownFollowerMinuteText, countdownFollowerSecondText;
    Ref<SceneObject> timeLeftRoot;  // has no place in a boost that is won
    HAS_FIELDS

    // For the host, after a start or a success: `attachment` is the widget in its level bar.
    // `closed` runs when the panel has hidden, or cannot be shown.
    static void Open(Ref<Transform> attachment, Action<> closed = {});
    // From now on the panel closes by letting the target fly there.
    void SetPlayBoostStartAnim(Ref<Transform> target) { boostStartAnimTarget = target; }

    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnTimeOver() override;

private:
    void LayOutSlots();
    void PlayBoostStepAnim();
    // From one slot position to another, and then `next`.
    void PlayStep(const char* clip, int indexFrom, int indexTo, Action<> next);
    void OnStepBarAnimEvent(int indexFrom, int indexTo);
    void MovePortraitToTarget(int position);
    void TryClaimBoostReward();
    void PlayBoostStartAnim();
    void CopyCountdown();

    Ref<Transform> boostStartAnimTarget;
    int stepCount = 0;
    float followerTimer = 0;
};

// The chest that a boost's reward comes out of.
class SmallBoardBoostV2RewardPanel : public ClaimChestPanel {
public:
    SmallBoardBoostV2RewardPanel();

private:
    void Enter() override;
};
