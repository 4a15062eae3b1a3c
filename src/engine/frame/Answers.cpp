#include "engine/frame/Answers.h"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/base/EngineLog.h"
#include "engine/base/Guard.h"
#include "engine/base/Lists.h"
#include "engine/frame/Clock.h"

namespace Answers {
namespace {
struct Answer {
    std::int64_t asked;  // the frame of the question
    Action<> action;
    std::function<void()> work;  // done right before the answer, when there are no workers
    Lane lane = Lane::Files;
};
struct Job {
    std::uint64_t id;
    std::function<void()> work;
};

using Time = std::chrono::steady_clock;
constexpr auto TimeForUploads = std::chrono::seconds(1);
std::atomic<Time::time_point> endOfUploads{Time::time_point::max()};
thread_local bool isUploading = false;

// Threads that take work from one queue.
class Crew {
public:
    enum class AtTheEnd { DropsWork, FinishesIt };
    explicit Crew(AtTheEnd atTheEnd) : atTheEnd(atTheEnd) {}

    void Start(int count) {
        stopping = false;
        for (int i = 0; i < count; ++i) threads.emplace_back([this] { WorkUntilStopped(); });
    }
    void Add(Job job) {
        {
            std::lock_guard hold(lock);
            jobs.push_back(std::move(job));
        }
        wake.notify_one();
    }
    void TakeFinished(std::vector<std::uint64_t>& into) {
        std::lock_guard hold(lock);
        AddAll(into, finished);
        finished.clear();
    }
    void AskToStop() {
        {
            std::lock_guard hold(lock);
            stopping = true;
            if (atTheEnd == AtTheEnd::DropsWork) jobs.clear();
        }
        wake.notify_all();
    }
    void Join() {
        for (auto& thread : threads) thread.join();
        threads.clear();
        finished.clear();
    }

private:
    void WorkUntilStopped() {
        isUploading = atTheEnd == AtTheEnd::FinishesIt;
        std::unique_lock hold(lock);
        while (true) {
            wake.wait(hold, [this] { return stopping || !jobs.empty(); });
            if (jobs.empty()) return;
            Job job = std::move(jobs.front());
            jobs.pop_front();
            hold.unlock();
            Safely("work", job.work);
            job.work = nullptr;  // what it holds is freed before the answer may look at it
            hold.lock();
            finished.push_back(job.id);
        }
    }

    const AtTheEnd atTheEnd;
    std::vector<std::thread> threads;
    std::mutex lock;
    std::condition_variable wake;
    std::deque<Job> jobs;
    std::vector<std::uint64_t> finished;
    bool stopping = false;
};

// Never destroyed: a library may end the program (a display that is gone) while they work.
Crew& files = *new Crew(Crew::AtTheEnd::DropsWork);
Crew& network = *new Crew(Crew::AtTheEnd::DropsWork);
Crew& uploads = *new Crew(Crew::AtTheEnd::FinishesIt);

Crew& CrewOf(Lane lane) {
    return lane == Lane::Files ? files : lane == Lane::Network ? network : uploads;
}

bool threaded = false;
std::atomic<bool> stopping{false};

// Main thread alone: an action never meets a worker.
std::deque<Answer> waiting;
std::unordered_map<std::uint64_t, Answer> atWork;
std::uint64_t lastId = 0;
}  // namespace

void Later(Action<> answer) {
    waiting.push_back({Clock::FrameNumber(), std::move(answer), {}});
}

void Work(std::function<void()> work, Action<> answer, Lane lane) {
    if (!threaded) {
        waiting.push_back({Clock::FrameNumber(), std::move(answer), std::move(work), lane});
        return;
    }
    atWork.emplace(++lastId, Answer{Clock::FrameNumber(), std::move(answer), {}});
    CrewOf(lane).Add({lastId, std::move(work)});
}

bool IsStopping() {
    return isUploading ? Time::now() > endOfUploads.load() : stopping.load();
}

void Start(Workers workers) {
    Stop();
    FinishUploads();
    threaded = workers == Workers::Threads;
    if (!threaded) return;
    files.Start(2);
    network.Start(4);
    uploads.Start(1);
}

void Deliver() {
    EngineLog::TellLinesOfWorkers();
    std::vector<std::uint64_t> done;
    for (Crew* crew : {&files, &network, &uploads}) crew->TakeFinished(done);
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
    endOfUploads = Time::now() + TimeForUploads;
    for (const Answer& each : waiting)
        if (each.work && each.lane == Lane::Uploads) Safely("upload", each.work);
    stopping = true;
    for (Crew* crew : {&files, &network, &uploads}) crew->AskToStop();
    files.Join();
    network.Join();
    threaded = false;
    stopping = false;
    // What an action holds may ask for more while it is let go.
    std::exchange(atWork, {}).clear();
    std::exchange(waiting, {}).clear();
}

void FinishUploads() {
    uploads.Join();
    endOfUploads = Time::time_point::max();
}
}  // namespace Answers
