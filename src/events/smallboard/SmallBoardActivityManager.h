// The small board: energy that is spent on the main board earns props of level 1, and the player
// merges them up one chain. Higher levels drop rewards.
#pragma once

#include "events/kit/edition/EditionManager.h"
#include "framework/core/Singleton.h"

struct SmallBoardActivityModelData;

class SmallBoardActivityManager : public EditionManager,
                                  public Singleton<SmallBoardActivityManager> {
public:
    SmallBoardActivityManager();

    // What the next prop costs, drawn anew.
    int GetNextEnergyCostInt() const;
    // True when the spend earned a prop; never more than one.
    bool ConsumeEnergy(Vector2 worldPosition, int energy);
    void AddActivityBoardNewProp(int propID);
    void AddActivityBoardNewProp_DefaultID();
    int GetNewPropNum() override;
    std::optional<MergeItemData> GetFirstNewProp() override;
    void RemoveFirstNewProp() override;

    int BasePropID() const;
    std::vector<ActivityBoardKind::Cell> FirstCells() const;
    // A prop has appeared on the board. True for one of the chain that is new in this edition.
    bool RecordSmallBoardActivityPropEverGet(int propID);

    Rewards GetActivityNotClaimedRewardList() override;
    void OnStoryTold() override;

private:
    const EditionRow* FindRow(int activityID) const override;
    const EditionRow* FindCurrentRow() const override;
    void OnStart(const EditionRow& edition) override;
    void OnEnd() override;
    // The waiting props, with those of an old save among them.
    std::vector<int>& Waiting();

    SmallBoardActivityModelData& data;
};
