/*
 * Writes the level it is given as a plain number into the mark's text.
 */
#include "merge/props/input/LevelLockMark.h"

#include "engine/draw/Text.h"

FIELDS_OF(LevelLockMark, levelText)

void LevelLockMark::InitLevel(int inputLevel) {
    levelText->SetText(std::to_string(inputLevel));
}
