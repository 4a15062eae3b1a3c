// The engine's own log: lines to the console and, in tests, to whoever listens.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/Format.h"
#include "engine/base/Listeners.h"

enum class LogLevel { Info, Warning, Error };

namespace EngineLog {
void Write(LogLevel level, std::string_view text);
// For what tells the course of a sound run, whatever its level: heard, but not printed.
void WriteQuietly(LogLevel level, std::string_view text);
// Hears every line beside the console: tests and the developer console.
Listeners<LogLevel, std::string>& Heard();
// For the engine: lines written on other threads are heard on the main thread.
void TellLinesOfWorkers();
// Lines below this level are not printed (they are still heard); at first that is Warning. With
// MURMELVALE_LOG=all in the environment every line is printed.
void PrintFrom(LogLevel level);

template <class... Args>
void Info(std::string_view pattern, const Args&... arguments) {
    Write(LogLevel::Info, Format(pattern, arguments...));
}
template <class... Args>
void Warning(std::string_view pattern, const Args&... arguments) {
    Write(LogLevel::Warning, Format(pattern, arguments...));
}
template <class... Args>
void Error(std::string_view pattern, const Args&... arguments) {
    Write(LogLevel::Error, Format(pattern, arguments...));
}
}  // namespace EngineLog
