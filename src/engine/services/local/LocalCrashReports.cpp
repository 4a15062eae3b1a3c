// Crash reports in a file: errors that the game survived, and the signal that ended it.
#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>

#include <csignal>
#include <cstring>
#include <deque>
#include <map>

#include "engine/services/CrashReports.h"
#include "engine/services/local/LineFile.h"
#include "engine/services/local/Local.h"

namespace {
// The signals that SetUp and teardown of the handlers run through; each has its place in `before`
// by the same index.
constexpr int FatalSignals[] = {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT};

// Ready before anything happens: a dying program can hardly do more than write what lies there.
struct LastWords {
    int file = -1;
    char text[16 * 1024] = "";
    // What stood there earlier, both handlers and stack, for the destructor to put back.
    struct sigaction before[std::size(FatalSignals)];
    // The signal handler's own stack, since a stack overflow leaves no other.
    alignas(16) char stack[64 * 1024];
    stack_t stackBefore;
};
// One for the whole process, since a signal handler is given no object. While `file` is -1, no
// handler of ours is installed.
LastWords lastWords;

// Needs no heap, which may be what broke: the text lies ready from Prepare, and
// backtrace_symbols_fd writes straight to the file.
void WriteLastWords(int signal) {
    const char* name = signal == SIGABRT ? "\nended by an unhandled error\n"
                                         : "\nended by a wrong memory access or sum\n";
    [[maybe_unused]] auto written = write(lastWords.file, name, std::strlen(name));
    written = write(lastWords.file, lastWords.text, std::strlen(lastWords.text));
    void* frames[64];
    backtrace_symbols_fd(frames, backtrace(frames, 64), lastWords.file);
    raise(signal);  // SA_RESETHAND: now it takes its usual course
}

class CrashReports : public CrashReportClient {
public:
    explicit CrashReports(const std::string& file) : lines(file) {
        if (file.empty()) return;
        // O_APPEND, because `lines` writes to the end of the same file; O_CLOEXEC keeps it from
        // programs that the game starts.
        lastWords.file = open(file.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
        if (lastWords.file < 0) return;
        void* warm[1];
        backtrace(warm, 1);  // loads what it needs while there is still memory
        stack_t stack{};
        stack.ss_sp = lastWords.stack;
        stack.ss_size = sizeof lastWords.stack;
        sigaltstack(&stack, &lastWords.stackBefore);
        struct sigaction action {};
        action.sa_handler = WriteLastWords;
        action.sa_flags = static_cast<int>(SA_RESETHAND | SA_ONSTACK);
        for (std::size_t i = 0; i < std::size(FatalSignals); ++i)
            sigaction(FatalSignals[i], &action, &lastWords.before[i]);
    }
    // Takes the handlers away first, so that no signal finds its stack or file already gone.
    ~CrashReports() override {
        if (lastWords.file < 0) return;
        for (std::size_t i = 0; i < std::size(FatalSignals); ++i)
            sigaction(FatalSignals[i], &lastWords.before[i], nullptr);
        sigaltstack(&lastWords.stackBefore, nullptr);
        close(lastWords.file);
        lastWords.file = -1;
    }

    void SetKey(const std::string& key, const std::string& value) override {
        keys[key] = value;
        Prepare();
    }
    void Log(const std::string& line) override {
        log.push_back(line);
        // The 51st line pushes out the first.
        if (log.size() > 50) log.pop_front();
        Prepare();
    }
    void SetUserId(const std::string& id) override { SetKey("user", id); }
    void Report(const std::string& error) override { lines.Write(error + "\n" + lastWords.text); }

private:
    // Must follow each change of `keys` or `log`, since a dying program and Report see only this
    // text.
    void Prepare() {
        std::string text;
        for (auto& [key, value] : keys) text += "  " + key + " = " + value + "\n";
        for (auto& line : log) text += "  > " + line + "\n";
        // At most 16383 bytes, which leaves one for the zero that strlen looks for. The keys stand
        // first, so a long log is what gets cut.
        text.resize(std::min(text.size(), sizeof lastWords.text - 1));
        std::memcpy(lastWords.text, text.c_str(), text.size() + 1);
    }
    LineFile lines;
    std::map<std::string, std::string> keys;
    std::deque<std::string> log;
};
}  // namespace

std::shared_ptr<CrashReportClient> Local::MakeCrashReports(const std::string& file) {
    return std::make_shared<CrashReports>(file);
}
