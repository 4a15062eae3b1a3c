/*
 * Runs one play of a level and tells listeners what happens. The loaders all go through
 * BeginLevel, which stores the level and calls Restart; a retry calls Restart alone. Moves check
 * CanInteract or IsOver first, then change the cells and announce it, so a finished game ignores
 * them. Cats arrive through PutCat, which detects the win, and misses through ApplyWrongPlacement,
 * which detects the loss.
 */
#include "minigame/rules/RazizudiGame.h"

#include <algorithm>

#include "minigame/banks/RazizudiCampaign.h"
#include "minigame/banks/RazizudiLevelBank.h"

using State = RazizudiCellState;

void RazizudiGame::LoadLevel(int index) {
    BeginLevel(RazizudiPlayMode::Legacy, index, RazizudiLevelBank::Instance().Get(index), -1);
}

void RazizudiGame::LoadCampaignLevel(int number, RazizudiPuzzleLevel puzzle, int prefillCellIndex) {
    // Campaign numbers count from 1, the stored index from 0: level 5 is kept as 4, and
    // GetCampaignLevel adds the 1 back.
    BeginLevel(RazizudiPlayMode::Campaign, number - 1, std::move(puzzle), prefillCellIndex);
}

void RazizudiGame::LoadTutorialLevel(RazizudiPuzzleLevel puzzle) {
    BeginLevel(RazizudiPlayMode::Tutorial, 0, std::move(puzzle), -1);
}

void RazizudiGame::ResetCurrentLevel() {
    // Set here and cleared in BeginLevel, so it lasts through further retries until another level
    // is loaded.
    usedRetryThisLevel = playMode == RazizudiPlayMode::Campaign;
    Restart();
}

void RazizudiGame::NextLevel() {
    if (playMode != RazizudiPlayMode::Campaign) return;
    const int number = GetCampaignLevel() + 1;
    if (number > RazizudiCampaign::GetMaxConfiguredLevel()) return;
    RazizudiCampaignLevel next = RazizudiCampaign::ResolveLevel(number);
    LoadCampaignLevel(number, std::move(next.Puzzle), next.PrefillCellIndex);
}

void RazizudiGame::BeginLevel(RazizudiPlayMode mode, int index, RazizudiPuzzleLevel puzzle,
                              int prefill) {
    playMode = mode;
    levelIndex = index;
    level = std::move(puzzle);
    prefillCell = prefill;
    usedRetryThisLevel = false;
    Restart();
}

void RazizudiGame::Restart() {
    hearts = MaxHearts;
    isWon = false;
    cells.assign(level.CellCount(), State::Empty);
    // Needs the new hearts, isWon and cells, since CanInteract reads all three. It also turns away
    // the -1 that stands for no given cat.
    if (CanInteract(prefillCell)) cells[prefillCell] = State::Cat;
    StateChanged();
}

bool RazizudiGame::TryMark(int index) {
    return TryChange(index, State::Empty, State::Marked);
}

bool RazizudiGame::TryUnmark(int index) {
    return TryChange(index, State::Marked, State::Empty);
}

// Sends one StateChanged for the whole batch, or none if no cell changed. A repeated index is
// skipped, being already marked.
void RazizudiGame::TryMarkIndices(const std::vector<int>& indices) {
    bool hasChanged = false;
    for (const int index : indices) {
        if (!CanInteract(index) || cells[index] != State::Empty) continue;
        cells[index] = State::Marked;
        hasChanged = true;
    }
    if (hasChanged) StateChanged();
}

bool RazizudiGame::TryClearCellForHint(int index) {
    // The second attempt runs only if the first fails, so listeners hear of one change at most.
    return TryChange(index, State::WrongMarked, State::Empty) || TryUnmark(index);
}

bool RazizudiGame::TryChange(int index, State from, State to) {
    if (!CanInteract(index) || cells[index] != from) return false;
    cells[index] = to;
    StateChanged();
    return true;
}

bool RazizudiGame::TryPlaceCat(int index) {
    if (!CanInteract(index) || !CanAttemptCatPlacement(cells[index])) return false;
    // Both tests are needed: a cell may clash with no placed cat and still not belong to the
    // solution, which costs a heart too.
    if (IsPlacementValid(index) && level.IsSolutionCell(index)) {
        PutCat(index);
    } else {
        ApplyWrongPlacement(index);
    }
    return true;
}

std::optional<int> RazizudiGame::TryRevealCat() {
    if (IsOver()) return std::nullopt;
    // Follows the order of the solution and overwrites whatever mark the cell has, at no cost in
    // hearts.
    for (const int index : level.Solution) {
        if (cells[index] == State::Cat) continue;
        PutCat(index);
        return index;
    }
    return std::nullopt;
}

void RazizudiGame::PutCat(int index) {
    cells[index] = State::Cat;
    // Settled before the listeners are called, so that they already see the game as over.
    isWon = PlacedCatCount() == level.Size();
    if (isWon) LevelCompleted();
    StateChanged();
}

void RazizudiGame::ApplyWrongPlacement(int index) {
    // May be None, when the cell breaks no rule against the present cats but is not in the
    // solution.
    const RazizudiRuleType rule = RazizudiRuleViolation::Classify(level, cells, index);
    cells[index] = State::WrongMarked;
    --hearts;
    WrongPlacement(index, rule);
    StateChanged();
    if (IsFailed()) LevelFailed();
}

int RazizudiGame::GetCampaignLevel() const {
    return playMode == RazizudiPlayMode::Campaign ? levelIndex + 1 : 0;
}

int RazizudiGame::PlacedCatCount() const {
    return static_cast<int>(std::count(cells.begin(), cells.end(), State::Cat));
}

bool RazizudiGame::CanInteract(int index) const {
    return !IsOver() && index >= 0 && index < std::ssize(cells);
}

// Looks at placed cats only, not at the solution. The index isn't checked here, so it must lie on
// the board.
bool RazizudiGame::IsPlacementValid(int index) const {
    return RazizudiRuleViolation::Classify(level, cells, index) == RazizudiRuleType::None;
}

bool RazizudiGame::CanAttemptCatPlacement(State state) {
    // A wrong mark refuses another attempt, so the same mistake can't cost a second heart until
    // the mark is cleared.
    return state == State::Empty || state == State::Marked;
}
