// The tab "Console": the latest lines of the log, which it collects also while it is not shown.
#pragma once

#include <array>
#include <deque>

#include "debug/frame/IDebuggerWindow.h"
#include "engine/base/DateTime.h"

// Fatal is an error that was logged for an exception.
enum class LogType { Info, Warning, Error, Fatal };

struct LogNode {
    std::int64_t number = 0;  // counts the lines of this run, from 1
    DateTime LogTime;         // UTC
    std::int64_t LogFrameCount = 0;
    LogType type = LogType::Info;
    std::string LogMessage, StackTrack;
};

class ConsoleWindow : public IDebuggerWindow {
public:
    bool LockScroll = true;  // keeps the newest line in view
    std::size_t MaxLine = 100;
    std::array<bool, 4> Filters = {true, true, true, true};  // by LogType

    void OnLogMessageReceived(std::string message, std::string stackTrace, LogType type);
    void Clear() { logNodes.clear(); }
    int Count(LogType type) const;
    static std::string GetLogString(const LogNode& node);  // "[14:03:07.250][5120] message"
    static DebugPage::Rgba GetLogStringColor(LogType type);

    void Initialize() override;
    void Shutdown() override;
    void OnDraw(DebugPage& page) override;

private:
    void DrawTools(DebugPage& page);
    void DrawList(DebugPage& page);
    void DrawDetails(DebugPage& page) const;

    Living listening;
    std::deque<LogNode> logNodes;
    std::int64_t lastNumber = 0, selectedNumber = 0;  // 0: none
};
