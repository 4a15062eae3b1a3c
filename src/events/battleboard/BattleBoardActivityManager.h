// The battle board: an enemy stands above the board for up to seven phases. Each hit drops props, and
// the one that takes its last hit point brings a gift. The event is dormant: it has no dates, no
// entrance, and nothing in the game earns its props or hits.
#pragma once

#include "engine/base/Geometry.h"
#include "events/kit/edition/EditionManager.h"
#include "framework/core/Singleton.h"

struct BattleBoardActivityInfo;
struct BattleBoardActivityModelData;
struct BattleBoardScheduleInfo;

class BattleBoardActivityManager : public EditionManager,
                                   public Singleton<BattleBoardActivityManager> {
public:
    static constexpr int MAX_PHASE = 7;

    BattleBoardActivityManager();
    const BattleBoardActivityModelData& Data() const { return data; }
    // The current or the recorded edition; null without one.
    const BattleBoardScheduleInfo* RecentScheduleInfo() const;
    std::vector<ActivityBoardKind::Cell> FirstCells() const;

    // ---- Waiting props
    // The energy that the next prop costs, and its level.
    Vector2Int GetNextEnergyCostVector2Int() const;
    void SetNextEnergyTotalAndAmount(Vector2Int costAndLevel);
    void SetEnergyIndex(int costsDrawn);
    void SetRestEnergyToGetANewProp(int energy);
    void AddActivityBoardNewPropToListTail(int propID, int times);
    // The first prop of the main series; nothing without a current edition.
    void AddActivityBoardNewProp_DefaultID(int times);
    void AddActivityBoardNewPropToListFront(int propID);
    // Takes one of that id out of the queue; false when none waits.
    bool TakeWaiting(int propID);
    int GetNewPropNum() override;
    std::optional<MergeItemData> GetFirstNewProp() override;
    void RemoveFirstNewProp() override;

    // ---- The enemy
    int PhaseID() const;
    // Its last phase is over.
    bool IsBeaten() const;
    // True the first time in a phase.
    bool TakeEnterAnim();
    void DealDamage(int damage);
    // Takes the placeholders of what the last hits have won and not dropped yet.
    std::vector<int> GetPendingHitRewardList();
    // Once the enemy has no hit point left: goes on to the next phase and returns the gift, a prop,
    // which waits in the queue from now on; 0 for a phase without one.
    std::optional<int> TryEnterNextPhase();
    float GetActivityProgress() const override;

    // ---- The pack
    int NormalPackCode() const;
    // 1 for the sale offer, 2 for a normal one, 0 when the free copy was claimed.
    void NotePack(int taken);

    Rewards GetActivityNotClaimedRewardList() override;

private:
    const EditionRow* FindRow(int activityID) const override;
    const EditionRow* FindCurrentRow() const override;
    void OnStart(const EditionRow& edition) override;
    void OnEnd() override;
    const BattleBoardActivityInfo* Phase() const;
    void StartPhase(int phaseID);
    Rewards FreePackCopy() const;
    bool IsPhaseWon() const;  // its gift is still to come
    int GiftOfPhase() const;  // 0 without one
    std::vector<int> PropsToCome() const;

    BattleBoardActivityModelData& data;
};
