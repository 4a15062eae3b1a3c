/*
 * Plays the clips of a skeletal figure on numbered tracks, each with a current play and a queue.
 * PlayClip and Queue make the plays; StepAll gives each active figure that is not frozen the time
 * of the frame, StepTrack advances the plays and tells their events, and Pose follows once all
 * tracks are done. Data may arrive after clips were asked for: a play keeps the name of its clip,
 * and SetData looks it up again.
 */
#include "engine/motion/Skeleton.h"

#include "engine/assets/Assets.h"
#include "engine/base/EngineLog.h"
#include "engine/frame/Clock.h"
#include "engine/motion/SkeletonPlay.h"
#include "engine/scene/Transform.h"

namespace {
constexpr double Hair = 1e-5;  // rounding errors of sums of frames

std::vector<Skeleton*> figures;  // null: destroyed while they were stepped

std::shared_ptr<const SkeletonData::Clip> FindClip(const Skeleton& figure,
                                                   const std::string& clip) {
    const auto& data = figure.GetData();
    const auto* found = data ? data->FindClip(clip) : nullptr;
    if (data && !found)
        EngineLog::Warning("The figure \"{0}\" has no clip \"{1}\"", figure.address, clip);
    // Points to the clip but shares ownership of the whole data, so a play keeps alive what it
    // reads. Without data the clip is null and no warning is given, as the name cannot be judged
    // yet.
    return {data, found};
}
}  // namespace

Skeleton::Skeleton() = default;
Skeleton::~Skeleton() = default;

void Skeleton::Load(std::string from) {
    address = std::move(from);
    Assets::Load(AssetKind::Skeleton, address,
                 On(this, [this, asked = address](AssetRequest answer) {
                     if (address != asked) return;  // another one was asked for meanwhile
                     if (answer.Succeeded())
                         SetData(answer.GetSkeleton());
                     else
                         EngineLog::Warning("{0}: a stand-in plays", answer.GetError());
                 }));
}

void Skeleton::SetData(std::shared_ptr<const SkeletonData> to) {
    data = std::move(to);
    for (auto& track : tracks) {
        // Plays that were started before the data came find their clip here, and none keeps one
        // from the former data.
        if (track.now) track.now->data = FindClip(*this, track.now->clip);
        for (auto& each : track.next) each->data = FindClip(*this, each->clip);
    }
    // Only if no size was set, so one that was chosen elsewhere stays.
    if (data && GetTransform().GetSize() == Vector2()) GetTransform().SetSize(data->size);
    Pose();
}

// A negative number means track 0. Growing may move the tracks in memory, so do not hold a
// reference across a call that could add one.
Skeleton::Track& Skeleton::GetTrack(int track) {
    const std::size_t index = static_cast<std::size_t>(std::max(track, 0));
    if (index >= tracks.size()) tracks.resize(index + 1);
    return tracks[index];
}

Skeleton::Play Skeleton::PlayClip(std::string clip, bool loop, int track) {
    Track& on = GetTrack(track);
    on.Clear();
    const Play play = Queue(std::move(clip), loop, track);
    // The queue is emptied before the start, so the play does not wait behind itself.
    GetTrack(track).Start(std::exchange(GetTrack(track).next, {}).front());
    return play;
}

Skeleton::Play Skeleton::Queue(std::string clip, bool loop, int track) {
    auto body = std::make_shared<Play::Body>();
    body->data = FindClip(*this, clip);
    body->clip = std::move(clip);
    body->loop = loop;
    GetTrack(track).next.push_back(body);
    return Play(std::move(body));
}

void Skeleton::ClearTrack(int track) {
    GetTrack(track).Clear();
}

void Skeleton::ClearTracks() {
    for (std::size_t i = 0; i < tracks.size(); ++i) tracks[i].Clear();
}

bool Skeleton::HasClip(std::string_view clip) const {
    // Until the data is there, any name counts as present.
    return !data || data->FindClip(clip);
}

std::vector<std::string> Skeleton::GetClips() const {
    std::vector<std::string> names;
    if (data) {
        for (auto& clip : data->clips) names.push_back(clip.name);
    }
    return names;
}

Skeleton::Play Skeleton::GetCurrent(int track) const {
    const std::size_t index = static_cast<std::size_t>(std::max(track, 0));
    // Unlike GetTrack this adds no track; a number beyond the last gives an empty Play.
    return index < tracks.size() ? Play(tracks[index].now) : Play();
}

void Skeleton::SetSkin(const std::string& to) {
    skin = to;
    Pose();
}

void Skeleton::GoToLastFrame(int track) {
    Play play = GetCurrent(track);
    play.SetTime(play.GetDuration());
    Pose();
}

// Moves the time at once, without events or completion. In a clip of length 2, going on by 1 from
// 1.5 leads to 0.5 if it loops and to 2 if not.
void Skeleton::UpdateNow(float seconds) {
    for (auto& track : tracks) {
        if (!track.now || track.now->ended) continue;
        const double length = track.now->Length(), to = track.now->time + seconds * speed;
        track.now->time =
            track.now->loop && length > 0 ? std::fmod(to, length) : std::min(to, length);
    }
    Pose();
}

void Skeleton::WhenCreated() {
    figures.push_back(this);
    if (!address.empty() && !data) Load(address);
    // A clip that was already played on any track takes precedence over the starting one.
    if (!startingClip.empty() && tracks.empty()) PlayClip(startingClip, startingLoop);
}

void Skeleton::WhenEnabled() {
    // StepAll gives no time in this frame, so a figure just switched on shows the beginning of its
    // clip.
    enabledIn = Clock::FrameNumber();
}

void Skeleton::WhenDestroyed() {
    ClearTracks();
    // Replaced rather than erased, because StepAll may be walking the list by index; it removes
    // the nulls at its end.
    std::replace(figures.begin(), figures.end(), this, static_cast<Skeleton*>(nullptr));
}

void Skeleton::WhenCopied(const Component& sample) {
    Graphic::WhenCopied(sample);
    auto& from = static_cast<const Skeleton&>(sample);
    skin = from.skin;
    speed = from.speed;
    frozen = from.frozen;
    SetData(from.data);
    // The copy gets plays of its own at the same times. What waits in the queues is not taken
    // over.
    for (std::size_t i = 0; i < from.tracks.size(); ++i) {
        const auto& now = from.tracks[i].now;
        if (now)
            PlayClip(now->clip, now->loop, static_cast<int>(i))
                .SetTime(static_cast<float>(now->time));
    }
}

void Skeleton::StepAll() {
    const std::size_t count = figures.size();  // callbacks may create more
    for (std::size_t i = 0; i < count; ++i) {
        Skeleton* figure = figures[i];
        if (!figure || figure->frozen || !figure->IsActive()) continue;
        figure->Step(figure->enabledIn == Clock::FrameNumber() ? 0
                                                               : Clock::Delta() * figure->speed);
    }
    std::erase(figures, nullptr);
}

void Skeleton::Step(double seconds) {
    if (tracks.empty()) return;
    // By index with the size read each time, as a callback may add tracks and move them in memory.
    for (std::size_t i = 0; i < tracks.size(); ++i) StepTrack(i, seconds);
    Pose();
}

// Callbacks may play anything on any track; what they start begins with the next frame.
void Skeleton::StepTrack(std::size_t index, double seconds) {
    // A long frame may pass through several plays. The copied pointer keeps this one alive even if
    // a callback replaces it on the track.
    while (const auto play = tracks[index].now) {
        // A finished play stays current; something queued later gets past this line and takes
        // over.
        if (play->ended && tracks[index].next.empty()) return;
        if (play->madeIn == Clock::FrameNumber()) seconds = 0;
        const double length = play->Length(), to = std::min(play->time + seconds, length);
        play->SendEvents(to);
        if (!play->current) return;
        play->begun = true;
        // What is left goes to the next round: a step of 0.3 with 0.1 to the end leaves 0.2.
        seconds -= to - play->time;
        play->time = to;
        if (to < length - Hair) return;

        // A play that ended in an earlier frame has told its completion already.
        if (!play->ended) {
            play->SendMissingEvents();
            play->SendComplete();
            if (!play->current) return;
        }
        Track& track = tracks[index];
        // Something queued wins over repeating, so a looping play gives way at the end of its
        // present round.
        if (!track.next.empty()) {
            const auto next = track.next.front();
            track.next.erase(track.next.begin());
            track.Start(next);
        } else if (play->loop) {
            play->time = 0;
            play->begun = false;
            // Such a clip uses up no time, so the loop here would never end.
            if (length <= 0) return;  // one without length takes a frame
        } else {
            play->ended = true;
            // Lets go of whatever the callbacks hold, since the play itself stays on the track.
            play->complete.clear();
            play->listeners.clear();
            return;
        }
    }
}
