/*
 * Connects the scene's sources with one mixer. Play makes a new voice from the clip and gives it
 * to the mixer; the source keeps a share of it, through which later changes reach the sound. The
 * device asks for sound on its own thread, so one lock guards the mixer and its voices. With a
 * device, files are decoded and FillDevice moves time on; without one, only their length is read
 * and Step does it.
 */
#include "engine/sound/Sound.h"

#include <SDL.h>

#include <mutex>

#include "engine/base/EngineLog.h"
#include "engine/frame/Clock.h"
#include "engine/sound/Mixer.h"

namespace {
// Never destroyed: the device may still play when a library ends the program.
std::mutex& lock = *new std::mutex;  // the mixer and all voices in it
Mixer& mixer = *new Mixer;
SDL_AudioDeviceID device = 0;

void FillDevice(void*, Uint8* stream, int bytes) {
    std::lock_guard hold(lock);
    mixer.Mix(reinterpret_cast<float*>(stream),
              static_cast<std::size_t>(bytes) / (2 * sizeof(float)));
}
}  // namespace

SoundClip::SoundClip(std::string name, std::shared_ptr<const Samples> samples)
    : name(std::move(name)), samples(std::move(samples)) {}

float SoundClip::GetLength() const {
    return samples ? static_cast<float>(samples->Length()) : 0;
}

void SoundSource::SetClip(std::shared_ptr<SoundClip> to) {
    Stop();
    clip = std::move(to);
}

void SoundSource::Play() {
    // Taken before Stop, which sets the start time back to 0.
    const float from = std::exchange(startTime, 0.0f);
    Stop();
    if (!clip || !clip->samples) return;
    voice = std::make_shared<Voice>();
    voice->samples = clip->samples;
    voice->position = from * static_cast<double>(clip->samples->rate);
    voice->playing = true;
    // Before Add, which reads volume and pan for the first gains, and before the lock, which Apply
    // takes itself and which cannot be taken twice.
    Apply();
    std::lock_guard hold(lock);
    mixer.Add(voice);
}

void SoundSource::Stop() {
    paused = false;
    startTime = 0;
    std::lock_guard hold(lock);
    if (voice) voice->playing = false;
    // The mixer keeps its own share until the fade is over, so a new voice can already start
    // beside the old one.
    voice = nullptr;
}

void SoundSource::Pause() {
    std::lock_guard hold(lock);
    if (!voice || !voice->playing) return;
    voice->playing = false;
    paused = true;
}

void SoundSource::Resume() {
    if (!std::exchange(paused, false) || !voice) return;
    std::lock_guard hold(lock);
    voice->playing = true;
    // The mixer drops a paused voice once it is silent, so it has to be added again; its position
    // has stayed in the voice.
    mixer.Add(voice);
}

bool SoundSource::IsPlaying() const {
    std::lock_guard hold(lock);
    return voice && voice->playing;
}

float SoundSource::GetTime() const {
    std::lock_guard hold(lock);
    return voice ? static_cast<float>(voice->position / voice->samples->rate) : startTime;
}

void SoundSource::SetTime(float seconds) {
    if (!clip) return;
    // Stays a millisecond before the end: in a clip of 2 s, a wish for 5 s becomes 1.999 s.
    const float last = std::max(clip->GetLength() - 0.001f, 0.0f);
    startTime = std::clamp(seconds, 0.0f, last);
    std::lock_guard hold(lock);
    // A playing or paused voice moves at once; otherwise the time waits in startTime for the next
    // Play.
    if (voice && (voice->playing || paused)) {
        voice->position =
            std::exchange(startTime, 0.0f) * static_cast<double>(voice->samples->rate);
    }
}

void SoundSource::SetVolume(float to) {
    volume = std::clamp(to, 0.0f, 1.0f);
    Apply();
}
void SoundSource::SetMute(bool on) {
    mute = on;
    Apply();
}
void SoundSource::SetLoop(bool on) {
    loop = on;
    Apply();
}
void SoundSource::SetPitch(float to) {
    pitch = std::clamp(to, 0.01f, 10.0f);
    Apply();
}
void SoundSource::SetPan(float to) {
    pan = std::clamp(to, -1.0f, 1.0f);
    Apply();
}
void SoundSource::SetPriority(int to) {
    priority = to;
    Apply();
}

void SoundSource::Apply() {
    std::lock_guard hold(lock);
    if (!voice) return;
    voice->volume = mute ? 0 : volume;
    voice->pitch = pitch;
    voice->pan = pan;
    voice->loop = loop;
    // Turned round, as the mixer puts large importance first: priority 128 becomes -128 and goes
    // ahead of 200, which becomes -200.
    voice->importance = -priority;
}

namespace Sound {
std::shared_ptr<SoundClip> Read(const std::string& file, const std::string& name) {
    auto samples = device ? ReadSamples(file) : ReadLength(file);
    return samples ? std::make_shared<SoundClip>(name, std::move(samples)) : nullptr;
}

void Open(bool silent) {
    Close();
    if (silent) return;
    SDL_AudioSpec wanted{};
    wanted.freq = Mixer::Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.callback = FillDevice;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
        // The last 0 allows no change of format, so SDL converts where needed and FillDevice can
        // count on stereo floats at the mixer's rate.
        device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
        if (device) {
            SDL_PauseAudioDevice(device, 0);
            return;
        }
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    EngineLog::Warning("no sound: {0}", SDL_GetError());
}

void Step() {
    if (device) return;
    std::lock_guard hold(lock);
    mixer.Skip(Clock::UnscaledDelta());
}

void SetPaused(bool on) {
    if (device) SDL_PauseAudioDevice(device, on);
}

void Close() {
    if (device) {
        // Must happen without the lock: closing waits for a running callback, and that callback
        // may be waiting for the lock.
        SDL_CloseAudioDevice(device);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    device = 0;
    std::lock_guard hold(lock);
    mixer = {};
}
}  // namespace Sound
