// What the puzzle lets the player hear and feel.
#pragma once

#include <string>

#include "framework/sound/SoundComponent.h"
#include "framework/sound/SoundExtension.h"
#include "services/device/GameHapticManager.h"

// Every sound goes through Play, which drops it while the puzzle is silent. Only the cat sound
// keeps its serial id, because only that one can be cut short.
class RazizudiSounds {
public:
    void PlayBoardEnter() const { Play("board_enter_1"); }
    void PlayMarkX() const { Play("mark_x_2", 32); }
    void PlayUnmarkX() const { Play("unmark_x_2", 32); }
    // A new cat sound overwrites the id, so StopMarkCat reaches just the latest. While silent the
    // id becomes 0 and there is nothing to stop.
    void PlayMarkCat() { markCatSerialId = Play("mark_cat", 48); }
    void PlayMarkWrong() const { Play("mark_wrong_1", 64); }
    void PlayUseHint() const { Play("use_hint"); }
    void PlayAllCleared() const { Play("all_cleared"); }
    void PlayLevelWin() const { Play("level_win"); }
    void PlayLevelFail() const { Play("level_fail"); }

    void StopMarkCat() {
        if (markCatSerialId > 0) GameManager::Sound->StopSound(std::exchange(markCatSerialId, 0));
    }
    // Holds back later sounds only; one that is already playing goes on.
    void SetSilent(bool silent) { isSilent = silent; }
    void Reset() {
        isSilent = false;
        StopMarkCat();
    }

private:
    int Play(const std::string& sound, int priority = 0) const {
        if (isSilent) return 0;
        // Zero means that no priority was given, and the options are left out.
        if (priority == 0) return SoundExtension::PlayAudio(sound);
        return SoundExtension::PlayAudio(sound, {.priority = priority});
    }

    bool isSilent = false;
    int markCatSerialId = 0;
};

namespace RazizudiHaptics {
inline void PlayMarkToggle() {
    GameHapticManager::PlayPreset(GameHapticPreset::LightImpact);
}
inline void PlayCatAction() {
    GameHapticManager::PlayPreset(GameHapticPreset::MediumImpact);
}
inline void PlayToolOrFail() {
    GameHapticManager::Play(200);
}
inline void PlayWin() {
    GameHapticManager::PlayPreset(GameHapticPreset::Success);
}
}  // namespace RazizudiHaptics
