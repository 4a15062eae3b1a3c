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

private:
    void PlayOpponentAttack(int from, int to, Action<> done);
    void PlayPlayerHitAfterApple(int from, int to, const Action<>& done);
};
