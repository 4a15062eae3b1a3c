/*
 * Takes one sound source through the life of a sound: Play fills it, a check in each frame notices
 * when the sound has run out, and Reset empties it for the next one. The volume is the product of
 * the group's, the sound's own and the fade, and Refresh puts it together. One fade runs at a
 * time, as a new one kills the one before it.
 */
#include "framework/sound/SoundAgent.h"

#include "engine/frame/Clock.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"

void SoundAgent::WhenCreated() {
    source = &GetObject().FindOrAdd<SoundSource>();
}

void SoundAgent::EachFrame() {
    // A held sound isn't playing either, so without isPaused it would lose its clip here.
    if (source->GetClip() && !source->IsPlaying() && !isPaused) Reset();
}

void SoundAgent::Play(int newSerialId, std::shared_ptr<SoundClip> clip,
                      const PlaySoundParams& newParams) {
    Reset();
    serialId = newSerialId;
    params = newParams;
    setSoundAssetTime = Clock::UnscaledTime();
    source->SetClip(std::move(clip));
    source->SetTime(params.time);
    source->SetLoop(params.loop);
    source->SetPitch(params.pitch);
    source->SetPan(params.panStereo);
    // Turned round: the default 0 becomes 128, and 100 would become 28.
    source->SetPriority(128 - params.priority);
    // Set before the source starts, so that a sound that fades in is silent from its first moment.
    fade = params.fadeInSeconds > 0 ? 0.0f : 1.0f;
    Refresh();
    source->Play();
    if (params.fadeInSeconds > 0) Fade(1, params.fadeInSeconds);
}

void SoundAgent::Stop(float fadeOutSeconds) {
    if (fadeOutSeconds <= 0) return Reset();
    Fade(0, fadeOutSeconds, On(this, &SoundAgent::Reset));
}

void SoundAgent::Pause(float fadeOutSeconds) {
    if (!IsPlaying()) return;
    if (fadeOutSeconds <= 0) return Hold();
    Fade(0, fadeOutSeconds, On(this, &SoundAgent::Hold));
}

void SoundAgent::Hold() {
    Motion::Kill(*this);
    // Read before the source pauses. If the sound ran out during the fade, this stays false and
    // EachFrame empties the agent.
    isPaused = IsPlaying();
    source->Pause();
}

void SoundAgent::Resume(float fadeInSeconds) {
    Motion::Kill(*this);
    isPaused = false;
    source->Resume();
    if (fadeInSeconds > 0) return Fade(1, fadeInSeconds);
    fade = 1;
    Refresh();
}

void SoundAgent::Reset() {
    Motion::Kill(*this);
    isPaused = false;
    source->SetClip(nullptr);
    // The serial id stays, so the agent can still be found by it until its next sound.
    params = {};
    fade = 1;
}

void SoundAgent::Fade(float to, float seconds, Action<> end) {
    Motion::Kill(*this);
    const auto set = [this](float value) {
        fade = value;
        Refresh();
    };
    Motion::Number(*this, fade, to, seconds, On(this, set)).Ease(Ease::Linear).OnComplete(end);
}

void SoundAgent::Follow(float volume, bool mute) {
    groupVolume = volume;
    groupMute = mute;
    Refresh();
}

void SoundAgent::Refresh() {
    source->SetVolume(groupVolume * params.volumeInSoundGroup * fade);
    source->SetMute(groupMute || params.muteInSoundGroup);
}
