// A round as five tracks, each with the chest of its racer's rank. The first time, the racers
// gather before they go to their tracks. They walk on also while the menu stays open. Here a
// finished round is paid.
#pragma once

#include "events/kit/contest/ContestChestPanel.h"
#include "events/kit/contest/ContestPopup.h"
#include "events/kit/contest/Contests.h"
#include "events/stagecompetition/screens/StageCompActivityJumpStageRoot.h"

class GroupAlpha;
class LocalizedText;

class StageCompActivityPlayerTrack : public Component {
public:
    Ref<Transform> blueArrow, redArrow;  // a rival's and the player's; they grow with the points
    Ref<Transform> headPortraitMinRef, headPortraitMaxRef;
    Ref<PointsBubble> pointBubble;
    std::vector<Ref<SceneObject>> chests;  // by rank
    Ref<DelayButton> rankButton;
    Ref<SceneObject> notPossibleMark;  // a rival has taken this chest
    HAS_FIELDS

    void Init(const StageCompActivityPlayerData& hiker, bool roundIsFinished);
    // Puts the arrow, and the face that rides on it, at so many points.
    void ShowPoints(float points, Transform& portrait);
    // At the gathering, arrow and points come out once a face has arrived on the track.
    void SetScaleOfPoints(float scale);
    void PlayArrival(FormShowing& showing, float delay);
    Vector2 PlaceOf(float points) const;  // in the menu
};

class StageCompActivityMainMenu : public ContestPopup {
public:
    Ref<DelayButton> confirmButton;
    Ref<LocalizedText> goalLocalize;
    std::vector<Ref<StageCompActivityPlayerTrack>> tracks;
    std::vector<Ref<StageCompActivityHeadPortrait>> headPortraits;
    Ref<GroupAlpha> playerGatherRoot;
    Ref<Skeleton> gatherScene;
    std::vector<Ref<Transform>> gatherSpots;
    Ref<Transform> chestTrail;  // leads to the best chest left, the first time
    Ref<SceneObject> firstPlaceEffect;
    HAS_FIELDS

    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    bool IsBusy() const override { return isPlaying; }
    void OnCloseClicked() override;

private:
    void FillTracks();
    void PlayGathering();
    void OnGatherRootAnimFinished();
    void PlayTracks();
    void OnTracksPlayed();
    void ShowPrizeOf(std::size_t track);
    void ShowBestPrizeLeft();

    std::vector<StageCompActivityPlayerData> hikers;  // as they are shown
    Contests::RefreshTimer refreshTimer{10};
    bool isPlaying = false, playedGatherAnim = false;
};

// It jumps from the end of the player's track.
class StageCompChestRewardPanel : public ContestChestPanel {
public:
    static inline Vector2 chestStartPos;

    StageCompChestRewardPanel() : ContestChestPanel(0.8f, 1) {}

protected:
    int ChestIndex() const override;
    Vector2 StartPosition() const override { return chestStartPos; }
};
