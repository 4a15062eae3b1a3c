/*
 * Plays the strike on a stone in two styles, each with its sound and flying debris. Effects come
 * from pools where being active means being taken: OnInit hides them all, a strike activates a
 * free one, and a callback hides it again when it is done. OnInit therefore has to run before the
 * first strike.
 */
#include "events/excavation/ExcavationActivityDigEffect.h"

#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "framework/core/GameManager.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "ui/flights/receivers/PunchGate.h"

FIELDS_OF(BasicDigEffect, pickaxeSkeleton, rockEffectSkeletons)
FIELDS_OF(BeachDigEffect, shovelSkeletons, sandEffects)

namespace {
void PlayDigSound() {
    SoundExtension::PlayAudio("SFX_EXCVB_Dig" +
                              ExcavationActivityModel::Instance().CurrentSuffix());
}

template <class Effect>
void HideAll(const std::vector<Ref<Effect>>& pool) {
    for (const auto& each : pool) each->GetObject().SetActive(false);
}

// Shown at that place; null when none is free.
template <class Effect>
Effect* TakeFree(const std::vector<Ref<Effect>>& pool, Vector2 worldPosition) {
    for (const auto& each : pool) {
        if (each->GetObject().IsActiveSelf()) continue;
        each->GetTransform().SetPosition(worldPosition);
        // Activating the entry is also what reserves it, so the next strike passes it over until
        // Hiding has run.
        each->GetObject().SetActive(true);
        return each.Get();
    }
    return nullptr;
}

Action<> Hiding(Component& effect) {
    return On(&effect, [&effect] { effect.GetObject().SetActive(false); });
}
}  // namespace

void BasicDigEffect::OnInit() {
    pickaxeSkeleton->GetObject().SetActive(false);
    HideAll(rockEffectSkeletons);
}

void BasicDigEffect::PlayDigAnim(Vector2 worldPosition) {
    pickaxeSkeleton->GetObject().SetActive(true);
    pickaxeSkeleton->GetTransform().SetPosition(worldPosition);
    // The debris waits for the end of the pickaxe's clip. There is a single pickaxe, so a strike
    // during another one moves it to the new place.
    pickaxeSkeleton->PlayClip("chuizi").OnComplete(On(this, [=, this] { Burst(worldPosition); }));
}

void BasicDigEffect::Burst(Vector2 worldPosition) {
    PlayDigSound();
    pickaxeSkeleton->GetObject().SetActive(false);
    // With the pool used up only the debris is missing; the sound has been played and the pickaxe
    // hidden already.
    if (Skeleton* debris = TakeFree(rockEffectSkeletons, worldPosition))
        debris->PlayClip("breakStone").OnComplete(Hiding(*debris));
}

void BeachDigEffect::OnInit() {
    HideAll(shovelSkeletons);
    HideAll(sandEffects);
}

void BeachDigEffect::PlayDigAnim(Vector2 worldPosition) {
    Skeleton* shovel = TakeFree(shovelSkeletons, worldPosition);
    // Unlike the pickaxe, a shovel comes from a pool, and without a free one the strike has
    // neither sound nor sand.
    if (!shovel) return;
    Transform& place = shovel->GetTransform();
    // The lift is in local units, so it is added after TakeFree has set the world position.
    place.SetLocalPosition(place.GetLocalPosition() + Vector2(0, 20));
    PlayDigSound();
    shovel->PlayClip("idle")
        .OnEvent("effect", On(this, [=, this] { PlaySandEffect(worldPosition); }))
        .OnComplete(Hiding(*shovel));
}

void BeachDigEffect::PlaySandEffect(Vector2 worldPosition) {
    Particles* sand = TakeFree(sandEffects, worldPosition);
    if (!sand) return;
    PlayEffect(sand);
    // The sand goes back to its pool after a fixed half second, not at a signal from the
    // particles.
    GameManager::Task->AddDelayTriggerTask(0.5f, Hiding(*sand));
}
