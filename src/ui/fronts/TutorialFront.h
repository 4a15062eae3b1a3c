// The tutorial, as screens meet it. Without one no step ever runs.
#pragma once

#include "framework/core/Front.h"

class TutorialFront : public Front<TutorialFront> {
public:
    virtual bool HasCurrentStep() const { return false; }
    virtual void CheckAndShowMergeGuide_30_0() {}  // what to do without energy
};
