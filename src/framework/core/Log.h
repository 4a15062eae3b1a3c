// The game's log. Lines go to one installed helper; without a helper nothing is logged.
//
//   Log::Warning("{0} not register", name);
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Format.h"

enum class GameFrameworkLogLevel { Debug, Info, Warning, Error, Fatal };

class ILogHelper {
public:
    virtual ~ILogHelper() = default;
    virtual void Log(GameFrameworkLogLevel level, const std::string& message) = 0;
};

// Writes to the engine's log; a fatal message becomes a FrameworkError for the caller.
class DefaultLogHelper : public ILogHelper {
public:
    void Log(GameFrameworkLogLevel level, const std::string& message) override;
};

namespace Log {
// Replaces the helper; null silences the log.
void SetLogHelper(std::unique_ptr<ILogHelper> helper);
bool HasLogHelper();
void Write(GameFrameworkLogLevel level, const std::string& message);

// A message without arguments is logged verbatim.
template <class... Args>
void Write(GameFrameworkLogLevel level, std::string_view pattern, const Args&... arguments) {
    if (!HasLogHelper()) return;
    if constexpr (sizeof...(arguments) == 0) {
        Write(level, std::string(pattern));
    } else {
        Write(level, Format(pattern, arguments...));
    }
}

template <class... Args>
void Warning(std::string_view pattern, const Args&... arguments) {
    Write(GameFrameworkLogLevel::Warning, pattern, arguments...);
}
template <class... Args>
void Error(std::string_view pattern, const Args&... arguments) {
    Write(GameFrameworkLogLevel::Error, pattern, arguments...);
}
inline void Fatal(std::string_view message) {
    Write(GameFrameworkLogLevel::Fatal, message);
}
}  // namespace Log
