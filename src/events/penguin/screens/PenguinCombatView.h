// The main menu during a duel: both penguins with their hit points, and the button that leads to a
// throw. It replays what has happened since the player last looked.
#pragma once

#include "events/penguin/screens/PenguinWidgets.h"

class DelayButton;

class PenguinCombatView : public PenguinPage {
public:
    Ref<PenguinFighter> player, opponent;
    Ref<Transform> startedHitApple;
    Ref<DelayButton> snowBallButton;
    Ref<Text> snowBallScoreText;
    Ref<SceneObject> goMergePromptBox;  // says that the score is too low for a throw
    Ref<DelayButton> goMergeButton;
    HAS_FIELDS

    // With the hit points that the player last saw.
    void ShowObserved();
    void RefreshSnowBallScoreText();
    // From the observed hit points to the real ones. With `forceDieOnZero` a player who is down
    // falls even when the bar showed that already.
    void PlayNpcCatchUp(bool forceDieOnZero, Action<> onComplete);
    // The opponent throws an apple, which knocks the player over when it is `fatal`. The bars stay
    // as they are. Takes the place of a throw that is still on its way.
    void BeginStartedHitFromNpcAttack(bool fatal, Action<> continueStep);
    void ResetStartedHitApple();  // drops that throw, and what would have followed it

    void ShowGoMergeBubble();
    void HideGoMergeBubble();

private:
    struct Hit {
        bool isFatal = false;
        int from = 0, to = 0;  // of the player's bar; equal when it stays
        Action<> done;
    };
    void PlayOpponentAttack(Hit hit);
    void ThrowApple();
    void PlayPlayerHitAfterApple();

    std::optional<Hit> pendingHit;  // until the apple lands
    bool isAppleThrown = false;
};
