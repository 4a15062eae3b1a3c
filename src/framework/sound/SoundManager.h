// Plays sounds by address on groups of players. Features mostly use SoundExtension.
//
//   int steam = GameManager::Sound->PlaySound("SFX_Steam", "Sound", {.loop = true});
//   GameManager::Sound->StopSound(steam, 0.5f);
#pragma once

#include <map>
#include <optional>
#include <string>
#include <unordered_map>
#include <unordered_set>

#include "engine/assets/Assets.h"
#include "framework/core/GameFrameworkEntry.h"
#include "framework/sound/SoundGroup.h"

class SoundManager : public GameFrameworkModule {
public:
    // None when there is no such group.
    SoundGroup* GetSoundGroup(const std::string& name);
    bool HasSoundGroup(const std::string& name) { return GetSoundGroup(name); }
    int SoundGroupCount() const { return static_cast<int>(soundGroups.size()); }
    std::vector<SoundGroup*> GetAllSoundGroups();
    bool MuteSoundGroup(const std::string& name, bool mute);  // false when there is no such group
    // Fails when there is one of that name.
    SoundGroup& AddSoundGroup(SoundGroup group);

    // Returns the sound's serial id, from 1 on; 0 when it is forbidden, or all players of the group
    // are busy.
    int PlaySound(const std::string& assetName, const std::string& groupName,
                  const PlaySoundParams& params = {});
    // Also one that is still loading. False when it was never played.
    bool StopSound(int serialId, float fadeOutSeconds = 0);
    void StopAllLoadedSound(float fadeOutSeconds = 0);
    void StopAllLoadingSounds();
    std::vector<int> GetAllLoadingSoundSerialIds() const;
    void PauseSound(int serialId, float fadeOutSeconds = 0);
    void ResumeSound(int serialId, float fadeInSeconds = 0);
    void ForbidSound(const std::string& assetName, bool forbid);
    bool IsLoadingSound(int serialId) const { return soundsBeingLoaded.contains(serialId); }

    // Reads the list of sounds that stay in memory, short and often heard ones. Until it is there
    // all do.
    void BeginPreloadNoUnloadSoundNames();
    bool IsNoUnloadSoundNamesReady() const { return noUnloadSoundNamesReady; }
    bool ShouldKeepSoundInCache(const std::string& assetName) const;

    std::optional<int> musicSerialId;  // the music that plays now

    void Update(float, float) override {}
    void Shutdown() override;

private:
    SoundAgent* FindAgent(int serialId) const;
    void PlayClip(int serialId, const std::string& assetName, std::shared_ptr<SoundClip> clip,
                  const std::string& groupName, const PlaySoundParams& params);
    void ReadNoUnloadSoundNames(const AssetRequest& answer);

    std::map<std::string, SoundGroup> soundGroups;
    std::unordered_map<int, AssetRequest> soundsBeingLoaded;
    std::unordered_map<std::string, std::shared_ptr<SoundClip>> audioDic;
    std::unordered_set<std::string> forbidSoundsList;
    std::unordered_set<std::string> noUnloadSoundNames;
    bool noUnloadSoundNamesReady = false;
    AssetRequest noUnloadSoundNamesLoading;
    int serialId = 0;
    Living asker;  // answers are for this run
};
