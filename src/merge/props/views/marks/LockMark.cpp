/*
 * Fills the check mark from empty in 0.4 seconds, after ending any fill still running.
 */
#include "merge/props/views/marks/LockMark.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"

FIELDS_OF(MergeTaskMark, checkMark)

void MergeTaskMark::PlayCheckMarkAnim() {
    Motion::Kill(*checkMark);
    checkMark->SetFill(0);
    Motion::Fill(*checkMark, 1, 0.4f);
}
