// The sounds of the game: one music at a time, and effects beside it.
//
//   SoundExtension::PlayAudio("SFX_magic_pop_open_02");
//   SoundExtension::PlayMusic("BGM_Board");
//
// Each call returns the sound's serial id, or 0 when it is muted or too many sounds are playing.
// GameManager::Sound->StopSound(id) stops it.
#pragma once

#include <string>

#include "framework/sound/SoundAgent.h"

namespace SoundExtension {
int PlayAudio(const std::string& assetName);  // a little softer than at full volume
int PlayAudio(const std::string& assetName, const PlaySoundParams& params);

// Replaces the current music, and loops.
int PlayMusic(const std::string& assetName);
int PlayAreaMusic();  // the music of the area being decorated
void StopMusic(float fadeOutSeconds = 0);

// Muted music goes on silently; no new one begins.
void MuteMusic(bool mute);
void MuteAudio(bool mute);
}  // namespace SoundExtension
