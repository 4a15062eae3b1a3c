#include "engine/base/EngineLog.h"

#include <cstdio>
#include <mutex>

namespace EngineLog {
namespace {
LogLevel printed = LogLevel::Info;
std::mutex oneLine;
}  // namespace

void Write(LogLevel level, std::string_view text) {
    static const char* const marks[] = {"", "warning: ", "error: "};
    if (level >= printed) {
        std::lock_guard lock(oneLine);
        std::fprintf(stderr, "%s%.*s\n", marks[static_cast<int>(level)],
                     static_cast<int>(text.size()), text.data());
    }
    if (!Heard().Empty()) Heard()(level, std::string(text));
}

Listeners<LogLevel, std::string>& Heard() {
    static Listeners<LogLevel, std::string> listeners;
    return listeners;
}

void PrintFrom(LogLevel level) { printed = level; }
}  // namespace EngineLog
