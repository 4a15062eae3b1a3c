/*
 * Runs a question in a forked child, so that whatever it does to the game in memory stays out of
 * the asking process. The child sends its text, a separator and any fault through a pipe and
 * exits. The parent reads to the end, collects the child and splits the answer.
 */
#include "tests/harness/GameCopy.h"

#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <exception>
#include <stdexcept>

#include "engine/base/Format.h"
#include "tests/harness/LoggedErrors.h"

namespace {
// A child that hangs is ended by SIGALRM, which Ask reports as a signal.
constexpr int MostSeconds = 120;
constexpr char EndOfText = '\0';  // a fault may follow

void WriteAll(int pipe, const std::string& text) {
    for (std::size_t written = 0; written < text.size();) {
        const ssize_t more = write(pipe, text.data() + written, text.size() - written);
        if (more < 1) _exit(1);
        written += static_cast<std::size_t>(more);
    }
}

[[noreturn]] void AnswerAndExit(int pipe, const std::function<std::string()>& question) {
    alarm(MostSeconds);
    const LoggedErrors errors;
    std::string text, fault;
    try {
        text = question();
        fault = errors.text;
    } catch (const std::exception& error) {
        fault = error.what();
    }
    // Ask splits at the first '\0', so the text itself must not hold one.
    WriteAll(pipe, text + EndOfText + fault);
    _exit(0);
}
}  // namespace

GameCopy::Answer GameCopy::Ask(const std::function<std::string()>& question) {
    int pipe[2];
    if (::pipe(pipe) != 0) throw std::runtime_error("no pipe for a copy of the game");
    // Output still buffered would be copied into the child and could appear twice.
    fflush(nullptr);
    const pid_t copy = fork();
    if (copy == 0) {
        close(pipe[0]);
        AnswerAndExit(pipe[1], question);
    }
    // While the parent held this end open, read would never report the end.
    close(pipe[1]);
    std::string said;
    char part[4096];
    for (ssize_t size = 0; (size = read(pipe[0], part, sizeof part)) > 0;)
        said.append(part, static_cast<std::size_t>(size));
    close(pipe[0]);
    int state = 0;
    if (copy < 0 || waitpid(copy, &state, 0) != copy)
        throw std::runtime_error("the game cannot be copied");
    if (WIFSIGNALED(state)) return {"", Format("it ended by the signal {0}", WTERMSIG(state))};
    const std::size_t end = said.find(EndOfText);
    if (end == said.npos) return {"", "it ended without an answer"};
    return {said.substr(0, end), said.substr(end + 1)};
}
