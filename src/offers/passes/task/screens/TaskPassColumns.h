// The rows of the task pass's list: one for each level, and the endless chest at the end.
#pragma once

#include "engine/data/Fields.h"
#include "offers/passes/columns/PassLevelColumn.h"
#include "offers/passes/columns/PooledColumn.h"

class DelayButton;
class SceneObject;
class Skeleton;
class TaskPassMainMenuV2;
class TaskPassPointBar;
struct TaskPassLevelData;

class TaskPassColumnV2 : public PassLevelColumn {
public:
    void OnInit(TaskPassMainMenuV2& menu, const TaskPassLevelData& row);

protected:
    bool IsReached() const override;
    bool IsBought() const override;
    bool IsClaimed(bool premium) const override;
    bool IsMenuBusy() const override;
    void Claim(bool premium) override;
    float ReachSeconds() const override { return 1; }

private:
    Ref<TaskPassMainMenuV2> taskPassMainMenu;
    int level = 0;
};

// The super pass unlocks it; it pays for every level after the last one.
class TaskPassColumnEndlessChestV2 : public PassListColumn {
public:
    static constexpr float Height = 600;

    Ref<SceneObject> desc_NotBuy, desc_AlreadyBuy;
    Ref<Skeleton> chestSkeleton, lockSkeleton;
    Ref<TaskPassPointBar> progressRoot;
    Ref<DelayButton> chestButton;
    HAS_FIELDS

    // The level bar has moved here from the head of the screen.
    static bool IsCounting();
    void OnInit(TaskPassMainMenuV2& menu);
    float RefreshLayout(bool skipAnim) override;
    void OnRelease() override;
    Vector2 HideChestForRewardPanel();  // returns where it stood
    void ResumeChestFromRewardPanel();
    // Claims a chest that is due, then lists what the next one holds.
    void CheckEndlessChestReward();

private:
    void OnChestButtonClicked();

    Ref<TaskPassMainMenuV2> mainMenuCache;
};
