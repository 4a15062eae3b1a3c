/*
 * Carries a quest count to the hooks and on to the active behaviours. Hooks receive only type and
 * count, so the mode travels beside them in a variable.
 */
#include "offers/catalogue/QuestProgress.h"

#include <utility>

#include "engine/base/Guard.h"
#include "framework/core/Hooks.h"
#include "player/PlayerHooks.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"

namespace {
bool isAltMode = false;
}

void QuestProgress::UpdateTasksInAllSimilarManager(TaskPassTaskType type, int count, bool altMode) {
    // Put back afterwards, so a report made inside a hook leaves the outer report's mode intact.
    const bool outer = std::exchange(isAltMode, altMode);
    RunHooks(QuestCounters(), type, count);
    isAltMode = outer;
}

bool QuestProgress::IsAltMode() {
    return isAltMode;
}

void QuestProgress::TellBehaviours(TaskPassTaskType type, int count) {
    auto& content = CustomContentBehaviourCollection::Instance();
    for (auto* counter : content.GetActiveBehaviours<GeneralTaskPassTaskBehaviour>())
        Safely("quest counter", [&] { counter->UpdateTask(type, count, isAltMode); });
}
