/*
 * Prints log lines to stderr and passes them to the listeners of Heard(). Tell prints on whichever
 * thread wrote the line, but a line from another thread waits in fromWorkers until the main thread
 * next writes or TellLinesOfWorkers is called.
 */
#include "engine/base/EngineLog.h"

#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <thread>

namespace EngineLog {
namespace {
struct Line {
    LogLevel level;
    std::string text;
};
LogLevel printed = LogLevel::Warning;
const std::thread::id mainThread = std::this_thread::get_id();
std::mutex lock;
std::vector<Line> fromWorkers;  // listeners live on the main thread

bool PrintsAll() {
    const char* wish = std::getenv("MURMELVALE_LOG");
    return wish && std::string_view(wish) == "all";
}

void Tell(LogLevel level, std::string_view text, bool quietly) {
    static const char* const marks[] = {"", "warning: ", "error: "};
    const bool onMainThread = std::this_thread::get_id() == mainThread;
    {
        // One lock covers both the printing and the queue, so lines of different threads neither
        // mix nor race.
        std::lock_guard hold(lock);
        if ((level >= printed && !quietly) || PrintsAll()) {
            std::fprintf(stderr, "%s%.*s\n", marks[static_cast<int>(level)],
                         static_cast<int>(text.size()), text.data());
        }
        if (!onMainThread) fromWorkers.push_back({level, std::string(text)});
    }
    if (!onMainThread) return;
    // Waiting lines go first, so that listeners hear them before this newer one.
    TellLinesOfWorkers();
    if (!Heard().Empty()) Heard()(level, std::string(text));
}
}  // namespace

void Write(LogLevel level, std::string_view text) {
    Tell(level, text, false);
}

void WriteQuietly(LogLevel level, std::string_view text) {
    Tell(level, text, true);
}

void TellLinesOfWorkers() {
    std::vector<Line> lines;
    {
        // The queue is emptied under the lock but told after its release: a listener that logs
        // takes the same non-recursive mutex.
        std::lock_guard hold(lock);
        lines.swap(fromWorkers);
    }
    for (auto& line : lines) Heard()(line.level, line.text);
}

Listeners<LogLevel, std::string>& Heard() {
    static Listeners<LogLevel, std::string> listeners;
    return listeners;
}

void PrintFrom(LogLevel level) {
    printed = level;
}
}  // namespace EngineLog
