/*
 * Builds the groups Music and Sound when the component is created, gives each a scene object with
 * its agents as children, and then asks for the list of sounds that stay in memory.
 */
#include "framework/sound/SoundComponent.h"

#include "engine/base/Format.h"
#include "engine/scene/SceneObject.h"

namespace {
struct GroupSetting {
    const char* name;
    float volume;
    int agentHelperCount;
};
constexpr GroupSetting Groups[] = {
    {"Music", 0.6f, 3},  // a tune of its own goes with the change of an area
    {"Sound", 1.0f, 12},
};
}  // namespace

void SoundComponent::WhenCreated() {
    ModuleComponent::WhenCreated();
    for (const GroupSetting& setting : Groups) {
        SoundGroup& group = AddSoundGroup({setting.name, false, false, setting.volume});
        auto& place = SceneObject::Create(Format("Sound Group - {0}", setting.name), &GetObject());
        for (int i = 0; i < setting.agentHelperCount; ++i) {
            const auto name = Format("Sound Agent Helper - {0} - {1}", setting.name, i);
            // AddAgent passes the group's volume on at once, 0.6 for Music.
            group.AddAgent(SceneObject::Create(name, &place).Add<SoundAgent>());
        }
    }
    BeginPreloadNoUnloadSoundNames();
}
