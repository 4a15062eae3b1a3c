// Plays the clips of an animated figure, fitted into the object's rectangle; SkeletonData.h
// describes the file format. A missing figure, clip or skin acts as a short stand-in, whose play
// completes after 0.3 s, never inside the call: rewards, forms and input masks wait for these
// callbacks. A clip that the figure lacks is logged when it is played.
//
// Tracks play side by side; where two of them change one thing, the higher track wins. A clip that
// has ended stays on its last frame. An inactive figure stands still, and so does a frozen one.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/draw/Graphic.h"

class AssetRequest;
struct SkeletonData;

class Skeleton : public Graphic {
public:
    Skeleton();
    ~Skeleton() override;

    // One play of a clip on a track; a handle. Its completion runs at the end of each loop, and not
    // at all when the play is replaced or cleared. Several actions run in the order given.
    class Play {
    public:
        struct Body;
        Play() = default;
        explicit Play(std::shared_ptr<Body> body) : body(std::move(body)) {}
        Play& OnComplete(Action<> action);
        // Listens for a named event of the clip. If the clip lacks that event, as a stand-in does,
        // it fires once before the play completes.
        Play& OnEvent(std::string name, Action<> action);
        float GetTime() const;
        void SetTime(float seconds);  // skips what lies between; at the end it completes next frame
        float GetDuration() const;    // 0.3 when unknown
        const std::string& GetClip() const;
        bool IsCurrent() const;

    private:
        std::shared_ptr<Body> body;
    };

    // Loads the figure at that address. The stand-in plays until it is loaded, or if it is missing.
    void Load(std::string address);
    void SetData(std::shared_ptr<const SkeletonData> to);
    const std::shared_ptr<const SkeletonData>& GetData() const { return data; }

    Play PlayClip(std::string clip, bool loop = false, int track = 0);
    Play Queue(std::string clip, bool loop = false, int track = 0);  // after the one that plays now
    void ClearTrack(int track = 0);
    void ClearTracks();
    bool HasClip(std::string_view clip) const;  // true for any clip until the figure is loaded
    std::vector<std::string> GetClips() const;  // in the file's order
    Play GetCurrent(int track = 0) const;

    void SetSkin(const std::string& skin);
    const std::string& GetSkin() const { return skin; }
    void SetSpeed(float factor) { speed = factor; }
    void Freeze(bool on) { frozen = on; }
    void GoToLastFrame(int track = 0);
    void ResetPose();                   // shows the rest pose until the next frame
    void UpdateNow(float seconds = 0);  // applies the pose immediately, without callbacks

    // How a part of the figure looks at the moment.
    struct Part {
        Matrix place;   // in the figure's own units
        Colour colour;  // with the alpha of all that it hangs on
        int picture = -1;
    };
    const Part* FindPart(std::string_view name) const;

    std::string address;       // in layouts: of="piggy"
    std::string startingClip;  // played when it is created
    bool startingLoop = true;
    FIELDS(Skeleton, address, startingClip, startingLoop, skin)

    void Draw(Painter& painter, const PaintState& state) override;
    Vector2 GetPreferredSize() const override;
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDestroyed() override;
    void WhenCopied(const Component& sample) override;

    // For the engine: advances all figures by this frame's time.
    static void StepAll();

private:
    struct Track;
    void Step(double seconds);
    void StepTrack(std::size_t track, double seconds);
    void Pose(bool atRest = false);
    Track& GetTrack(int track);

    std::shared_ptr<const SkeletonData> data;
    std::vector<Track> tracks;
    std::vector<Part> parts;  // as they are drawn
    std::string skin;
    std::int64_t enabledIn = -1;  // the frame
    float speed = 1;
    bool frozen = false;
};
