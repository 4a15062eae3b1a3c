// The reward track under the main menu: a bar that scrolls, with a node for each stage. Every
// stage takes an equal share of the bar, whatever it costs.
#pragma once

#include "events/penguin/DTPenguinContest.h"
#include "events/penguin/screens/PenguinWidgets.h"
#include "ui/effects/TimedEffect.h"
#include "ui/widgets/ImageSlot.h"

class GroupAlpha;
class ScrollView;

class PenguinContestRewardStageNode : public Component {
public:
    Ref<Image> rewardIcon;
    Ref<Text> rewardNumText, progressText;
    Ref<SceneObject> divider;
    Ref<GroupAlpha> canvasGroup;
    HAS_FIELDS

    void Apply(const PenguinContestRewardConfigData& stage, bool isLastStage);
    void SetClaimed(bool isClaimed);

private:
    ImageSlot icon;
};

class PenguinContestProgressBar : public PenguinPage {
public:
    Ref<ScrollView> scrollRect;
    Ref<Transform> trackFill, trackBg;
    Ref<SceneObject> stageRoot;    // its first child is the sample of a node
    Ref<Transform> indicatorRoot;  // where won score lands
    Ref<SceneObject> landingEffect;
    Ref<Text> currentScoreText;
    HAS_FIELDS

    static float GetFillNormalized(const PenguinStages& stages, float score);

    void OnInit();
    void ShowScore(float score);
    // Scrolls to the saved score, and then claims what that has reached.
    void RefreshOnScoreChanged();
    void PlayScoreRise(int fromScore, int toScore, Action<> onComplete);

private:
    PenguinStages stageConfigs;
    std::vector<PenguinContestRewardStageNode*> stageNodes;
    TimedEffect landing;
};
