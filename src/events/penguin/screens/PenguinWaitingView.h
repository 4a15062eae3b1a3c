// The main menu between two duels: the player's penguin waits beside the prize of the next round.
// After a settlement it shows how the multiplier has changed.
#pragma once

#include "events/penguin/screens/PenguinWidgets.h"
#include "ui/effects/TimedEffect.h"

class DelayButton;

class PenguinWaitingView : public PenguinPage {
public:
    Ref<Skeleton> waitPlayerSkeleton;
    Ref<Transform> promptBoxInfo, infoBubble;
    Ref<DelayButton> promptInfoButton;  // toggles the bubble
    Ref<Text> multiplyText, promptScoreText;
    std::vector<Ref<SceneObject>> multipleBgByMultiplier;
    std::vector<Ref<Transform>> bubbleMultiplierMarks;
    Ref<Skeleton> bubbleMultiplierArrow;
    Ref<SceneObject> promptInfoEffect;
    Ref<Transform> victoryHintRef, failHintRef;
    Ref<DelayButton> startButton;
    Ref<MatchingSpinner> spinner;
    Ref<SceneObject> matchMask;
    Ref<Transform> waitToStartedLoadingIcon;
    HAS_FIELDS

    // `wonMultiplier`: that of the round which was just won, else 0. `walksIn`: after a settlement.
    void PlayWaitOpenIntro(int wonMultiplier, bool walksIn);
    // The start button spins, then a cover says that an opponent is looked for.
    void PlayMatching(Action<> onReadyToSwitch);

    void PauseMatchSpin();  // the start button's mark stops where it is

    void WhenDisabled() override { intro.End(); }

private:
    void ApplyPromptMultiplier(int multiplier, int rewardScore);
    void ApplyBubbleMultiplierScales(int multiplier, bool instant);
    void ShowWaitOpenPiece(Transform& piece);
    void ChangeMultiplier(bool isUpgrade, int multiplier, int rewardScore, const Action<>& hint);

    FormShowing intro;
    TimedEffect promptEffect;
};
