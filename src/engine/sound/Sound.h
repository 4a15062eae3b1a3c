// Sounds: clips by address, and sources that play them. Without a sound device all goes on
// silently, and a clip ends when it would have ended.
#pragma once

#include <memory>
#include <string>

#include "engine/scene/Component.h"

struct Samples;
struct Voice;

class SoundClip {
public:
    // Without samples it is silence of no length: what a missing sound is.
    explicit SoundClip(std::string name, std::shared_ptr<const Samples> samples = nullptr);
    float GetLength() const;  // seconds
    const std::string& GetName() const { return name; }

private:
    friend class SoundSource;
    std::string name;
    std::shared_ptr<const Samples> samples;
};

class SoundSource : public Component {
public:
    void SetClip(std::shared_ptr<SoundClip> to);  // stops the one before
    const std::shared_ptr<SoundClip>& GetClip() const { return clip; }
    void Play();  // from its begin, or from where SetTime moved it
    void Stop();
    void Pause();
    void Resume();           // only what was paused
    bool IsPlaying() const;  // false while paused and after the end
    float GetTime() const;
    void SetTime(float seconds);

    void SetVolume(float to);  // 0 to 1
    float GetVolume() const { return volume; }
    void SetMute(bool on);
    bool IsMute() const { return mute; }
    void SetLoop(bool on);
    void SetPitch(float to);  // 1 = as recorded
    void SetPan(float to);    // -1 left to 1 right
    // With too many sounds at once those with the largest number fall silent first.
    void SetPriority(int to);

    void WhenDestroyed() override { Stop(); }

private:
    void Apply();
    std::shared_ptr<SoundClip> clip;
    std::shared_ptr<Voice> voice;  // shared with the sound thread, behind its lock
    float startTime = 0;
    float volume = 1, pitch = 1, pan = 0;
    int priority = 128;
    bool mute = false, loop = false, paused = false;
};

namespace Sound {
// Reads a sound file; none when it is damaged. May be called on any thread.
std::shared_ptr<SoundClip> Read(const std::string& file, const std::string& name);

// For the engine. Silent: no device is opened, and time passes with Step.
void Open(bool silent);
void Step();
void SetPaused(bool on);
void Close();
}  // namespace Sound
