// The sounds of the game: one music at a time, and effects beside it.
//
//   SoundExtension::PlayAudio("SFX_magic_pop_open_02");
//   SoundExtension::PlayMusic("BGM_Board");
//
// A play answers the sound's serial id; 0 when nothing is played, since the player has switched it
// off or too much is heard already. GameManager::Sound->StopSound(id) stops it.
#pragma once

#include <string>

#include "framework/sound/SoundAgent.h"

namespace SoundExtension {
int PlayAudio(const std::string& assetName);  // a little softer than at full volume
int PlayAudio(const std::string& assetName, const PlaySoundParams& params);

// In place of the music that plays now, and again and again.
int PlayMusic(const std::string& assetName);
int PlayAreaMusic();  // that of the area which is being decorated
void StopMusic(float fadeOutSeconds = 0);

// Muted music goes on silently; no new one begins.
void MuteMusic(bool mute);
void MuteAudio(bool mute);
}  // namespace SoundExtension
