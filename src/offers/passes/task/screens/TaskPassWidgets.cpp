#include "offers/passes/task/screens/TaskPassWidgets.h"

#include "engine/motion/Ease.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "offers/passes/task/TaskPassManager.h"
#include "offers/passes/task/screens/TaskPassTaskPropV2.h"
#include "player/behaviour/taskpass/DTTaskPassQuestsPoolV2.h"

FIELDS_OF(DailyFollowRef, followed | MayBeMissing)
FIELDS_OF(TaskPassTaskProgressManager, toastTemplate)

void DailyFollowRef::WhenEnabled() {
    cachedLocalPosition = GetTransform().GetLocalPosition();
    LateInFrame();
}

void DailyFollowRef::LateInFrame() {
    if (followed) GetTransform().SetPosition(followed->GetPosition());
}

void DailyFollowRef::WhenDisabled() {
    GetTransform().SetLocalPosition(cachedLocalPosition);
}

void TaskPassTaskProgressManager::ShowProgress(int taskID, int progress) {
    constexpr float Lifetime = 1.5f;
    const TaskPassQuestDataV2* quest = TaskPassManager::GetTaskPassQuestV2(taskID);
    if (!quest || progress > quest->ConditionInt()) return;
    Ref<TaskPassTaskPropV2>& toast = toasts[taskID];
    if (!toast) toast = toastTemplate->GetObject().Copy(&GetObject()).Find<TaskPassTaskPropV2>();
    SceneObject& object = toast->GetObject();
    if (!object.IsActiveSelf()) toast->GetTransform().SetScale(0);
    object.SetActive(true);
    toast->ApplyInfo(taskID);
    Motion::Kill(*toast);
    Sequence(*toast)
        .Append(Motion::Scale(*toast, 1.1f, 0.2f).Ease(Ease::InOutSine))
        .Append(Motion::Scale(*toast, 1, 0.05f))
        .Wait(Lifetime)
        .Append(Motion::Scale(*toast, 0, 0.2f).Ease(Ease::InOutSine))
        .Call(On(&object, [&object] { object.SetActive(false); }));
}
