// The streak contest's reward track: a line of boats, each with the rewards of one stage. New
// reward score fills the bar, and a boat unloads and leaves for each stage that it completes.
#pragma once

#include "engine/motion/Sequence.h"
#include "events/kit/contest/ContestPopup.h"
#include "events/streak/StreakContestModel.h"

class RectMaskSlider;
class Text;
class UISingleItem;

class StreakContestRewardBoatUnit : public Component {
public:
    Ref<Transform> cargo;  // holds the two rewards
    Ref<UISingleItem> rewardItem, rewardItem2;
    Ref<Transform> rewardRefIdle, rewardRefDisplay;
    Ref<SceneObject> rewardEffect;
    HAS_FIELDS

    void ApplyInfo(const StreakContestRewardConfigData& stage);
    void AlignWith(const Transform& place);
    Sequence Disappear(float seconds);
    void OnRelease();
};

class StreakContestRewardMenu : public ContestPopup {
public:
    Ref<UISingleItem> nextRewardItem, finalRewardItem, finalRewardItem2;
    Ref<RectMaskSlider> slider;
    Ref<Text> scoreText;
    std::vector<Ref<Transform>> boatSamplesRef;  // the places, from the front
    Ref<SceneObject> boatRoot;                   // its first child is the sample of a boat
    HAS_FIELDS

    void OnRelease() override;

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    ContestPhase GetPhase() const override;
    bool IsBusy() const override { return claimSequence.IsRunning(); }
    void OnCloseClicked() override;

private:
    void LaunchBoat(int stageIndex, int place);
    StreakContestRewardBoatUnit& BoatOf(int stageIndex) const;
    void ShowStage(int stageIndex, int score);
    void PlayClaim(int firstStageIndex);
    void AppendSliderLeg(Sequence& claim, int stageIndex, int from, int to);
    void AppendBoatMove(Sequence& claim, int stageIndex);
    void SettleClaim();
    void ShowFinishPanel();

    StreakContestModel::Stages configs;
    std::vector<StreakContestRewardBoatUnit*> boatUnits;
    Tween claimSequence;
};
