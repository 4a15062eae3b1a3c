// What features do when two props merge.
#pragma once

#include "engine/base/Action.h"
#include "framework/steps/ProcessType.h"
#include "plugins/CustomContentBehaviour.h"

class Transform;
struct MergePropData;

// Two equal props became one. They are gone when the hooks hear of it.
struct MergedProp {
    const MergePropData* propData = nullptr;  // what they were
    int newPropId = 0;
    Ref<Transform> place;  // of the square where it happened
};

// After each merge on the live board one step is queued for each active one. The hook ends its step
// on every way out.
class MergeBehaviour : public CustomContentBehaviour {
public:
    virtual void OnPropMerged(const MergedProp& merged) = 0;
    virtual int Priority() const = 0;
    virtual ProcessType Type() const = 0;
};
