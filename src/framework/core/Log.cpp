#include "framework/core/Log.h"

#include "engine/base/EngineLog.h"
#include "framework/core/FrameworkError.h"

namespace {
std::unique_ptr<ILogHelper> installed;
}  // namespace

void DefaultLogHelper::Log(GameFrameworkLogLevel level, const std::string& message) {
    switch (level) {
        case GameFrameworkLogLevel::Debug:
        case GameFrameworkLogLevel::Info:
            return EngineLog::Write(LogLevel::Info, message);
        case GameFrameworkLogLevel::Warning:
            // The game warns of everyday things, too. What a designer or a player must see is an
            // error, or a warning of the engine's log.
            return EngineLog::WriteQuietly(LogLevel::Warning, message);
        case GameFrameworkLogLevel::Error:
            return EngineLog::Write(LogLevel::Error, message);
        case GameFrameworkLogLevel::Fatal:
            break;
    }
    throw FrameworkError(message);
}

void Log::SetLogHelper(std::unique_ptr<ILogHelper> helper) {
    installed = std::move(helper);
}

bool Log::HasLogHelper() {
    return installed != nullptr;
}

void Log::Write(GameFrameworkLogLevel level, const std::string& message) {
    if (installed) installed->Log(level, message);
}
