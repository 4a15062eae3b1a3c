// Tells the screens of the task pass what changed.
#pragma once

#include <cstdint>

enum class TaskPassEventType : std::int32_t {
    None = 0,
    TaskPassTaskProgressChange = 1,  // quests, their progress or a chest
    TaskPassTaskStateChange = 2      // a quest was paid, or a pass taken
};
struct TaskPassEventArgs {
    TaskPassEventType Type = TaskPassEventType::None;
};
