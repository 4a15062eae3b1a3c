// The screen of the merge masters: the podium, and the ranking below it. Opening it joins the
// event, and ends a round whose time is over. A player who cannot join yet sees it behind a lock.
// With the user data `true` it ends the round at once, on the last rank.
#pragma once

#include <vector>

#include "events/kit/contest/ContestPopup.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class MergeMastersRankList;
class MergeMastersTopThreePlayer;
class Skeleton;

class MergeMastersMainMenu : public ContestPopup {
public:
    Ref<SceneObject> lockRoot;
    Ref<DelayButton> goButton, goButtonInLockRoot, forceEndButton;
    Ref<SceneObject> redPoint;
    std::vector<Ref<MergeMastersTopThreePlayer>> topThreePlayers;
    Ref<Skeleton> podiumAnimation;
    Ref<Transform> playerEffect;  // sparkles on the player's place of the podium
    Ref<MergeMastersRankList> rankList;
    HAS_FIELDS

    void RefreshOnForceEndButtonStatus();
    void EnternalEndThisRound();  // by force
    void OnShowInit() override;
    void OnRelease() override;

private:
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override;
    bool IsBusy() const override { return isEnding; }
    void FillRanking();
    void PresentRanking();
    void ShowRewardsOf(int rank, const Transform& chest);
    void PlayEnterAnim();
    void OnPodiumStands();
    void OnForceEndButtonClicked();
    void ConcludeRound();  // if its time is over
    void EndThisRound(bool isForced);
    void OnRewardsTaken();

    bool inPreview = false;
    bool animLock = true;  // until the podium stands
    bool isRankingFinal = false;
    bool forceEndMergeMasters = false;
    bool isEnding = false;
};

class MergeMastersTutorial : public ActivityTutorialBase {};
