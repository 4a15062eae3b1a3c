/*
 * Tells a play's listeners about events and completion, and swaps the plays of a track. The lists
 * are copied before they are told, since a callback may add to them or stop the play. A play that
 * is replaced or cleared loses its callbacks.
 */
#include "engine/motion/SkeletonPlay.h"

using Play = Skeleton::Play;

namespace {
void Tell(const Action<>& action) {
    Safely("skeleton", [&] { action(); });
}
}  // namespace

void Play::Body::SendEvents(double to) {
    // A callback may set another figure.
    for (std::size_t i = 0; current && data && i < data->events.size(); ++i) {
        const SkeletonData::Event& event = data->events[i];
        // An event exactly at `to` is sent and, once begun, one exactly at `time` is not, so two
        // steps that meet at 0.3 send it once. Before the beginning, one at 0 passes, too.
        if (event.time > to || (begun && event.time <= time)) continue;
        const std::string name = event.name;
        const auto told = listeners;
        for (auto& each : told)
            if (each.event == name) Tell(each.action);
    }
}

void Play::Body::SendMissingEvents() {
    const auto told = listeners;
    // Removed before they are told, so a further loop does not send them again.
    std::erase_if(listeners, [this](auto& each) { return !data || !data->HasEvent(each.event); });
    for (auto& each : told)
        if (!data || !data->HasEvent(each.event)) Tell(each.action);
}

void Play::Body::SendComplete() {
    const auto told = complete;
    for (auto& each : told) Tell(each);
}

void Play::Body::Stop() {
    current = false;
    complete.clear();
    listeners.clear();
}

Play& Play::OnComplete(Action<> action) {
    if (body && action) body->complete.push_back(std::move(action));
    return *this;
}

Play& Play::OnEvent(std::string name, Action<> action) {
    if (body && action) body->listeners.push_back({std::move(name), std::move(action)});
    return *this;
}

float Play::GetTime() const {
    return body ? static_cast<float>(body->time) : 0;
}

void Play::SetTime(float seconds) {
    if (!body) return;
    body->time = std::clamp<double>(seconds, 0, body->Length());
    // Going back to 0 makes events at 0 due again.
    body->begun = body->time > 0;
    body->ended = false;
}

float Play::GetDuration() const {
    return body ? static_cast<float>(body->Length()) : Body::StandInLength;
}

const std::string& Play::GetClip() const {
    static const std::string none;
    return body ? body->clip : none;
}

bool Play::IsCurrent() const {
    return body && body->current;
}

void Skeleton::Track::Start(std::shared_ptr<Play::Body> play) {
    if (now) now->Stop();
    now = std::move(play);
    if (now) now->current = true;
}

void Skeleton::Track::Clear() {
    Start(nullptr);
    for (auto& each : std::exchange(next, {})) each->Stop();
}
