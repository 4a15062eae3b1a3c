// The ways into the penguin contest: its button on the map and its card in the order bar.
#pragma once

#include "engine/motion/Tween.h"
#include "events/kit/contest/ContestEntrances.h"

class MergeTaskUnitConfirmButtonV2;
class Skeleton;

class PenguinContestEntrance : public ContestEntrance {
public:
    Ref<SceneObject> alertObj;
    Ref<Skeleton> playerSkeleton;
    HAS_FIELDS

    void OnInit() override;
    std::int64_t EndTime() const override;
    void OnButtonClicked() override;
    void UpdateObj() override;

protected:
    ContestPhase GetPhase() const override;
    bool HasRoundToShow() const override;
};

// Before a duel it invites; during one it shows the score toward a throw and both sides' hit points.
class PenguinContestEntranceUnit : public ContestBarUnit {
public:
    Ref<SceneObject> hpBackRoot;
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
    ContestPhase GetPhase() const override;
    void Refresh(bool skipAnim) override;
    void OnButtonClick() override;

private:
    void RefreshHp();
    void ShowPlayerHp(float hp);

    float displayedPlayerHp = -1;  // -1: nothing is shown yet
    Tween playerHpTween;
};
