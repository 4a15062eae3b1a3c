// Small widgets that the pass's layouts may use.
#pragma once

#include <map>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class TaskPassTaskPropV2;
class Transform;

class TaskPassTutorial : public ActivityTutorialBase {
protected:
    float StepTime() const override { return 0.06f; }
};

// Stands where another node stands, for as long as it is switched on.
class DailyFollowRef : public Component {
public:
    Ref<Transform> followed;  // optional
    HAS_FIELDS

    void WhenEnabled() override;
    void LateInFrame() override;
    void WhenDisabled() override;

private:
    Vector2 cachedLocalPosition;
};

// Toasts that tell of a quest's progress: quest cards that pop in beneath it and go again.
class TaskPassTaskProgressManager : public Component {
public:
    Ref<TaskPassTaskPropV2> toastTemplate;
    HAS_FIELDS

    // Nothing is shown for progress beyond the quest's target.
    void ShowProgress(int taskID, int progress);

private:
    std::map<int, Ref<TaskPassTaskPropV2>> toasts;  // by task
};
