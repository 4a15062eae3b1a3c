/*
 * Turns an asset name into a playing sound. PlaySound gives out a serial id, then plays a kept
 * clip at once or loads it and plays it when the answer comes. While it loads, the id stands in
 * soundsBeingLoaded; later the agent that plays it carries the id, which is why StopSound looks in
 * both places. The answers are bound to asker, which Shutdown retires before it clears the tables.
 */
#include "framework/sound/SoundManager.h"

#include "engine/data/Json.h"
#include "framework/core/FrameworkError.h"
#include "framework/core/Log.h"

SoundGroup* SoundManager::GetSoundGroup(const std::string& name) {
    const auto found = soundGroups.find(name);
    return found == soundGroups.end() ? nullptr : &found->second;
}

SoundGroup& SoundManager::AddSoundGroup(SoundGroup group) {
    // Copied first, because the group is moved in the next call and the error text needs the name
    // as well.
    const std::string name = group.Name();
    const auto [place, isNew] = soundGroups.try_emplace(name, std::move(group));
    if (!isNew) throw FrameworkError("Already have sound group: " + name);
    return place->second;
}

int SoundManager::PlaySound(const std::string& assetName, const std::string& groupName,
                            const PlaySoundParams& params) {
    if (forbidSoundsList.contains(assetName)) return 0;
    SoundGroup* group = GetSoundGroup(groupName);
    // An idle agent is needed at this moment, whatever the priority. Other sounds may take it
    // while the clip loads, and then the group decides by priority.
    if (!group || !group->HasAvailableSoundAgent()) return 0;
    // Counted up before use, so the first id is 1 and 0 stays free to mean that nothing plays.
    const int id = ++serialId;
    const auto kept = audioDic.find(assetName);
    if (kept != audioDic.end()) {
        PlayClip(id, assetName, kept->second, groupName, params);
        return id;
    }
    // Captures copies of the names and settings, since the caller's own may be gone when the
    // answer comes.
    const auto hear = [=, this](const AssetRequest& answer) {
        // Comes before the check for failure, so that a failed sound doesn't count as loading for
        // ever.
        soundsBeingLoaded.erase(id);
        if (!answer.Succeeded())
            return Log::Error("Load audioClip {0} failed: {1}", assetName, answer.GetError());
        // The clip is kept even if the group then has no agent for it, and the next call plays it
        // without loading.
        if (ShouldKeepSoundInCache(assetName)) audioDic[assetName] = answer.GetSound();
        PlayClip(id, assetName, answer.GetSound(), groupName, params);
    };
    soundsBeingLoaded[id] = Assets::Load(AssetKind::Sound, assetName, On(&asker, hear));
    return id;
}

void SoundManager::PlayClip(int id, const std::string& assetName, std::shared_ptr<SoundClip> clip,
                            const std::string& groupName, const PlaySoundParams& params) {
    SoundGroup* group = GetSoundGroup(groupName);
    if (group && !group->Play(id, std::move(clip), params))
        Log::Warning("Sound Ignored Due To Low Priority: {0}", assetName);
}

bool SoundManager::StopSound(int id, float fadeOutSeconds) {
    // Taking the request out of the table and releasing it ends a sound that nobody has heard yet,
    // so the fade plays no part.
    if (auto loading = soundsBeingLoaded.extract(id)) {
        loading.mapped().Release();
        return true;
    }
    SoundAgent* agent = FindAgent(id);
    if (agent) agent->Stop(fadeOutSeconds);
    // An agent keeps its id when its sound has run out, so this is still true until another sound
    // takes the agent.
    return agent;
}

void SoundManager::PauseSound(int id, float fadeOutSeconds) {
    if (SoundAgent* agent = FindAgent(id)) return agent->Pause(fadeOutSeconds);
    Log::Warning("Can not find sound '{0}' to pause.", id);
}

void SoundManager::ResumeSound(int id, float fadeInSeconds) {
    if (SoundAgent* agent = FindAgent(id)) return agent->Resume(fadeInSeconds);
    Log::Warning("Can not find sound '{0}' to resume.", id);
}

void SoundManager::ForbidSound(const std::string& assetName, bool forbid) {
    if (forbid) {
        forbidSoundsList.insert(assetName);
    } else {
        forbidSoundsList.erase(assetName);
    }
}

SoundAgent* SoundManager::FindAgent(int id) const {
    for (auto& [name, group] : soundGroups)
        if (SoundAgent* agent = group.FindAgent(id)) return agent;
    return nullptr;
}

void SoundManager::BeginPreloadNoUnloadSoundNames() {
    // One load is enough: a second call does nothing while the first is running or after it has
    // been answered.
    if (noUnloadSoundNamesReady || noUnloadSoundNamesLoading.IsValid()) return;
    noUnloadSoundNamesLoading = Assets::Load(AssetKind::Bytes, "NoUnloadSounds",
                                             On(&asker, [this](const AssetRequest& answer) {
                                                 // Set on failure too. The list is then empty, and
                                                 // ShouldKeepSoundInCache goes on keeping every
                                                 // sound.
                                                 noUnloadSoundNamesReady = true;
                                                 ReadNoUnloadSoundNames(answer);
                                                 noUnloadSoundNamesLoading.Release();
                                             }));
}

void SoundManager::ReadNoUnloadSoundNames(const AssetRequest& answer) {
    if (!answer.Succeeded() || answer.GetBytes()->empty()) return;
    const Json names = Json::Parse(*answer.GetBytes());
    if (!names.AsList()) return Log::Error("NoUnloadSounds is no list of names");
    for (const Json& name : *names.AsList())
        if (name.AsText()) noUnloadSoundNames.insert(*name.AsText());
}

bool SoundManager::ShouldKeepSoundInCache(const std::string& assetName) const {
    return noUnloadSoundNames.empty() || noUnloadSoundNames.contains(assetName);
}

void SoundManager::Shutdown() {
    // Comes first, so that no late answer fills the tables that are cleared below.
    asker.Retire();
    soundGroups.clear();
    soundsBeingLoaded.clear();
    forbidSoundsList.clear();
    audioDic.clear();
}

std::vector<SoundGroup*> SoundManager::GetAllSoundGroups() {
    std::vector<SoundGroup*> groups;
    // The pointers stay valid when more groups are added, since a std::map doesn't move its
    // elements.
    for (auto& [name, group] : soundGroups) groups.push_back(&group);
    return groups;
}

bool SoundManager::MuteSoundGroup(const std::string& name, bool mute) {
    SoundGroup* group = GetSoundGroup(name);
    if (group) group->SetMute(mute);
    return group != nullptr;
}

void SoundManager::StopAllLoadedSound(float fadeOutSeconds) {
    for (auto& [name, group] : soundGroups) group.StopAllLoadedSounds(fadeOutSeconds);
}

void SoundManager::StopAllLoadingSounds() {
    // Goes through a copy of the ids, because StopSound removes entries from the table itself.
    for (const int id : GetAllLoadingSoundSerialIds()) StopSound(id);
}

std::vector<int> SoundManager::GetAllLoadingSoundSerialIds() const {
    std::vector<int> ids;
    for (const auto& [id, request] : soundsBeingLoaded) ids.push_back(id);
    return ids;
}
