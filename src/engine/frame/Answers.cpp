#include "engine/frame/Answers.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/base/EngineLog.h"
#include "engine/base/Guard.h"
#include "engine/frame/Clock.h"

namespace Answers {
namespace {
struct Answer {
    std::int64_t asked;  // the frame of the question
    Action<> action;
    std::function<void()> work;  // done right before the answer, when there are no workers
};
struct Job {
    std::uint64_t id;
    std::function<void()> work;
};

// Main thread.
std::deque<Answer> waiting;
std::unordered_map<std::uint64_t, Answer> atWork;  // actions stay here while a worker is busy
std::uint64_t lastId = 0;
std::vector<std::thread> workers;

// Shared with the workers, behind the lock.
std::mutex lock;
std::condition_variable wake;
std::deque<Job> jobs;
std::vector<std::uint64_t> finished;
bool stopping = false;

void WorkUntilStopped() {
    std::unique_lock hold(lock);
    while (true) {
        wake.wait(hold, [] { return stopping || !jobs.empty(); });
        if (stopping) return;
        Job job = std::move(jobs.front());
        jobs.pop_front();
        hold.unlock();
        Safely("work", job.work);
        job.work = nullptr;  // what it holds is freed before the answer may look at it
        hold.lock();
        finished.push_back(job.id);
    }
}
}  // namespace

void Later(Action<> answer) { waiting.push_back({Clock::FrameNumber(), std::move(answer), {}}); }

void Work(std::function<void()> work, Action<> answer) {
    if (workers.empty()) {
        waiting.push_back({Clock::FrameNumber(), std::move(answer), std::move(work)});
        return;
    }
    const std::uint64_t id = ++lastId;
    atWork.emplace(id, Answer{Clock::FrameNumber(), std::move(answer), {}});
    {
        std::lock_guard hold(lock);
        jobs.push_back({id, std::move(work)});
    }
    wake.notify_one();
}

void Start(int count) {
    Stop();
    for (int i = 0; i < count; ++i) workers.emplace_back(WorkUntilStopped);
}

void Deliver() {
    std::vector<std::uint64_t> done;
    {
        std::lock_guard hold(lock);
        done.swap(finished);
    }
    EngineLog::TellLinesOfWorkers();
    for (auto id : done) {
        waiting.push_back(std::move(atWork.at(id)));
        atWork.erase(id);
    }
    // What an answer asks for comes in a later frame, as does what this frame's input asked for.
    std::deque<Answer> due;
    std::deque<Answer> early;
    for (auto& answer : waiting)
        (answer.asked < Clock::FrameNumber() ? due : early).push_back(std::move(answer));
    waiting = std::move(early);
    for (auto& answer : due) {
        if (answer.work) Safely("work", answer.work);
        Safely("answer", [&] { answer.action(); });
    }
}

void Stop() {
    {
        std::lock_guard hold(lock);
        stopping = true;
        jobs.clear();
    }
    wake.notify_all();
    for (auto& worker : workers) worker.join();
    workers.clear();
    finished.clear();
    stopping = false;
    // What an action holds may ask for more while it is let go.
    std::exchange(atWork, {}).clear();
    std::exchange(waiting, {}).clear();
}
}  // namespace Answers
