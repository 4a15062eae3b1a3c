// Tells the log how a rule comes to its choice. A rule says each of its steps; they are written only
// while a developer tries it out:
//
//   const DryRun run("RecycleTaskV2", "任务目标生成");
//   PrepareRecycleTaskV2QuestTargets(2, 30, 45);
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/base/EngineLog.h"

class DryRun {
public:
    DryRun(const char* rule, const char* topic)
        : topic(topic), former(std::exchange(current, rule)) {
        Tell("---------- {0}开始 ----------", topic);
    }
    ~DryRun() {
        Tell("---------- {0}结束 ----------", topic);
        current = former;
    }
    DryRun(const DryRun&) = delete;
    DryRun& operator=(const DryRun&) = delete;

    template <class... Args>
    static void Tell(std::string_view pattern, const Args&... arguments) {
        if (current) EngineLog::Info("[{0} Debug] {1}", current, Format(pattern, arguments...));
    }
    static std::string TextOf(const std::vector<int>& ids) {
        std::string text;
        for (int id : ids) text += (text.empty() ? "" : ", ") + std::to_string(id);
        return "[" + text + "]";
    }

private:
    static inline const char* current = nullptr;  // the rule that is tried out
    const char *topic, *former;
};
