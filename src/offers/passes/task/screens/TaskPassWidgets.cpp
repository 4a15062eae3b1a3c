/*
 * Two small parts of the task pass's layouts. One component takes over another node's position
 * while it is enabled and gives back its own afterwards. The other part is a set of quest toasts:
 * the manager looks the quest up, drops progress beyond the target, and then either refreshes the
 * toast that already shows this quest or fills an idle one. A toast is free when its object is
 * inactive, and each one ends its own animation by switching itself off, so no list of free toasts
 * is kept.
 */
#include "offers/passes/task/screens/TaskPassWidgets.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "offers/kit/OfferFlow.h"
#include "offers/passes/task/TaskPassManager.h"
#include "offers/passes/task/TaskPassQuestTables.h"
#include "player/behaviour/taskpass/DTTaskPassQuestsPoolV2.h"
#include "player/items/ItemIcons.h"
#include "tables/DataTableComponent.h"

FIELDS_OF(DailyFollowRef, followed | MayBeMissing)
FIELDS_OF(TaskPassTaskProgressProp, taskBackForNormalTask, taskBackForFinishedTask, taskTypeImage,
          progressText)
FIELDS_OF(TaskPassTaskProgressManager, toastTemplate)

namespace {
constexpr Vector2 Size{360, 140};

std::string QuestIcon(const std::string& sprite) {
    return GameUtility::GetAltasSpriteName(sprite, "UITaskPassTaskTypeImage");
}
}  // namespace

void DailyFollowRef::WhenEnabled() {
    // Taken before the first follow step moves the node; the other way round, WhenDisabled would
    // put it back at the followed place.
    cachedLocalPosition = GetTransform().GetLocalPosition();
    LateInFrame();
}

void DailyFollowRef::LateInFrame() {
    if (followed) GetTransform().SetPosition(followed->GetPosition());
}

void DailyFollowRef::WhenDisabled() {
    GetTransform().SetLocalPosition(cachedLocalPosition);
}

// ---- The toasts

bool TaskPassTaskProgressProp::IsDisplaying(int taskID) const {
    // A toast that has gone keeps its last quest id, so the id alone does not tell that it is on
    // screen.
    return GetObject().IsActiveSelf() && taskIDCache == taskID;
}

void TaskPassTaskProgressProp::ApplyInfoV2(int taskID, int progress) {
    if (const TaskPassQuestDataV2* quest = TaskPassManager::GetTaskPassQuestV2(taskID))
        Show(taskID, QuestIcon(quest->GetDisplayTaskIcon()), progress, quest->ConditionInt());
}

void TaskPassTaskProgressProp::ApplyInfo(int taskID, int progress) {
    const TaskPassQuestData* quest = TableOf<DTTaskPassQuestsPool>()->GetTaskPassQuest(taskID);
    if (!quest) return;
    // A quest with a nonzero second condition shows that prop's icon; with zero it falls back to
    // the quest's own icon.
    const int prop = quest->ConditionInt2();
    Show(taskID, prop ? GameUtility::GetPropIcon(prop) : QuestIcon(quest->taskIcon), progress,
         quest->ConditionInt());
}

void TaskPassTaskProgressProp::Show(int taskID, const std::string& picture, int progress,
                                    int target) {
    taskIDCache = taskID;
    // Must be set before WriteProgress, which compares with it and prints it.
    conditionIntCache = target;
    icon.Load(*taskTypeImage, picture);
    WriteProgress(progress);
    GetObject().SetActive(true);
    GetObject().SetLastSibling();
    GetTransform().SetScale(0);
    GetTransform().SetSize({Size.x, 0});  // the others make way for it
    LeaveAfter(Sequence(GetTransform())
                   .Append(Motion::Scale(GetTransform(), 1.1f, 0.2f).Ease(Ease::InOutSine))
                   .Join(Motion::Resize(GetTransform(), Size, 0.2f))
                   .Append(Motion::Scale(GetTransform(), 1, 0.05f).Ease(Ease::InOutSine)));
}

void TaskPassTaskProgressProp::UpdateProgress(int progress) {
    WriteProgress(progress);
    // The running sequence ends by switching the toast off. Left alive, it would hide the toast at
    // the old time, in spite of the new progress.
    Motion::Kill(GetTransform());
    // The entrance may have been cut short while the height was still growing from 0.
    GetTransform().SetSize(Size);
    LeaveAfter(Sequence(GetTransform())
                   .Append(Motion::Scale(GetTransform(), 1.1f, 0.05f).Ease(Ease::InOutSine))
                   .Append(Motion::Scale(GetTransform(), 1, 0.05f).Ease(Ease::InOutSine)));
}

void TaskPassTaskProgressProp::WriteProgress(int progress) {
    // With a target of 5, progress 4 gives the normal back and "4/5", and 5 gives the finished
    // back and "5/5".
    const bool isFinished = progress >= conditionIntCache;
    SetShown(taskBackForNormalTask, !isFinished);
    SetShown(taskBackForFinishedTask, isFinished);
    progressText->SetText(Format("{0}/{1}", progress, conditionIntCache));
}

void TaskPassTaskProgressProp::LeaveAfter(Sequence entrance) {
    constexpr float DisplayLifetime = 1.5f;
    entrance.Wait(DisplayLifetime)
        .Append(Motion::Scale(GetTransform(), 1.1f, 0.05f).Ease(Ease::InOutSine))
        .Append(Motion::Scale(GetTransform(), 0, 0.2f).Ease(Ease::InOutSine))
        .Call(On(this, [this] { GetObject().SetActive(false); }));
}

void TaskPassTaskProgressManager::ShowProgress(int taskID, int progress) {
    const TaskPassQuestDataV2* quest = TaskPassManager::GetTaskPassQuestV2(taskID);
    if (!quest || progress > quest->ConditionInt()) return;
    TaskPassTaskProgressProp* free = nullptr;
    for (auto* toast : GetObject().FindAllBeneath<TaskPassTaskProgressProp>(true)) {
        // Progress that reaches the target skips this branch and gets a toast of its own, even if
        // an older one for the quest is still up.
        if (progress < quest->ConditionInt() && toast->IsDisplaying(taskID))
            return toast->UpdateProgress(progress);
        if (!free && !toast->GetObject().IsActiveSelf()) free = toast;
    }
    // All toasts are in use, so the pool grows by one copy, which later calls find among the
    // children.
    if (!free)
        free = toastTemplate->GetObject().Copy(&GetObject()).Find<TaskPassTaskProgressProp>();
    free->ApplyInfoV2(taskID, progress);
}
