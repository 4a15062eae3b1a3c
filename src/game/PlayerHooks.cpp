// What features do when the player comes, spends energy, reaches a level or does what quests count.
#include "player/PlayerHooks.h"

#include "player/fronts/BehaviourRecords.h"

const Hooks<DateTime, DateTime>& LoginHandlers() {
    static const Hooks<DateTime, DateTime> handlers = {
        {"returning player",
         [](DateTime lastLogin, DateTime now) {
             const int wholeDays = static_cast<int>(now.SecondsSince(lastLogin) / 86'400);
             BehaviourRecords::Get().SetReturnPlayerFlag(wholeDays > 6);
         }},
    };
    return handlers;
}

const Hooks<int>& EnergySpentHandlers() {
    static const Hooks<int> handlers;
    return handlers;
}

const Hooks<int>& LevelReachedHandlers() {
    static const Hooks<int> handlers;
    return handlers;
}

const Hooks<int, int>& ShownLevelHandlers() {
    static const Hooks<int, int> handlers;
    return handlers;
}

const Hooks<TaskPassTaskType, int>& QuestCounters() {
    static const Hooks<TaskPassTaskType, int> handlers;
    return handlers;
}

const Hooks<bool>& VibrationHandlers() {
    static const Hooks<bool> handlers;
    return handlers;
}
