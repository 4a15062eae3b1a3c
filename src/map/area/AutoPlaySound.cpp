/*
 * Adds up frame time and starts the sound anew whenever the interval is exceeded; the old playback
 * is stopped first, so one component never overlaps itself. The time also runs on while muted,
 * when a due play simply does nothing.
 */
#include "map/area/AutoPlaySound.h"

#include "engine/frame/Clock.h"
#include "framework/sound/SoundComponent.h"
#include "framework/sound/SoundExtension.h"

FIELDS_OF(AutoPlaySound, soundName, playSoundInterval, volumn)

void AutoPlaySound::EachFrame() {
    accumulatedTime += Clock::Delta();
    if (accumulatedTime <= playSoundInterval) return;
    accumulatedTime = 0;
    PlaySound();
}

void AutoPlaySound::MuteSound() {
    StopSound();
    isMute = true;
}

void AutoPlaySound::ResumeSound() {
    isMute = false;
    PlaySound();
}

void AutoPlaySound::PlaySound() {
    if (isMute || !GameManager::Sound) return;
    StopSound();
    audioIDCache = SoundExtension::PlayAudio(soundName, {.volumeInSoundGroup = volumn});
}

void AutoPlaySound::StopSound() {
    const int playing = std::exchange(audioIDCache, 0);
    if (playing != 0 && GameManager::Sound) GameManager::Sound->StopSound(playing);
}
