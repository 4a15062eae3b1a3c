// What quests count is reported once, where it happens, and reaches every feature that counts:
// those with Feature::OnQuestProgress, and every active GeneralTaskPassTaskBehaviour.
#pragma once

#include "player/TaskPassTaskType.h"

namespace QuestProgress {
// `altMode`: the count is of the type's stand-in, as the merge masters' score stands in for coins.
// RunHooks(QuestCounters(), ...) is the same without it.
void UpdateTasksInAllSimilarManager(TaskPassTaskType type, int count, bool altMode = false);
// For an OnQuestProgress hook: whether the report that it hears has `altMode`.
bool IsAltMode();
// The hook that passes a report on to the behaviours; one that fails is logged.
void TellBehaviours(TaskPassTaskType type, int count);
}  // namespace QuestProgress
