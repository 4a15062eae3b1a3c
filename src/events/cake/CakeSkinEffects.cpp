/*
 * Runs the decorations and sounds that a skin adds to the cake board. The statue and the sounds
 * read the event's highest main series level when a board event reaches them, and the statue and
 * the loop also at their start. The row of moving children needs no event and is placed anew in
 * EachFrame. The loop keeps the id of its sound, which OnRelease needs to stop it.
 */
#include "events/cake/CakeSkinEffects.h"

#include <algorithm>
#include <utility>

#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "framework/core/GameManager.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/CommonEventType.h"
#include "framework/sound/SoundAgent.h"
#include "framework/sound/SoundComponent.h"
#include "framework/sound/SoundExtension.h"

FIELDS_OF(CakeActivitySuShiSpecialfic, speed, stride)
FIELDS_OF(CakeActivitySpecialSe, level, assetName)
FIELDS_OF(CakeActivitySpecialLoopedSe, soundAssetName, startPlayingLevel)

void CakeActivityBBQStatueSpecialEffect::Refresh() {
    constexpr int FirstLevel = 7;
    // Below level 7 the statue is hidden by a scale of 0, while its object stays active.
    GetTransform().SetScale(Event().GetHighestMainSeriesLevel() >= FirstLevel ? 1.0f : 0.0f);
}

void CakeActivityBBQStatueSpecialEffect::OnCommonEvent(const CommonEventArgs& event) {
    // Refresh reads the level when the delayed call runs, not when the event arrives.
    if (event.Type == CommonEventType::CakeBoardNewMainSeriesPropGot)
        After(1, On(this, [this] { Refresh(); }));
}

void CakeActivitySuShiSpecialfic::EachFrame() {
    const auto& children = GetObject().GetChildren();
    // The length after which the row repeats: 5 children at stride 200 make 1000.
    const float cycle = stride * static_cast<float>(children.size());
    // Without children the cycle is 0, and fmod by 0 would give NaN positions.
    if (cycle <= 0) return;
    // Adding a cycle keeps the sum positive when speed is negative: from 0, a step of -40 in a
    // cycle of 1000 gives 960.
    travelled = std::fmod(travelled + speed * Clock::Delta() + cycle, cycle);
    float place = travelled;
    for (const auto& child : children) {
        Transform& item = child->GetTransform();
        place += stride;
        // Positions run from -stride up to cycle - stride. With travelled at 960, the first child
        // has place 1160, which wraps to 160 and lands at -40. The height is left as it was.
        item.SetAnchoredPosition({std::fmod(place, cycle) - stride, item.GetAnchoredPosition().y});
    }
}

void CakeActivitySpecialSe::OnCommonEvent(const CommonEventArgs& event) {
    if (event.Type != CommonEventType::CakeBoardSpecialSETryPlay) return;
    // The level must match exactly, so a higher one does not play this sound.
    if (level == Event().GetHighestMainSeriesLevel()) SoundExtension::PlayAudio(assetName);
}

void CakeActivitySpecialLoopedSe::TryPlaySE() {
    // An id of 0 means that no loop is running. Without this test each further event would start
    // another loop on top.
    if (soundId != 0 || Event().GetHighestMainSeriesLevel() < startPlayingLevel) return;
    PlaySoundParams params;
    params.loop = true;
    soundId = SoundExtension::PlayAudio(soundAssetName, params);
}

void CakeActivitySpecialLoopedSe::OnCommonEvent(const CommonEventArgs& event) {
    if (event.Type == CommonEventType::CakeBoardSpecialSETryPlay) TryPlaySE();
}

void CakeActivitySpecialLoopedSe::OnRelease() {
    constexpr float FadeSeconds = 0.2f;
    // The exchange clears the id as it is handed over, so a second release finds nothing to stop.
    if (soundId != 0) GameManager::Sound->StopSound(std::exchange(soundId, 0), FadeSeconds);
}
