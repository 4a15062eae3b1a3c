// The streak contest's small screens: its button on the map, its card in the order bar, its end.
#pragma once

#include "events/kit/contest/ContestEntrances.h"
#include "events/kit/contest/ContestPopup.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class ContestFarewell;
class Skeleton;

class StreakContestEntrance : public ContestEntrance {
public:
    Ref<SceneObject> alertObj;  // the next round can be started
    HAS_FIELDS

    void OnInit() override;
    std::int64_t EndTime() const override;
    void OnButtonClicked() override;
    void UpdateObj() override;

protected:
    ContestPhase GetPhase() const override;
    bool HasRoundToShow() const override;
};

// Points and rank while a round runs; between rounds its mascot sleeps.
class StreakContestMergeBarUnit : public ContestBarUnit {
public:
    Ref<Skeleton> mascot;
    Ref<SceneObject> rankRoot;
    Ref<Text> rankText;
    HAS_FIELDS

    void OnSpawn(const Value& unitData) override;
    void OnTopBarActivityRewardHit() override;

protected:
    CommonEventType StatusEvent() const override {
        return CommonEventType::StreakContestStatusChange;
    }
    bool IsRunning() const override;
    std::optional<std::int64_t> EndTime() const override;
    std::string TokenIcon() const override { return "ItemAtlas[10801]"; }
    ContestPhase GetPhase() const override;
    void Refresh(bool skipAnim) override;
    void OnButtonClick() override;

private:
    std::string mascotMood;  // the clip that it was last given
};

// Closing it, in whatever way, closes the contest for good.
class StreakContestEndMenu : public ContestPopup {
public:
    Ref<ContestFarewell> farewell;
    Ref<DelayButton> confirmButton;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
};

class StreakContestTutorial : public ActivityTutorialBase {};
