// What the boards ask of the tutorial. Without one no step runs and all are finished.
#pragma once

#include "framework/core/Front.h"

class BoardGuide : public Front<BoardGuide> {
public:
    // The step that the player is in now; 0 for none.
    virtual int CurrentStep() const { return 0; }

    // Begin where the player is ready for them.
    virtual void CheckAndShowMergeGuide_2_4_1() {}  // the second generator
    virtual void CheckAndShowMergeGuide_32_1() {}   // extra uses for a generator

    // The popup that presents a new generator is on its way or open.
    virtual void SetMergeNewGeneratorMenuIsOpening(bool) {}
};
