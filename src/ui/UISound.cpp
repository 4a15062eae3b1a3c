#include "ui/UISound.h"

#include "engine/assets/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/Sound.h"
#include "ui/GameUIComponent.h"

// One source for each effect; a second play of the same one begins anew.
void PlayUISound(const std::string& effect) {
    if (!GameManager::UI) return;
    SceneObject& ui = GameManager::UI->GetObject();
    SceneObject* object = ui.FindChild(effect);
    if (!object) object = &SceneObject::Create(effect, &ui);
    const Ref<SoundSource> source = &object->FindOrAdd<SoundSource>();
    if (source->GetClip()) return source->Play();
    Assets::Load(AssetKind::Sound, effect, On(source.Get(), [source](AssetRequest answer) {
        source->SetClip(answer.GetSound());
        source->Play();
    }));
}
