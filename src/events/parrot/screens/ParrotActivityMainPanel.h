// The screen of the hungry chicks. Its bar runs up to the score, and then the stages that are reached
// are claimed. After the last one the chicks come home; a run whose time ran out before that goes
// on to the fail panel.
#pragma once

#include <string>
#include <vector>

#include "ui/popups/Popup.h"
#include "ui/tutorials/ActivityTutorialBase.h"
#include "ui/widgets/ImageSlot.h"

class ParrotBackground;
class ParrotSliderControl;
class StageRewardGroup;
class Text;

class ParrotActivityTutorial : public ActivityTutorialBase {};

class ParrotActivityMainPanel : public Popup {
public:
    Ref<DelayButton> okBtn;
    Ref<ParrotBackground> parrotBackground;
    Ref<ParrotSliderControl> parrotSliderControl;
    // Around the bar: a copy of the template for each stage.
    Ref<SceneObject> rewardAreaRoot;
    Ref<StageRewardGroup> rewardBubbleTemplate;
    // The current stage, and what takes its place after the last one.
    Ref<Transform> scoreBoardTransform, winningBoardTransform;
    Ref<Image> scoreIcon;
    Ref<Text> scoreText;
    Ref<StageRewardGroup> stageRewardGroup;
    std::string badEndingPanel;
    HAS_FIELDS

    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override {}

    void BuildRewardArea();
    void ShowCurrentStage();
    void ShowReward();
    void OnRewardTaken();
    void ShowVictory();

    ImageSlot tokenPicture;
};
