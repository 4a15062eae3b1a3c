/*
 * Shares a fixed set of agents among the sounds of one group and hands its volume and mute on to
 * them. A new sound takes the first idle agent, and only when there is none may it push out a
 * playing one.
 */
#include "framework/sound/SoundGroup.h"

#include <algorithm>

SoundGroup::SoundGroup(std::string name, bool avoidBeingReplacedBySamePriority, bool mute,
                       float volume)
    : name(std::move(name)),
      avoidBeingReplacedBySamePriority(avoidBeingReplacedBySamePriority),
      mute(mute),
      volume(volume) {}

void SoundGroup::AddAgent(SoundAgent& agent) {
    agents.push_back(&agent);
    // Refresh reaches just the agents that are already in the list, so a new one gets the present
    // values here.
    agent.Follow(volume, mute);
}

bool SoundGroup::HasAvailableSoundAgent() const {
    return std::ranges::any_of(agents, [](auto& agent) { return !agent->IsPlaying(); });
}

// With busy agents of priority 10, 5 and 8, a sound of priority 20 gets the one with 5, and a
// sound of priority 3 gets none.
SoundAgent* SoundGroup::Choose(int priority) const {
    SoundAgent* chosen = nullptr;
    for (auto& each : agents) {
        SoundAgent& agent = *each;
        // A paused agent counts as idle too, so a held sound can lose its place here.
        if (!agent.IsPlaying()) return &agent;
        if (agent.Priority() < priority) {
            if (!chosen || agent.Priority() < chosen->Priority()) chosen = &agent;
        } else if (agent.Priority() == priority && !avoidBeingReplacedBySamePriority) {
            // The smaller start time belongs to the sound that has been there longer.
            if (!chosen || agent.SetSoundAssetTime() < chosen->SetSoundAssetTime()) chosen = &agent;
        }
    }
    return chosen;
}

bool SoundGroup::Play(int serialId, std::shared_ptr<SoundClip> clip,
                      const PlaySoundParams& params) {
    SoundAgent* agent = Choose(params.priority);
    if (agent) agent->Play(serialId, std::move(clip), params);
    return agent;
}

SoundAgent* SoundGroup::FindAgent(int serialId) const {
    const auto agent =
        std::ranges::find(agents, serialId, [](auto& each) { return each->SerialId(); });
    return agent == agents.end() ? nullptr : agent->Get();
}

void SoundGroup::SetMute(bool on) {
    mute = on;
    Refresh();
}

void SoundGroup::SetVolume(float to) {
    volume = to;
    Refresh();
}

void SoundGroup::Refresh() {
    for (auto& agent : agents) agent->Follow(volume, mute);
}

void SoundGroup::StopAllLoadedSounds(float fadeOutSeconds) {
    for (auto& agent : agents)
        if (agent) agent->Stop(fadeOutSeconds);
}
