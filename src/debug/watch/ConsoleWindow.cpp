/*
 * Collects log lines from the engine and draws them as a list with filters and a details pane.
 * Initialize subscribes to the log; from then on each message becomes a numbered node in a queue
 * of limited length. Drawing goes from the tools to the list to the details, and the list settles
 * selectedNumber before the details use it.
 */
#include "debug/watch/ConsoleWindow.h"

#include <execinfo.h>

#include <algorithm>
#include <exception>

#include "engine/base/EngineLog.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Device.h"

namespace {
struct Level {
    const char* caption;
    DebugPage::Rgba colour;
};
// Indexed by LogType, as Filters is, so all three must keep the same order.
constexpr Level Levels[] = {{"Info({0})", 0xffffffff},
                            {"Warning({0})", 0xffeb04ff},
                            {"Error({0})", 0xff0000ff},
                            {"Fatal({0})", 0xb23333ff}};
constexpr float ListShare = 0.75f;

LogType TypeOf(LogLevel level) {
    if (level == LogLevel::Info) return LogType::Info;
    if (level == LogLevel::Warning) return LogType::Warning;
    // An exception is current only while it is being handled, so an error logged inside a catch
    // block becomes Fatal and one logged elsewhere stays Error.
    return std::current_exception() ? LogType::Fatal : LogType::Error;
}

// One caller a line, as an offset into the program; addr2line names it.
std::string StackTrace() {
    void* frames[24];
    const int count = backtrace(frames, std::size(frames));
    char** lines = backtrace_symbols(frames, count);
    std::string trace;
    // backtrace_symbols gives null when it runs out of memory; the trace is then empty.
    for (int i = 0; lines && i < count; ++i) trace += std::string(lines[i]) + '\n';
    // The lines lie in one allocated block, so a single free releases them all.
    std::free(lines);
    return trace;
}
}  // namespace

void ConsoleWindow::Initialize() {
    EngineLog::Heard().Add(On(&listening, [this](LogLevel level, const std::string& message) {
        // The trace is taken here, while the logging call is still on the stack; other levels do
        // without its cost.
        OnLogMessageReceived(message, level == LogLevel::Error ? StackTrace() : "", TypeOf(level));
    }));
}

void ConsoleWindow::Shutdown() {
    listening.Retire();
    Clear();
}

void ConsoleWindow::OnLogMessageReceived(std::string message, std::string stackTrace,
                                         LogType type) {
    // Numbers go on after Clear, so an old selection can't match a new line.
    logNodes.push_back({++lastNumber, Clock::UtcNow(), Clock::FrameNumber(), type,
                        std::move(message), std::move(stackTrace)});
    while (logNodes.size() > MaxLine) logNodes.pop_front();
}

int ConsoleWindow::Count(LogType type) const {
    return std::count_if(logNodes.begin(), logNodes.end(),
                         [&](const LogNode& node) { return node.type == type; });
}

std::string ConsoleWindow::GetLogString(const LogNode& node) {
    const DateTime time = node.LogTime.ToLocal();
    // Whole milliseconds modulo 1000: 7.250 seconds are 7250, which leaves 250.
    const auto milliseconds = time.Ticks() / (DateTime::TicksPerSecond / 1000) % 1000;
    return Format("[{0:D2}:{1:D2}:{2:D2}.{3:D3}][{4}] {5}", time.Hour(), time.Minute(),
                  time.Second(), milliseconds, node.LogFrameCount, node.LogMessage);
}

DebugPage::Rgba ConsoleWindow::GetLogStringColor(LogType type) {
    return Levels[static_cast<int>(type)].colour;
}

void ConsoleWindow::OnDraw(DebugPage& page) {
    using Jump = DebugPage::Jump;
    DrawTools(page);
    // Noted before the list is drawn, so that the details jump to their top only when the
    // selection has changed.
    const std::int64_t selectedBefore = selectedNumber;
    page.Scroll(ListShare, LockScroll ? Jump::ToEnd : Jump::None,
                On(this, [&] { DrawList(page); }));
    page.Scroll(1, selectedNumber == selectedBefore ? Jump::None : Jump::ToTop,
                On(this, [&] { DrawDetails(page); }));
}

void ConsoleWindow::DrawTools(DebugPage& page) {
    page.Button("Clear All", On(this, &ConsoleWindow::Clear));
    page.Toggle("Lock Scroll", LockScroll);
    for (std::size_t i = 0; i < Filters.size(); ++i)
        page.Toggle(Format(Levels[i].caption, Count(static_cast<LogType>(i))), Filters[i], true);
}

void ConsoleWindow::DrawList(DebugPage& page) {
    std::int64_t chosen = 0;  // a selection lasts only while its line is in the list
    for (const LogNode& node : logNodes) {
        if (!Filters[static_cast<int>(node.type)]) continue;
        const bool wasSelected = node.number == selectedNumber;
        const bool pressed =
            page.Entry(GetLogString(node), wasSelected, GetLogStringColor(node.type));
        // True for an unselected line that is pressed and for the selected one that is not;
        // pressing the selected line therefore deselects it. selectedNumber changes at once: if 7
        // was selected and 3 is pressed, 7 no longer counts as selected when its turn comes.
        if (pressed != wasSelected) chosen = selectedNumber = node.number;
    }
    selectedNumber = chosen;
}

void ConsoleWindow::DrawDetails(DebugPage& page) const {
    for (const LogNode& node : logNodes) {
        if (node.number != selectedNumber) continue;
        const std::string text = node.LogMessage + "\n\n" + node.StackTrack;
        // Pressing the details copies the message with its trace.
        if (page.Entry(text, false, GetLogStringColor(node.type))) Device::SetClipboard(text);
    }
}
