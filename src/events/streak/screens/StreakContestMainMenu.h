// The running streak round: a lane for each racer, the prizes of the ranks, the multiplier and the
// way to the next reward. Opened on a decided round, it plays the result, settles it and leaves.
// Its user data is `true` when the round has just begun; the racers then come in one by one.
#pragma once

#include "events/kit/contest/ContestPopup.h"

class LocalizedText;
class RectMaskSlider;
class Skeleton;
class StreakContestSingleTrack;
class StreakMultiplierBoard;
class StreakScoreGain;
class Text;
class UISingleItem;

class StreakContestMainMenu : public ContestPopup {
public:
    static constexpr float ObservedRefreshInterval = 120;

    Ref<DelayButton> rewardButton;
    Ref<Text> TargetText;
    Ref<SceneObject> targetRoot;
    Ref<LocalizedText> targetInfoLocalize;
    Ref<SceneObject> trackGrid;  // its first child is the sample of a lane
    Ref<SceneObject> layerRoot;  // backdrops for five, four and three lanes
    std::vector<Ref<SceneObject>> rewardNumberRoots;
    std::vector<Ref<Text>> rewardNumTexts;
    std::vector<Ref<StreakMultiplierBoard>> multiplierShows;
    Ref<RectMaskSlider> progressSlider;
    Ref<Text> progressText;
    Ref<UISingleItem> progressReward;
    Ref<Transform> progressIconRef;
    Ref<Skeleton> winLane;
    Ref<SceneObject> victoryInfo, failInfo, CrashEffect;
    Ref<StreakScoreGain> scoreGainRoot;
    Ref<Transform> mergeGuide1Ref, mergeGuide2Ref, mergeGuide3Ref, mergeGuide4Ref;
    HAS_FIELDS

    void OnPopUpAnimCompleted() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

    void DebugForceRefresh();
    void DebugForceFailSettle();

protected:
    void OnOpen(const Value& userData) override;
    ContestPhase GetPhase() const override;
    bool IsBusy() const override { return RoundEnd; }

private:
    void InitTracks();
    void ShowTracksObserved();
    void RefreshAllTracksFromData();
    void RefreshRoundInfo();
    void RefreshPlayerProgress(bool animated);
    void ContestGuides();
    float PlayPlayerAvatarAppears();  // returns how long it takes
    void PlayRoundEnd();
    void PlayWinLane(bool hasWon);
    void OnContestCompleted();
    void LeaveAfterContest(bool openReward);

    std::vector<StreakContestSingleTrack*> tracks;  // one for each racer
    int playerTrackIndex = 0;
    bool RoundEnd = false, hasResultBegun = false;
    bool playAvatarAppear = false;
    float stayElapsed = 0;
};
