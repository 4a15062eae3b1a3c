// Notes how a level is played, for gestures of praise over well-found cats. No rule awards one at
// present, so ResolveDoubleTap always answers None.
#pragma once

#include <algorithm>
#include <set>

#include "minigame/rules/RazizudiPuzzleLevel.h"

enum class RazizudiEncouragementType { None = 0, Like = 1, Clap = 2, BlowTrumpet = 3 };
// How a correct cat came about.
enum class RazizudiEncouragementTrigger { PlayerDoubleTap = 0, Locate = 1, HintR1Apply = 2 };

struct RazizudiEncouragementDecision {
    bool ShouldPlay = false;
    RazizudiEncouragementType Type = RazizudiEncouragementType::None;
};

class RazizudiEncouragementSession {
public:
    float InGameSeconds = 0;   // while nothing covered the board
    float LastCatSeconds = 0;  // when the last correct cat came
    bool HasSeenFirstCat = false;

    // For a new level; a given cat counts as the first.
    void Reset(const RazizudiPuzzleLevel& puzzle, bool hasCat) {
        *this = {};
        level = puzzle;
        HasSeenFirstCat = hasCat;
    }
    void Tick(float seconds) { InGameSeconds += seconds; }

    void RecordMarked(int cell) { Note(markedRegions, cell); }
    void RecordWrong(int cell) {
        Note(markedRegions, cell);
        Note(erroredRegions, cell);
    }
    void RecordCorrectCat() {
        HasSeenFirstCat = true;
        LastCatSeconds = InGameSeconds;
    }

    // A cat that a tool placed, which is never praised.
    void RecordNonVisualCorrectCat(RazizudiEncouragementTrigger) { RecordCorrectCat(); }
    void RecordClapPlayed() { LastCatSeconds = InGameSeconds; }
    void RecordBlowTrumpetPlayed() { LastCatSeconds = InGameSeconds; }

    RazizudiEncouragementDecision ResolveDoubleTap() const { return {}; }
    static int CountPlacedCats(const RazizudiCells& cells) {
        return static_cast<int>(std::ranges::count(cells, RazizudiCellState::Cat));
    }
    bool IsRegionEverMarkedX(int cell) const { return Has(markedRegions, cell); }
    bool IsRegionEverErrored(int cell) const { return Has(erroredRegions, cell); }

private:
    bool IsCell(int cell) const { return cell >= 0 && cell < level.CellCount(); }
    void Note(std::set<int>& regions, int cell) const {
        if (IsCell(cell)) regions.insert(level.RegionOf(cell));
    }
    bool Has(const std::set<int>& regions, int cell) const {
        return IsCell(cell) && regions.contains(level.RegionOf(cell));
    }

    RazizudiPuzzleLevel level;
    std::set<int> markedRegions, erroredRegions;
};
