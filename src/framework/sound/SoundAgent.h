// Plays one sound at a time for its group, fades it, and is free again when it has ended.
#pragma once

#include <memory>
#include <string>

#include "engine/base/Action.h"
#include "engine/sound/Sound.h"

// How a sound is played.
struct PlaySoundParams {
    float time = 0;  // where it starts, in seconds
    bool muteInSoundGroup = false;
    bool loop = false;
    int priority = 0;  // takes the place of a lower one when all agents are busy
    float volumeInSoundGroup = 1;
    float fadeInSeconds = 0;
    float pitch = 1;
    float panStereo = 0;
};

class SoundAgent : public Component {
public:
    void Play(int serialId, std::shared_ptr<SoundClip> clip, const PlaySoundParams& params);
    void Stop(float fadeOutSeconds = 0);
    // A paused sound keeps its place until it is stopped or another sound needs the player.
    void Pause(float fadeOutSeconds = 0);
    void Resume(float fadeInSeconds = 0);
    // The group's own volume and mute changed.
    void Follow(float groupVolume, bool groupMute);

    bool IsPlaying() const { return source->IsPlaying(); }
    int SerialId() const { return serialId; }  // of the latest sound; 0 before the first
    int Priority() const { return params.priority; }
    double SetSoundAssetTime() const { return setSoundAssetTime; }
    const SoundSource& Source() const { return *source; }

    void WhenCreated() override;
    void EachFrame() override;

private:
    void Reset();
    void Hold();
    void Fade(float to, float seconds, Action<> end = {});
    void Refresh();

    Ref<SoundSource> source;
    PlaySoundParams params;
    int serialId = 0;
    double setSoundAssetTime = 0;
    float groupVolume = 1;
    float fade = 1;  // from 0, silent, to 1
    bool groupMute = false;
    bool isPaused = false;
};
