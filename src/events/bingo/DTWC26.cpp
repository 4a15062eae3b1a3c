#include "events/bingo/DTWC26.h"

#include <set>
#include <stdexcept>

#include "engine/base/Lists.h"
#include "events/bingo/WC26ActivityModel.h"
#include "events/kit/draws/TableRows.h"
#include "framework/core/Log.h"
#include "framework/util/Split.h"
#include "framework/util/WholeNumber.h"
#include "merge/orders/DTMergeTaskData.h"
#include "tables/items/LazyItems.h"
#include "tables/reading/WeightedPick.h"

namespace {
constexpr int DynamicStageCount = 3;

template <class... Args>
void LogBadSequence(const std::string& pattern, const Args&... arguments) {
    Log::Error("Error in WC26FlipBingoFlipSequence : " + pattern, arguments...);
}

// Empty, with the reason logged, unless the row names every cell of its grid once.
std::vector<int> ParseCells(const WC26FlipBingoFlipSequence& row) {
    const int id = row.sequenceID;
    if (!FlipBingoGridSize::IsValid(row.gridSize)) {
        LogBadSequence("gridSize={0} out of range, sequenceID={1}", row.gridSize, id);
        return {};
    }
    if (row.cellIndexString.empty()) {
        LogBadSequence("empty cellIndexString, sequenceID={0}", id);
        return {};
    }
    const int cellCount = row.gridSize * row.gridSize;
    const int length = static_cast<int>(std::ranges::count(row.cellIndexString, ';')) + 1;
    if (length != cellCount) {
        LogBadSequence("cellIndexString length={0} expected={1}, sequenceID={2}", length, cellCount,
                       id);
        return {};
    }
    std::vector<int> cells;
    for (const std::string_view piece : Split(row.cellIndexString, ';')) {
        const int cell = ReadWholeNumberOr(piece, -1);
        if (cell < 0 || cell >= cellCount) {
            LogBadSequence("invalid cellIndex '{0}' at step {1}, sequenceID={2}",
                           std::string(piece), static_cast<int>(cells.size()), id);
            return {};
        }
        if (Contains(cells, cell)) {
            LogBadSequence("duplicated cellIndex={0}, sequenceID={1}", cell, id);
            return {};
        }
        cells.push_back(cell);
    }
    return cells;
}

template <class Map>
const typename Map::mapped_type* ValueAt(const Map& map, const typename Map::key_type& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}
}  // namespace

std::vector<MergeItemData> WC26FlipBingoLineReward::GetPackRewardsForTier(int tier) const {
    return ItemsOf(tier == 2 ? packRewardString2 : packRewardString1);
}

const DTWC26::Index& DTWC26::PrepareData() const {
    if (!index) {
        index.emplace();
        CheckSchedules();
        IndexStages();
        IndexSequences();
        IndexRatios();
    }
    return *index;
}

void DTWC26::CheckSchedules() const {
    std::set<int> ids;
    for (const WC26ActivitySchedule& row : wc26ActivitySchedules) {
        if (row.scheduleID < 1) {
            Log::Error(
                "Error in WC26ActivitySchedule : scheduleID must be > 0 (0 reserved for unset save "
                "data), got {0}",
                row.scheduleID);
        } else if (!ids.insert(row.scheduleID).second) {
            Log::Error("Error in WC26ActivitySchedule : Duplicated schedule ID");
        }
    }
}

void DTWC26::IndexStages() const {
    for (std::size_t place = 0; place < wc26FlipBingoStages.size(); ++place) {
        const WC26FlipBingoStage& row = wc26FlipBingoStages[place];
        if (!FlipBingoGridSize::IsValid(row.gridSize))
            Log::Error(
                "Error in WC26FlipBingoStage : gridSize={0} out of range [{1},{2}], infoID={3} "
                "stageIndex={4}",
                row.gridSize, FlipBingoGridSize::Min, FlipBingoGridSize::Max, row.infoID,
                row.stageIndex);
        if (!index->stages.emplace(StageKey{row.infoID, row.stageIndex}, place).second)
            Log::Error("Error in WC26FlipBingoStage : Duplicated infoID={0} stageIndex={1}",
                       row.infoID, row.stageIndex);
    }
}

void DTWC26::IndexSequences() const {
    for (const WC26FlipBingoFlipSequence& row : wc26FlipBingoFlipSequences) {
        if (row.sequenceID < 1) {
            LogBadSequence("sequenceID must be > 0, got {0}", row.sequenceID);
        } else if (index->sequenceCells.contains(row.sequenceID)) {
            LogBadSequence("Duplicated sequenceID={0}", row.sequenceID);
        } else if (std::vector<int> cells = ParseCells(row); !cells.empty()) {
            index->sequenceCells[row.sequenceID] = std::move(cells);
            if (row.weight >= 1) index->poolOfGridSize[row.gridSize].push_back(row);
        }
    }
}

void DTWC26::IndexRatios() const {
    if (wc26MergeTaskScoreRatios.empty()) return;
    const std::string fault = "Error in WC26MergeTaskScoreRatio : ";
    for (const WC26MergeTaskScoreRatio& row : wc26MergeTaskScoreRatios) {
        if (row.isMergeMasters != 0) {
            if (index->mergeMastersRatio) Log::Error(fault + "Duplicated isMergeMasters row");
            index->mergeMastersRatio = row.scoreRatio;
        } else if (row.tier < 1) {
            Log::Error(fault + "tier must be > 0 when isMergeMasters=0, got tier={0}", row.tier);
        } else if (!index->ratioOfTier.emplace(row.tier, row.scoreRatio).second) {
            Log::Error(fault + "Duplicated tier={0}", row.tier);
        }
    }
    if (!index->mergeMastersRatio)
        Log::Error(fault + "Missing isMergeMasters=1 row for merge masters tasks");
}

const WC26ActivitySchedule& DTWC26::DynamicSchedule() const {
    dynamicSchedule.MakePersonal(
        WC26ActivityModel::Instance().Data.dynamicScheduleStartDayTimestamp);
    dynamicSchedule.flipBingoStageCount = DynamicStageCount;
    return dynamicSchedule;
}

const WC26ActivitySchedule* DTWC26::GetWC26ActivitySchedule(int scheduleID) const {
    PrepareData();
    if (scheduleID == GameConfig::DynamicActivityScheduleID) return &DynamicSchedule();
    if (scheduleID < 1) return nullptr;
    return RowWithId<WC26ActivitySchedule>(wc26ActivitySchedules, &WC26ActivitySchedule::scheduleID,
                                           scheduleID);
}

const WC26ActivitySchedule* DTWC26::GetCurrentActivitySchedule() const {
    PrepareData();
    if (DynamicSchedule().RunsNow()) return &dynamicSchedule;
    for (const WC26ActivitySchedule& row : wc26ActivitySchedules)
        if (row.scheduleID > 0 && row.RunsNow()) return &row;
    return nullptr;
}

const WC26FlipBingoStage* DTWC26::GetWC26FlipBingoStage(int infoID, int stageIndex) const {
    const std::size_t* place = ValueAt(PrepareData().stages, {infoID, stageIndex});
    return place ? &wc26FlipBingoStages.at(*place) : nullptr;
}

const WC26FlipBingoLineReward* DTWC26::GetWC26FlipBingoLineReward(int infoID, int stageIndex,
                                                                  int lineId) const {
    for (const WC26FlipBingoLineReward& row : wc26FlipBingoLineRewards)
        if (row.infoID == infoID && row.stageIndex == stageIndex && row.lineId == lineId)
            return &row;
    return nullptr;
}

const std::vector<int>* DTWC26::GetFlipSequenceCellIndices(int sequenceID) const {
    return ValueAt(PrepareData().sequenceCells, sequenceID);
}

int DTWC26::PickRandomFlipSequenceID(int gridSize, int excludedID) const {
    const auto* pool = ValueAt(PrepareData().poolOfGridSize, gridSize);
    if (!pool) {
        Log::Error("WC26 PickRandomFlipSequenceID : no pool for gridSize={0}", gridSize);
        return 0;
    }
    std::vector<int> weights;
    for (const auto& row : *pool) weights.push_back(row.sequenceID == excludedID ? 0 : row.weight);
    return (*pool)[WeightedPick::Fair(weights)].sequenceID;
}

float DTWC26::GetMergeTaskScoreRatio(int orderID) const {
    const Index& known = PrepareData();
    if (DTMergeTaskData::TaskIsMergeMastersTask(orderID)) {
        if (!known.mergeMastersRatio)
            Log::Error(
                "WC26 GetMergeTaskScoreRatio : merge masters ratio not configured, fallback 1");
        return known.mergeMastersRatio.value_or(1);
    }
    const PlayerActivityTier* row = TableOrEmpty<DTPlayerActivityTier>().GetTierForTask(orderID);
    const int tier = row ? row->tier : 0;
    if (const float* ratio = ValueAt(known.ratioOfTier, tier)) return *ratio;
    Log::Error("WC26 GetMergeTaskScoreRatio : missing ratio for tier={0}, fallback 1", tier);
    return 1;
}
