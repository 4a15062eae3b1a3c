// The table of the flip bingo: when it runs, its cards and their rewards, the orders in which cells
// turn, and how many tokens an order pays. Bad rows are logged at the first lookup and skipped.
//
// WC26 is the summer of sports of 2026: the bingo of the sports day and the team rank, the Village
// Cup.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "events/bingo/FlipBingoGrid.h"
#include "events/kit/ladder/MapEventSchedule.h"
#include "tables/items/LazyItems.h"

struct WC26ActivitySchedule : MapEventSchedule {
    int series = 0;  // which block of stage sets it plays; see DTWC26::MakeInfoID
    int flipBingoStageCount = 0;
    FIELDS_AFTER(WC26ActivitySchedule, MapEventSchedule, series, flipBingoStageCount)
};

struct WC26FlipBingoStage {
    int infoID = 0;      // its stage set
    int stageIndex = 0;  // from 0
    int gridSize = 0;
    std::string pictureTextureAddress;
    std::string fullClearRewardString;
    int storedCellCount = 0;  // part of the record; CellCount() holds
    FIELDS(WC26FlipBingoStage, infoID, stageIndex, gridSize, pictureTextureAddress,
           fullClearRewardString, storedCellCount | Named("CellCount"))

    int CellCount() const { return gridSize < 1 ? 0 : gridSize * gridSize; }
    int LineCount() const { return gridSize < 1 ? 0 : FlipBingoLineIds::GetLineCount(gridSize); }
    const std::vector<MergeItemData>& FullClearRewards() const {
        return rewards.Of(fullClearRewardString);
    }

private:
    LazyItems rewards;
};

struct WC26FlipBingoLineReward {
    int infoID = 0, stageIndex = 0, lineId = 0;
    std::string rewardString;
    std::string packRewardString1, packRewardString2;  // with the stage's pack, by its price tier
    FIELDS(WC26FlipBingoLineReward, infoID, stageIndex, lineId, rewardString, packRewardString1,
           packRewardString2)

    const std::vector<MergeItemData>& Rewards() const { return rewards.Of(rewardString); }
    std::vector<MergeItemData> GetPackRewardsForTier(int tier) const;

private:
    LazyItems rewards;
};

struct WC26FlipBingoFlipSequence {
    int sequenceID = 0;
    int gridSize = 0;
    int weight = 0;               // below 1 it is never picked
    std::string cellIndexString;  // every cell once: "4;0;8;..."
    FIELDS(WC26FlipBingoFlipSequence, sequenceID, gridSize, weight, cellIndexString)
};

struct WC26MergeTaskScoreRatio {
    int tier = 0;
    int isMergeMasters = 0;  // not 0: the one row for the orders of that event
    float scoreRatio = 0;
    FIELDS(WC26MergeTaskScoreRatio, tier, isMergeMasters, scoreRatio)
};

// Its lookups answer null when there is no such row.
struct DTWC26 {
    static constexpr int InfoIDSeriesMultiplier = 100;

    std::vector<WC26ActivitySchedule> wc26ActivitySchedules;
    std::vector<WC26FlipBingoStage> wc26FlipBingoStages;
    std::vector<WC26FlipBingoLineReward> wc26FlipBingoLineRewards;
    std::vector<WC26FlipBingoFlipSequence> wc26FlipBingoFlipSequences;
    std::vector<WC26MergeTaskScoreRatio> wc26MergeTaskScoreRatios;
    FIELDS(DTWC26, wc26ActivitySchedules, wc26FlipBingoStages, wc26FlipBingoLineRewards,
           wc26FlipBingoFlipSequences, wc26MergeTaskScoreRatios)

    static int MakeInfoID(int series, int tierPart) {
        return tierPart + series * InfoIDSeriesMultiplier;
    }

    // Both know the player's personal window of 24 hours, whose start WC26ActivityModel keeps.
    const WC26ActivitySchedule* GetWC26ActivitySchedule(int scheduleID) const;
    const WC26ActivitySchedule* GetCurrentActivitySchedule() const;

    const WC26FlipBingoStage* GetWC26FlipBingoStage(int infoID, int stageIndex) const;
    const WC26FlipBingoLineReward* GetWC26FlipBingoLineReward(int infoID, int stageIndex,
                                                              int lineId) const;
    const std::vector<int>* GetFlipSequenceCellIndices(int sequenceID) const;
    // By weight, and `excludedID` only when there is no other; 0 when the size has no sequence.
    int PickRandomFlipSequenceID(int gridSize, int excludedID) const;
    // Tokens for each point of the order's score.
    float GetMergeTaskScoreRatio(int orderID) const;

private:
    using StageKey = std::pair<int, int>;  // info id and stage index
    struct Index {
        std::map<StageKey, std::size_t> stages;  // places in the list
        std::map<int, std::vector<int>> sequenceCells;
        std::map<int, std::vector<WC26FlipBingoFlipSequence>> poolOfGridSize;
        std::map<int, float> ratioOfTier;
        std::optional<float> mergeMastersRatio;
    };

    const Index& PrepareData() const;
    void CheckSchedules() const;
    void IndexStages() const;
    void IndexSequences() const;
    void IndexRatios() const;
    const WC26ActivitySchedule& DynamicSchedule() const;

    mutable std::optional<Index> index;
    mutable WC26ActivitySchedule dynamicSchedule;
};
