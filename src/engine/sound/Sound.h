// Sounds: clips by address, and sources that play them. Without a sound device all goes on silently,
// and a clip ends when it would have ended.
#pragma once

#include <memory>
#include <string>

#include "engine/scene/Component.h"

class SoundClip {
public:
    virtual ~SoundClip() = default;
    virtual float GetLength() const = 0;  // seconds
    virtual const std::string& GetName() const = 0;
};

class SoundSource : public Component {
public:
    ~SoundSource() override;
    void SetClip(std::shared_ptr<SoundClip> to);
    const std::shared_ptr<SoundClip>& GetClip() const { return clip; }
    void Play();
    void Stop();
    void Pause();
    void Resume();
    bool IsPlaying() const;   // false while paused and after the end
    float GetTime() const;
    void SetTime(float seconds);

    void SetVolume(float to);  // 0 to 1
    float GetVolume() const { return volume; }
    void SetMute(bool on);
    bool IsMute() const { return mute; }
    void SetLoop(bool on);
    bool IsLoop() const { return loop; }
    void SetPitch(float to);   // 1 = as recorded
    float GetPitch() const { return pitch; }
    void SetPan(float to);     // -1 left to 1 right
    float GetPan() const { return pan; }
    void SetPriority(int to) { priority = to; }  // the least important falls silent first
    int GetPriority() const { return priority; }

    void WhenDestroyed() override;

private:
    void Apply();
    std::shared_ptr<SoundClip> clip;
    struct Voice;
    std::shared_ptr<Voice> voice;
    float volume = 1, pitch = 1, pan = 0;
    int priority = 128;
    bool mute = false, loop = false;
};

namespace Sound {
void Open(bool silent);
void Close();
}  // namespace Sound
