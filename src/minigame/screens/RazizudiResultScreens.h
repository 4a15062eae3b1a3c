// The panels after a campaign level. Each has one way on, its button or the back key, and calls its
// opener once it has closed.
#pragma once

#include <vector>

#include "minigame/screens/RazizudiLaunchArgs.h"
#include "ui/popups/Popup.h"

class Skeleton;
class Text;

// Offers the next level if that can be played, and the way back otherwise.
class RazizudiWinMenu : public Popup {
public:
    Ref<Skeleton> winSkeleton;
    Ref<Transform> titleRoot, skeletonBackParticle;
    Ref<DelayButton> actionButton;
    Ref<SceneObject> winNextLevelInfo, winContinueInfo, crackParticle;
    HAS_FIELDS

    void OnShowInit() override;

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override { HideThisForm(wayOn); }
    void OnWinInCompleted();

    Action<> wayOn;
};

class RazizudiFailMenu : public Popup {
public:
    Ref<Transform> titleRoot, catsNumBackImg;
    Ref<Text> catsNumText;
    Ref<DelayButton> replayButton;
    HAS_FIELDS

    void OnShowInit() override;

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override { HideThisForm(replay); }

    Action<> replay;
};
