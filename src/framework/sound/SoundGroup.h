// Sounds that share a volume, a mute switch and a fixed number of players.
#pragma once

#include <string>
#include <vector>

#include "framework/sound/SoundAgent.h"

class SoundGroup {
public:
    SoundGroup(std::string name, bool avoidBeingReplacedBySamePriority, bool mute, float volume);

    const std::string& Name() const { return name; }
    void AddAgent(SoundAgent& agent);
    int SoundAgentCount() const { return static_cast<int>(agents.size()); }
    bool HasAvailableSoundAgent() const;
    void StopAllLoadedSounds(float fadeOutSeconds = 0);

    // False when every player is busy with something more important. Of equal ones the oldest gives
    // way, unless the group avoids that.
    bool Play(int serialId, std::shared_ptr<SoundClip> clip, const PlaySoundParams& params);
    SoundAgent* FindAgent(int serialId) const;  // none when it plays no such sound

    bool Mute() const { return mute; }
    void SetMute(bool on);
    float Volume() const { return volume; }
    void SetVolume(float to);

private:
    SoundAgent* Choose(int priority) const;
    void Refresh();

    std::string name;
    bool avoidBeingReplacedBySamePriority;
    bool mute;
    float volume;
    std::vector<Ref<SoundAgent>> agents;
};
