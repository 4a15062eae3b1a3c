// GameManager::MergeTask: the player's orders. Knows which are current, which are finished and
// which may come next; what an order asks and pays stands in its row (DTMergeTaskData).
#pragma once

#include <vector>

#include "engine/base/SlotMap.h"
#include "engine/base/SlotSet.h"
#include "framework/core/GameManager.h"

struct MergeTaskData;

class MergeTaskComponent : public GameFrameworkComponent {
public:
    void TakeSlot() override { GameManager::Take(GameManager::MergeTask, this); }

    // Reads the lists from the save and loads the rows that the player is about to need.
    void Initialize();

    // The one accepted last comes first.
    const std::vector<int>& GetCurrentMergeTaskIds() const { return currentMergeTaskIds; }
    int GetCurrentMergeTaskCount() const { return static_cast<int>(currentMergeTaskIds.size()); }
    const SlotSet<int>& GetFinishedMergeTaskIds() const { return finishedMergeTaskIds; }
    // The row of any order; none for one that nobody knows.
    const MergeTaskData* GetRow(int id) const;

    // Neither current nor finished, with all done that must come before them.
    std::vector<int> GetAcceptableMergeTaskIds() const;
    // Makes them current, as far as there is room.
    void AcceptMergeTasks(const std::vector<int>& ids);
    // The player has all that it asks for.
    bool CheckMergeTaskCanFinish(int id) const;
    void FinishMergeTask(int id);

    // Orders come in waves, and each wave pays a reward.
    std::vector<int> GetCurrentSingleWaveTasks() const;
    std::vector<int> GetTargetSingleWaveTasks(int waveIndex) const;
    // What is shown of the orders to come.
    std::vector<int> GetPreviewMergeTaskIDList() const;

    // Returns the orders that it has marked as finished.
    std::vector<int> DEBUG_SetMergeTaskIdToBeginingOfTargetSingleWaveIndex(int waveIndex);

private:
    void RestoreFromPlayerData();
    void PreloadChunksFromProgress() const;
    void RebuildAcceptableTaskSet();
    bool IsCurrent(int id) const;
    void OfferIfOpen(int id);
    void Withdraw(int id);
    void MarkFinished(int id);
    void SaveCurrentMergeTaskIds() const;
    void SaveFinishedMergeTaskIds() const;

    std::vector<int> currentMergeTaskIds;
    SlotSet<int> finishedMergeTaskIds;
    SlotSet<int> acceptableTaskIds;
};
