// The two ways into the ranking, from the map and from the order bar. Both show the player's rank,
// and move the rivals on whenever one of them is due.
#pragma once

#include <vector>

#include "merge/orders/units/MergeBarUnit.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"

class Image;
class Text;

class MergeMastersMapTopEntrance : public GeneralMapTopEntrance {
public:
    Ref<Text> rankText;
    Ref<SceneObject> redPoint;
    HAS_FIELDS

    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    std::int64_t EndTime() const override;
    void OnButtonClicked() override;
    void OnCountdownOver() override;
    void UpdateObj() override;

private:
    std::int64_t nextUpdateTimeCache = 0;
};

class MergeMastersMergeTopBarUnit : public MergeBarUnit {
public:
    Ref<DelayButton> button;
    Ref<CountdownTimer> countDownTimer;
    Ref<Text> scoreText, rankText;
    std::vector<Ref<Image>> rewardImgs;  // they fly in when an order pays points
    Ref<Transform> flyRewardTo;
    Ref<SceneObject> redPoint;
    HAS_FIELDS

    void OnSpawn(const Value& unitData) override;
    void OnUpdate(float deltaTime, float realElapseSeconds) override;
    void OnUnspawn() override;
    void ShowRewardFlyIn(Vector2 worldPosition) override;

private:
    void Refresh();
    void RefreshScore();
    void OnCountdownOver();

    int currScoreDisplayed = 0;
    Tween countUp;
    std::int64_t nextUpdateTimeCache = 0;
};
