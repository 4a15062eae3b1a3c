// Small widgets that the pass's layouts may use.
#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/Component.h"
#include "ui/tutorials/ActivityTutorialBase.h"
#include "ui/widgets/ImageSlot.h"

class Image;
class SceneObject;
class Text;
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

// A toast that tells how far a quest has come. It pops in, and goes by itself.
class TaskPassTaskProgressProp : public Component {
public:
    Ref<SceneObject> taskBackForNormalTask, taskBackForFinishedTask;
    Ref<Image> taskTypeImage;
    Ref<Text> progressText;
    HAS_FIELDS

    bool IsDisplaying(int taskID) const;
    void ApplyInfoV2(int taskID, int progress);
    void ApplyInfo(int taskID, int progress);  // of the pass's first version
    void UpdateProgress(int progress);         // while it is displayed

private:
    void Show(int taskID, const std::string& icon, int progress, int target);
    void WriteProgress(int progress);
    void LeaveAfter(Sequence entrance);

    int taskIDCache = -1;
    int conditionIntCache = 0;
    ImageSlot icon;
};

// Shows a toast for each quest, one below the other.
class TaskPassTaskProgressManager : public Component {
public:
    Ref<TaskPassTaskProgressProp> toastTemplate;  // is itself the first toast
    HAS_FIELDS

    // Nothing is shown for progress beyond the quest's target.
    void ShowProgress(int taskID, int progress);
};
