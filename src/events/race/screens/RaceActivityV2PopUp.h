// The running round: five riders on their lanes. They ride from where the player last saw them to
// where they are now, also while the popup stays open; a round that is decided is then shown, paid
// and left.
#pragma once

#include "events/kit/contest/ContestPopup.h"
#include "ui/effects/TimedEffect.h"

class LocalizedText;
class RaceActivityV2HistoricRankRoot;
class RaceActivityV2SingleTrack;
class RaceActivityV2TrackChestAndEffectRoot;
class Skeleton;
class Text;

class RaceActivityV2PopUp : public ContestPopup {
public:
    Ref<LocalizedText> titleLocalize, bottomRoundTextLocalize, targetInfoLocalize;
    Ref<Text> targetText;
    Ref<RaceActivityV2HistoricRankRoot> historicRankRoot;
    std::vector<Ref<RaceActivityV2SingleTrack>> tracks;
    std::vector<Ref<RaceActivityV2TrackChestAndEffectRoot>> rankChests;  // the first rank's first
    Ref<Skeleton> finishLine;
    Ref<SceneObject> victoryInfo, failInfo, finishedInfo;
    Ref<Transform> bottomRoundBackTrans;
    Ref<SceneObject> crackParticle;
    HAS_FIELDS

    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

protected:
    void OnOpen(const Value& userData) override;
    bool IsBusy() const override { return animationsRunning > 0 || waitingForResultAnim; }
    ContestPhase GetPhase() const override;

private:
    void FillTracks(int total);
    void OnYachetAnimFinished();
    void OnRankImgAnimFinished();
    void HintAtFirstPrize();
    void ShowItemPromptBox(int trackIndex);
    void CheckRoundFinished();

    int animationsRunning = 0;  // of the riders, then of the chests
    bool waitingForResultAnim = false;
    Living hint;  // ends with the first touch, so that the player's own prompt stays
    TimedEffect goalEffect;
};
