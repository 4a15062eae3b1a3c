/*
 * Plays haptic effects through the platform's client and goes silent after a failure. Each effect
 * passes through Run, which checks the conditions, sets the client's switch and catches
 * exceptions. The debug variants take the same way but skip the conditions, an earlier failure
 * included.
 */
#include "services/device/GameHapticManager.h"

#include "engine/services/CrashReports.h"
#include "engine/services/Services.h"
#include "framework/core/Singleton.h"
#include "player/PlayerDataComponent.h"
#include "services/device/SystemInfoManager.h"

namespace {
// After one failure nothing moves any more until the game is started again.
struct Trouble : Singleton<Trouble> {
    bool happened = false;
};

enum class Settings { Obey, Ignore };

bool IsMuted() {
    // No player data counts as muted, so nothing plays before it exists.
    return !GameManager::PlayerData || GameManager::PlayerData->GetShakeMuted();
}

bool MayPlay() {
    return !Trouble::Instance().happened && !IsMuted() &&
           !SystemInfoManager::IsLowPerformanceMachine() && Services::Get().haptics->IsSupported();
}

template <class Effect>
void Run(Settings settings, Effect effect) {
    try {
        // The check stands inside the try, so an exception from IsSupported also ends the effects
        // for this run.
        if (settings == Settings::Obey && !MayPlay()) return;
        HapticClient& client = *Services::Get().haptics;
        // A debug call switches the client on even for a muted player; SyncMuteState brings the
        // player's choice back.
        client.SetEnabled(settings == Settings::Ignore || !IsMuted());
        effect(client);
    } catch (const std::exception& error) {
        Trouble::Instance().happened = true;
        Services::Get().crashReports->Report(std::string("haptics: ") + error.what());
    }
}

void PlayPresetWith(Settings settings, GameHapticPreset preset) {
    // Relies on None being the first preset and Failure the last: one added after Failure is
    // dropped until this bound moves.
    if (preset <= GameHapticPreset::None || preset > GameHapticPreset::Failure) return;
    Run(settings, [=](HapticClient& client) { client.Play(preset); });
}
}  // namespace

void GameHapticManager::PlayPreset(GameHapticPreset preset) {
    PlayPresetWith(Settings::Obey, preset);
}
void GameHapticManager::PlayPresetForDebug(GameHapticPreset preset) {
    PlayPresetWith(Settings::Ignore, preset);
}

void GameHapticManager::Play(std::int64_t milliseconds) {
    const float seconds = static_cast<float>(milliseconds) / 1000;
    // Middle strength for a limited time: 5 ms becomes 0.01 s, and 5000 ms becomes 2 s.
    PlayConstant(0.5f, 0.5f, std::clamp(seconds, 0.01f, 2.0f));
}

void GameHapticManager::PlayConstant(float amplitude, float frequency, float seconds) {
    Run(Settings::Obey,
        [=](HapticClient& client) { client.PlayConstant(amplitude, frequency, seconds); });
}
void GameHapticManager::PlayConstantForDebug(float amplitude, float frequency, float seconds) {
    Run(Settings::Ignore,
        [=](HapticClient& client) { client.PlayConstant(amplitude, frequency, seconds); });
}

void GameHapticManager::SyncMuteState() {
    if (GameManager::PlayerData) Services::Get().haptics->SetEnabled(!IsMuted());
}
