// Small movements of the device that go with touches, unless the player switched them off or the
// device is too weak.
//
//   GameHapticManager::PlayPreset(GameHapticPreset::MediumImpact);
#pragma once

#include <cstdint>

#include "engine/services/Haptics.h"

using GameHapticPreset = HapticPreset;

namespace GameHapticManager {
void PlayPreset(GameHapticPreset preset);
// From 0.01 to 2 s.
void Play(std::int64_t milliseconds);
void PlayConstant(float amplitude, float frequency, float seconds);
// The player's setting changed.
void SyncMuteState();

// For the developer console: whatever the settings are.
void PlayPresetForDebug(GameHapticPreset preset);
void PlayConstantForDebug(float amplitude, float frequency, float seconds);
}  // namespace GameHapticManager
