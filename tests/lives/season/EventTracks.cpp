/*
 * Samples the progress of every life's event and keeps the best part reached in each run, from
 * which the texts and the mean are drawn.
 */
#include "tests/lives/season/EventTracks.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Format.h"
#include "tests/lives/Life.h"

void EventTracks::Look() {
    for (const Life& life : Life::All()) {
        const Life::Progress now = life.progress ? life.progress() : Life::Progress();
        // Events without a track, or not yet begun, leave no entry; a begun run at 0 does, and
        // lowers the mean.
        if (now.run < 1 || now.whole <= 0) continue;
        double& best = reached[life.feature][now.run];
        // A later, lower reading cannot undo a better one.
        best = std::max(best, std::clamp(now.done / now.whole, 0.0, 1.0));
    }
}

std::string EventTracks::Of(const std::string& feature) const {
    std::string text;
    const auto runs = reached.find(feature);
    if (runs == reached.end()) return text;
    // Rounded for reading only: 299 of 300 shows as 100%, yet HasFinished still says no.
    for (const auto& [run, part] : runs->second)
        text += Format("{0}{1}%", text.empty() ? "" : " ", std::lround(100 * part));
    return text;
}

bool EventTracks::HasFinished(const std::string& feature) const {
    const auto runs = reached.find(feature);
    return runs != reached.end() &&
           std::ranges::any_of(runs->second, [](const auto& run) { return run.second >= 1; });
}

// Each run weighs the same, so an event with more runs counts for more.
double EventTracks::GetMean() const {
    double sum = 0, runs = 0;
    for (const auto& [feature, parts] : reached)
        for (const auto& [run, part] : parts) {
            sum += part;
            ++runs;
        }
    return runs == 0 ? 0 : sum / runs;
}
