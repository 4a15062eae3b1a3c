// One play of a level: its cells, three hearts, and whether it is won. A cat stays only on a cell
// of the solution; any other attempt leaves a wrong mark and costs a heart. Nothing here is saved.
#pragma once

#include <optional>

#include "engine/base/Action.h"
#include "engine/base/Listeners.h"
#include "engine/base/Names.h"
#include "minigame/rules/RazizudiRuleViolation.h"

// Legacy: a level of the older bank. Tutorial: the guide level.
#define RAZIZUDI_PLAY_MODES(X) X(Legacy, 0) X(Campaign, 1) X(Tutorial, 2)
NAMED_ENUM(RazizudiPlayMode, RAZIZUDI_PLAY_MODES)

class RazizudiGame {
public:
    static constexpr int MaxHearts = 3;

    // Told inside the call: WrongPlacement, StateChanged, LevelFailed; but LevelCompleted before
    // the StateChanged of the last cat.
    Listeners<> StateChanged, LevelCompleted, LevelFailed;
    Listeners<int, RazizudiRuleType> WrongPlacement;

    // Each begins with a clean board. Those that ask a bank throw when it cannot give the level.
    void LoadLevel(int levelIndex);
    void LoadCampaignLevel(int number, RazizudiPuzzleLevel puzzle, int prefillCellIndex);
    void LoadTutorialLevel(RazizudiPuzzleLevel puzzle);
    void ResetCurrentLevel();
    void NextLevel();  // nothing after the campaign's last level, or outside the campaign

    // The moves. True means that a cell has changed, also into a wrong mark.
    bool TryMark(int index);
    bool TryUnmark(int index);
    void TryMarkIndices(const std::vector<int>& indices);
    bool TryClearCellForHint(int index);  // either kind of mark; no heart comes back
    bool TryPlaceCat(int index);
    std::optional<int> TryRevealCat();  // the topmost missing cat; returns its cell

    const RazizudiPuzzleLevel& GetLevel() const { return level; }
    RazizudiPlayMode GetPlayMode() const { return playMode; }
    int GetLevelIndex() const { return levelIndex; }
    int GetCampaignLevel() const;  // from 1; 0 in other modes
    bool UsedRetryThisLevel() const { return usedRetryThisLevel; }

    const RazizudiCells& GetCells() const { return cells; }
    RazizudiCellState GetCellState(int index) const { return cells.at(index); }
    int GetHearts() const { return hearts; }
    bool IsWon() const { return isWon; }
    bool IsFailed() const { return hearts < 1 && !isWon; }
    bool IsOver() const { return isWon || hearts < 1; }
    int TotalCatCount() const { return static_cast<int>(level.Solution.size()); }
    int PlacedCatCount() const;
    bool CanInteract(int index) const;
    bool CanRevealCat() const { return !IsOver() && PlacedCatCount() < TotalCatCount(); }
    bool IsPlacementValid(int index) const;
    static bool CanAttemptCatPlacement(RazizudiCellState state);

private:
    void BeginLevel(RazizudiPlayMode mode, int index, RazizudiPuzzleLevel puzzle, int prefill);
    void Restart();
    bool TryChange(int index, RazizudiCellState from, RazizudiCellState to);
    void PutCat(int index);
    void ApplyWrongPlacement(int index);

    RazizudiPuzzleLevel level;
    RazizudiPlayMode playMode = RazizudiPlayMode::Legacy;
    int levelIndex = 0;
    int prefillCell = -1;
    bool usedRetryThisLevel = false;
    int hearts = MaxHearts;
    bool isWon = false;
    RazizudiCells cells;
};
