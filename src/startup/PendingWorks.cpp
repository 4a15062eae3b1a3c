/*
 * Keeps a list of works and marks each as done once. Finished works stay in the list until Clear,
 * so the done part can be counted.
 */
#include "startup/PendingWorks.h"

#include "framework/core/Log.h"

Action<> PendingWorks::Begin(std::string name) {
    const auto work = std::make_shared<Work>(Work{std::move(name)});
    works.push_back(work);
    // A shared_ptr runs its deleter even for a null pointer, so this ends the work when the last
    // copy of the action goes.
    const std::shared_ptr<void> whileHeld(nullptr, [work](void*) { work->isDone = true; });
    return Always([work, whileHeld] { work->isDone = true; });
}

void PendingWorks::Update(double seconds) {
    for (auto& work : works) {
        if (work->isDone) continue;
        work->waited += seconds;
        if (work->waited < LongestWork) continue;
        Log::Error("{0} does not end; the start goes on", work->name);
        work->isDone = true;
    }
}

int PendingWorks::PendingCount() const {
    return static_cast<int>(
        std::count_if(works.begin(), works.end(), [](auto& work) { return !work->isDone; }));
}

float PendingWorks::DonePart() const {
    if (works.empty()) return 1;
    // With 4 works and 1 pending this is 0.75.
    return static_cast<float>(TotalCount() - PendingCount()) / static_cast<float>(TotalCount());
}
