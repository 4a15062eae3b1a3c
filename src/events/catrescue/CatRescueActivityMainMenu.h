// The screen of the cat rescue: the cat in its tree above the list of stages. It plays the score
// that was earned since the last visit: tokens rain into the bowl, the bars fill and passed stages
// are ticked off and paid. After the last stage the finish menu follows.
#pragma once

#include "events/kit/panels/EXCVStyleStageRewardPanel.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class CatRescueActivityBowl;
class Skeleton;
class Text;
struct LadderStatus;

class CatRescueActivityTutorial : public ActivityTutorialBase {};

class CatRescueActivityMainMenu : public EXCVStyleStageRewardPanel {
public:
    Ref<EasyProgressBar> curStageProgressBar;
    Ref<Text> currStageProgressBarText, currStageNumText;
    Ref<Text> completedText;  // in place of the score
    Ref<Transform> scrollViewRoot;
    // The list scrolls so that the top of its bar stays at the height of the second.
    Ref<Transform> focusPoint, focusPointPerferredPosYRef;
    Ref<CatRescueActivityBowl> bowl;
    Ref<Skeleton> cat;
    HAS_FIELDS

    void OnRelease() override;

private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    std::int64_t EndTime() const override;
    float GetStagePercentage() const override;
    int TotalStage() const override;
    std::vector<MergeItemData> GetStageRewards(int stage) const override;
    float RewardSpace() const override { return 170; }

    void ShowStage(int stage, int score, bool isComplete = false);
    void MarkPassed(int stage, bool animate);
    void TryAlignContent();

    void UpdateScoreData();
    void WakeCat();
    void OnNewStagePercentageUpdate(float percentage);
    void OnNewStagePercentageFinish();

    int currStageInAnim = 0;
};
