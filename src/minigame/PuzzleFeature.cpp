#include "minigame/banks/DTRazizudiLevel.h"
#include "plugins/Feature.h"

// The cat puzzle: one cat in each row, column and colour.
void AddPuzzle(Feature& puzzle) {
    puzzle.Table<DTRazizudiLevel>();
}
