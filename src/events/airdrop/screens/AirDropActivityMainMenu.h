// The air drop's main popup. It lets the score rise, and then claims each milestone that is reached;
// until that is done it cannot be closed. Closing it starts the drops.
#pragma once

#include <vector>

#include "events/kit/draws/LingeringPopup.h"

class AirDropActivityMainMenuHeliRoot;
class AirDropMilestoneView;
class DelayButton;
class RectMaskSlider;
class Text;
class Transform;

class AirDropActivityMainMenu : public LingeringPopup {
public:
    Ref<DelayButton> confirmButton, tokenButton, heliDetailPromptBoxFullScreenCloseButton;
    std::vector<Ref<AirDropMilestoneView>> milestones;
    Ref<RectMaskSlider> progressSlider;
    Ref<Text> progressText;
    Ref<Transform> textPromptBox_TokenInfo;
    Ref<AirDropActivityMainMenuHeliRoot> heliRoot;
    Ref<Transform> airDropGuideStep2FocusRect1, airDropGuideStep2FocusRect2;
    float scoreRiseDuration = 1;
    HAS_FIELDS

    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;

private:
    void BindMilestone(int tier);
    void HideDetailBoxes();
    void ShowScore(int score);
    void Refresh();
    void RaiseScore();
    void ClaimNextMilestone();

    bool openSequenceRunning = false;
    int shownScore = 0;
    bool isTouchClosingPrompt = false;  // then the click that it ends with opens none
};
