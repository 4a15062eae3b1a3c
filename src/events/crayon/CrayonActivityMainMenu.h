// The screen of the crayon picture. Each time it opens its bar catches up with the score, and every
// stage that is ready is filled and drawn in front of the player. The tenth shows the reward, and
// then the end menu.
#pragma once

#include <vector>

#include "ui/popups/Popup.h"

class CrayonPicture;
class LocalizedText;
class RectMaskSlider;
class Text;
class UISingleItem;

class CrayonActivityMainMenu : public Popup {
public:
    Ref<CrayonPicture> picture;
    Ref<RectMaskSlider> progressRectSlider;
    Ref<Text> progressText;
    Ref<Text> stageText;
    std::vector<Ref<UISingleItem>> rewardItems;
    Ref<DelayButton> goButton;
    // Says where crayons come from; any touch closes it.
    Ref<DelayButton> tokenInfoButton;
    Ref<Transform> tokenInfoPromptBox;
    // What the tutorial points at.
    Ref<Transform> crayonGuideTokenInfoFocusRect, crayonGuideFinalRewardFocusRect,
        crayonGuideFullIllustrationFocusRect;
    HAS_FIELDS

    void OpenTokenInfoPrompt(bool atOnce);
    void CloseTokenInfoPrompt();

    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override {}

    void ShowRewards();
    void ShowStage();
    void ShowScore(int score);
    void RunBar(int fromScore, int toScore, Action<> arrived);

    void StartOpenPresentation();
    void PlayStage();
    void AfterStageDrawn();
    void PresentFinalReward();
    void FinishOpenPresentation();

    bool isTouchClosingPrompt = false;  // then the click that it ends with opens none
};
