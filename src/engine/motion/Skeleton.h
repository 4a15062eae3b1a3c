// Plays the clips of a figure: a small file names clips with their length, their events and what
// moves. A figure, clip or skin that does not exist behaves as a short one: "has clip" says yes, its
// length is unknown, and a play completes after 0.3 s, never inside the call. Rewards, screens and
// input masks hang on these callbacks.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/draw/Graphic.h"

struct SkeletonData;  // what a figure's file says

class Skeleton : public Graphic {
public:
    // One play of a clip on a track; a handle. Its completion runs at the end of each loop, and not
    // at all when the play is replaced or cleared.
    class Play {
    public:
        struct Body;
        Play() = default;
        explicit Play(std::shared_ptr<Body> body) : body(std::move(body)) {}
        Play& OnComplete(Action<> action);
        // Hears a named event of the clip. The stand-in for a missing clip sends each name that is
        // listened for once, before it completes.
        Play& OnEvent(std::string name, Action<> action);
        float GetTime() const;
        void SetTime(float seconds);
        float GetDuration() const;  // 0.3 when unknown
        const std::string& GetClip() const;
        bool IsCurrent() const;

    private:
        std::shared_ptr<Body> body;
    };

    // The figure by its address; without one, or until it is loaded, the stand-in plays.
    void Load(std::string address);
    void SetData(std::shared_ptr<const SkeletonData> to);

    Play PlayClip(std::string clip, bool loop = false, int track = 0);
    Play Queue(std::string clip, bool loop = false, int track = 0);  // after the one that plays now
    void ClearTrack(int track = 0);
    void ClearTracks();
    bool HasClip(std::string_view clip) const;
    std::vector<std::string> GetClips() const;  // in the file's order
    Play GetCurrent(int track = 0) const;

    void SetSkin(const std::string& skin);
    void SetSpeed(float factor) { speed = factor; }
    float GetSpeed() const { return speed; }
    void Freeze(bool on) { frozen = on; }
    void GoToLastFrame(int track = 0);
    void ResetPose();
    void UpdateNow(float seconds = 0);  // poses it in this very call

    std::string address;        // from the layout
    std::string startingClip;   // played when it is created
    bool startingLoop = true;
    FIELDS(Skeleton, address, startingClip, startingLoop)

    void Draw(Painter& painter, const PaintState& state) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    void WhenCopied(const Component& sample) override;

private:
    friend class SkeletonPlayer;
    struct Track;
    std::shared_ptr<const SkeletonData> data;
    std::vector<std::shared_ptr<Track>> tracks;
    std::string skin;
    float speed = 1;
    bool frozen = false;
};
