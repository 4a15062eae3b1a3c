/*
 * Offers the game's sounds as plain functions over GameManager::Sound and fixes the group names.
 * Starting a sound asks first whether its group exists and is not muted; otherwise it returns 0
 * and loads nothing. The manager's musicSerialId remembers the current music, so that the next one
 * can stop it.
 */
#include "framework/sound/SoundExtension.h"

#include "engine/base/Format.h"
#include "framework/sound/MusicPlace.h"
#include "framework/sound/SoundComponent.h"

namespace {
constexpr const char* Music = "Music";
constexpr const char* Effects = "Sound";

bool IsHeard(const char* group) {
    SoundGroup* found = GameManager::Sound ? GameManager::Sound->GetSoundGroup(group) : nullptr;
    return found && !found->Mute();
}

void MuteGroup(const char* group, bool mute) {
    if (GameManager::Sound) GameManager::Sound->GetSoundGroup(group)->SetMute(mute);
}
}  // namespace

int SoundExtension::PlayAudio(const std::string& assetName) {
    return PlayAudio(assetName, {.volumeInSoundGroup = 0.9f});
}

int SoundExtension::PlayAudio(const std::string& assetName, const PlaySoundParams& params) {
    return IsHeard(Effects) ? GameManager::Sound->PlaySound(assetName, Effects, params) : 0;
}

int SoundExtension::PlayMusic(const std::string& assetName) {
    // Returns before StopMusic, so a muted music that is already running isn't replaced.
    if (!IsHeard(Music)) return 0;
    StopMusic();
    const PlaySoundParams params{.loop = true, .priority = 64, .fadeInSeconds = 1};
    const int serialId = GameManager::Sound->PlaySound(assetName, Music, params);
    GameManager::Sound->musicSerialId = serialId;
    return serialId;
}

int SoundExtension::PlayAreaMusic() {
    // Area 3 gives "BGM_Area3".
    return PlayMusic(Format("BGM_Area{0}", MusicPlace::Get().Area()));
}

void SoundExtension::StopMusic(float fadeOutSeconds) {
    if (!GameManager::Sound) return;
    // Reading the id also empties it, so a second call finds nothing left to stop.
    const auto serialId = std::exchange(GameManager::Sound->musicSerialId, std::nullopt);
    if (serialId) GameManager::Sound->StopSound(*serialId, fadeOutSeconds);
}

void SoundExtension::MuteMusic(bool mute) {
    MuteGroup(Music, mute);
}

void SoundExtension::MuteAudio(bool mute) {
    MuteGroup(Effects, mute);
}
