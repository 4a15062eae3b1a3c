// Which steps of the tutorial and which stories the player has finished. Without a tutorial: all.
#pragma once

#include "framework/core/Front.h"

class GuideRecords : public Front<GuideRecords> {
public:
    virtual bool GetTargetGuideIsFinished(int) const { return true; }
    virtual void SetTargetGuideFinished(int) {}
    virtual void RestartTargetGuide(int) {}
    virtual bool GetTargetStoryIsFinished(int) const { return true; }
    virtual void SetTargetStoryIDFinished(int) {}
};
