// The current card: turning its cells, and paying its lines and its chest.
#include <iterator>
#include <numeric>

#include "engine/base/Chance.h"
#include "engine/base/Lists.h"
#include "events/bingo/WC26ActivityModel.h"
#include "events/kit/board/BoardReport.h"
#include "framework/core/Log.h"
#include "player/items/Summed.h"
#include "rewards/RewardManager.h"

// Needs the entry of the current stage, from which the grid size comes. It does not save;
// StartNewSchedule and TryAdvanceToNextRound do that once their other changes are made.
void WC26ActivityModel::ResetBoardStateForCurrentRound() {
    Data.revealedCellIndices.clear();
    Data.claimedLineIds.clear();
    Data.claimedPackLineIds.clear();
    Data.fullClearRewardClaimed = false;
    PickFlipSequenceForCurrentStage();
}

void WC26ActivityModel::PickFlipSequenceForCurrentStage() {
    // Cleared first, so a failed draw leaves no sequence of an earlier card behind. The last
    // picked id keeps its value in that case.
    Data.flipSequenceID = Data.flipSequenceStep = 0;
    const int gridSize = GridSize();
    if (gridSize < 1) return;
    const int id =
        ActivityDataTable().PickRandomFlipSequenceID(gridSize, Data.lastPickedFlipSequenceID);
    if (id < 1)
        return Log::Error("WC26 PickFlipSequence failed: gridSize={0} stage={1}", gridSize,
                          Data.stage);
    Data.flipSequenceID = Data.lastPickedFlipSequenceID = id;
}

// Null when the table has no sequence for this card.
const std::vector<int>* WC26ActivityModel::EnsureFlipSequenceSelected() {
    const DTWC26& table = ActivityDataTable();
    const std::vector<int>* chosen = table.GetFlipSequenceCellIndices(Data.flipSequenceID);
    // A sequence fits only if it has as many entries as the card has cells. The row is not tested
    // for null: TryFlipRandomCells comes here after finding a face-down cell, which takes a row.
    if (chosen && std::ssize(*chosen) == CurrentStageRow()->CellCount()) return chosen;
    PickFlipSequenceForCurrentStage();
    return table.GetFlipSequenceCellIndices(Data.flipSequenceID);
}

std::vector<int> WC26ActivityModel::UnrevealedCells() {
    const WC26FlipBingoStage* row = CurrentStageRow();
    std::vector<int> cells;
    for (int cell = 0; row && cell < row->CellCount(); ++cell)
        if (!IsCellRevealed(cell)) cells.push_back(cell);
    return cells;
}

bool WC26ActivityModel::HasFlipActionAvailable() {
    return ActivityStarted() && Data.tokenCount >= TokenCostPerFlip && GetUnrevealedCellCount() > 0;
}

std::vector<int> WC26ActivityModel::TryFlipRandomCells(int count) {
    // With 5 asked for and 3 cells left, 3 are turned. RandomCells relies on this cap, as it would
    // otherwise draw from an empty list.
    count = std::min(count, GetUnrevealedCellCount());
    if (count < 1) return {};
    const std::vector<int>* sequence = EnsureFlipSequenceSelected();
    // Not fatal: the cells are drawn at random instead, so the player can go on.
    if (!sequence) Log::Error("WC26 missing flip sequence id={0}", Data.flipSequenceID);

    const std::vector<int> cells = sequence ? NextCellsOf(*sequence, count) : RandomCells(count);
    for (const int cell : cells) {
        Data.revealedCellIndices.push_back(cell);
        BoardReport::Send("CardFlip_FlipBehavior", {{"StageNum", Data.stage}});
    }
    SaveToLocal();
    return cells;
}

std::vector<int> WC26ActivityModel::NextCellsOf(const std::vector<int>& sequence, int count) {
    std::vector<int> cells;
    while (std::ssize(cells) < count && Data.flipSequenceStep < std::ssize(sequence)) {
        // The step moves past cells that are already turned, which is what allows a sequence to be
        // read again from its start. With {4, 0, 8, 2}, step 1 and cell 0 turned, asking for 2
        // gives 8 and 2 and leaves the step at 4.
        const int cell = sequence[Data.flipSequenceStep++];
        if (!IsCellRevealed(cell)) cells.push_back(cell);
    }
    return cells;
}

std::vector<int> WC26ActivityModel::RandomCells(int count) {
    std::vector<int> left = UnrevealedCells(), cells;
    while (std::ssize(cells) < count) {
        const auto drawn = left.begin() + Chance::Range(0, static_cast<int>(left.size()));
        // Read before the erase, which invalidates the iterator. Removing the cell keeps it from
        // being drawn twice.
        cells.push_back(*drawn);
        left.erase(drawn);
    }
    return cells;
}

std::vector<int> WC26ActivityModel::AllLinesOf(const WC26FlipBingoStage* row) {
    // Line ids have no gaps, so counting up from 0 names them all: on a 3 by 3 grid 0 to 2 are
    // rows, 3 to 5 columns, 6 and 7 the diagonals.
    std::vector<int> lines(row ? row->LineCount() : 0);
    std::iota(lines.begin(), lines.end(), 0);
    return lines;
}

bool WC26ActivityModel::IsLineComplete(int lineId) {
    const std::vector<int> cells = FlipBingoLineIds::GetCellIndices(lineId, GridSize());
    // An id that is no line has no cells, and without the first test it would pass as complete.
    return !cells.empty() && ContainsAll(Data.revealedCellIndices, cells);
}

std::vector<int> WC26ActivityModel::CompleteLinesAmong(const std::vector<int>& lineIds,
                                                       const std::vector<int>& except) {
    std::vector<int> lines;
    // Keeps the order given and lists a line once even if it was passed twice, so it cannot be
    // paid double.
    for (const int line : lineIds)
        if (!Contains(except, line) && IsLineComplete(line)) AddOnce(lines, line);
    return lines;
}

std::vector<int> WC26ActivityModel::GetNewlyCompletedUnclaimedLines() {
    return CompleteLinesAmong(AllLinesOf(CurrentStageRow()), Data.claimedLineIds);
}

bool WC26ActivityModel::TryClaimLineRewardsMerged(const std::vector<int>& lineIds,
                                                  const std::string& source) {
    // The caller's list is filtered again here, so passing incomplete or paid lines does no harm.
    const std::vector<int> due = CompleteLinesAmong(lineIds, Data.claimedLineIds);
    if (due.empty()) return false;
    Items rewards;
    for (const int line : due) {
        // Marked even when the table has no reward for it. Otherwise the line would stay due and
        // IsRoundComplete could not become true.
        Data.claimedLineIds.push_back(line);
        if (auto* row = ActivityDataTable().GetWC26FlipBingoLineReward(InfoID(), Stage(), line)) {
            AddAll(rewards, row->Rewards());
        } else {
            Log::Error("WC26FlipBingo missing line reward infoID={0} stage={1} lineId={2}",
                       InfoID(), Stage(), line);
        }
    }
    // Stored before anything is credited, so the record already shows the lines as paid by then.
    SaveToLocal();
    Credit(Summed(rewards), source);
    // Offers the same lines to the pack. Its result is dropped, since true here means that line
    // rewards were due.
    TryClaimPackLineRewardsMerged(due, source + "_Pack");
    return true;
}

bool WC26ActivityModel::TryClaimFullClearReward(const std::string& source) {
    // AllCellsRevealed is false without a grid, so the row used below cannot be null.
    if (Data.fullClearRewardClaimed || !AllCellsRevealed()) return false;
    Change(Data.fullClearRewardClaimed, true);
    Credit(CurrentStageRow()->FullClearRewards(), source);
    return true;
}

void WC26ActivityModel::Credit(const Items& rewards, const std::string& source) {
    if (!rewards.empty()) RewardManager::Instance().AddNeedGetReward(rewards, source);
}
