// The ways into the penguin contest: its button on the map and its card in the order bar.
#pragma once

#include "engine/motion/Tween.h"
#include "events/kit/orderbar/ProgressBarUnit.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"

class MergeTaskUnitConfirmButtonV2;
class Skeleton;

class PenguinContestEntrance : public GeneralMapTopEntrance {
public:
    Ref<SceneObject> lastChanceGO, alertObj;
    Ref<Skeleton> playerSkeleton;
    HAS_FIELDS

    void OnInit() override;
    std::int64_t EndTime() const override;
    void OnButtonClicked() override;
    void OnCountdownOver() override { UpdateObj(); }
    void UpdateObj() override;
};

// Before a duel it invites; during one it shows the score toward a throw and both sides' hit points.
class PenguinContestEntranceUnit : public ProgressBarUnit {
public:
    Ref<SceneObject> hpBackRoot, lastChanceInfo;
    Ref<RectMaskSlider> playerFill, npcFill;
    Ref<Text> playerHpText, npcHpText;
    Ref<MergeTaskUnitConfirmButtonV2> goButton;
    Ref<Skeleton> playerSkeleton;
    HAS_FIELDS

    void OnSpawn(const Value& unitData) override;
    void OnUnspawn() override;
    void OnTopBarActivityRewardHit() override;

protected:
    CommonEventType StatusEvent() const override {
        return CommonEventType::PenguinContestStatusChange;
    }
    bool IsRunning() const override;
    std::optional<std::int64_t> EndTime() const override;
    std::string TokenIcon() const override { return "ItemAtlas[10901]"; }
    void Refresh(bool skipAnim) override;
    void OnButtonClick() override;
    void OnCountdownOver() override { Refresh(true); }

private:
    void RefreshHp();
    void ShowPlayerHp(float hp);

    float displayedPlayerHp = -1;  // -1: nothing is shown yet
    Tween playerHpTween;
};
