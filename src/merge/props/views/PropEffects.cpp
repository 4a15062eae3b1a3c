// Effects around a prop. They go back to their pool when they have played, are no longer wanted, or
// the prop leaves.
#include <limits>

#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/fronts/FeverMode.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/views/effects/PropEffects.h"
#include "ui/effects/skeletons/SkeletonEffects.h"

namespace {
// Shared by the merge effect and the generate effect, as the time until they are given back.
constexpr float AppearSeconds = 1.3f;

Action<SceneObject&> Play(const char* clip, bool loop = true) {
    return Always([=](SceneObject& made) { PropEffects::PlayClip(made, clip, loop); });
}

void Burn(SceneObject& flame) {
    const FeverModeEnum mode = FeverMode::Get().RecentFeverMode();
    const bool isRelay = mode == FeverModeEnum::InFeverRelayMode;
    // Outside the two fever modes the flame is switched off, though it has been spawned.
    flame.SetActive(isRelay || mode == FeverModeEnum::InFeverMode);
    PropEffects::PlayClip(flame, isRelay ? "fire_yellow" : "fire_blue");
}
}  // namespace

// It stays where the two met, and the new prop may be moved away. The last prop of a chain gets a
// grander one.
void Prop::ShowPropMergeEffect() {
    constexpr int LastOfItsRoute = -2;
    // Only this one value stands for the end of a chain; another result, negative or not, plays
    // the common clip.
    const bool isLast =
        propLogic && GameManager::Merge->GetNextRankPropID(propLogic->propId) == LastOfItsRoute;
    const char* clip = isLast ? "top" : "01";
    // Given back first, so that a second merge soon after starts the effect anew.
    mergeEffect.GiveBack();
    mergeEffect.Show("PropMergeEffect", GetObject(), On(this, [=, this](SceneObject& made) {
                         made.SetParent(GetObject().GetParent(), Keep::WorldPlace);
                         made.GetTransform().SetScale(1);
                         PropEffects::PlayClip(made, clip, false);
                     }));
    mergeEffect.GiveBackAfter(AppearSeconds);
}

void Prop::ShowPropGenerateEffect() {
    generateEffect.GiveBack();
    generateEffect.Show("PropGenerateEffect", GetObject());
    generateEffect.GiveBackAfter(AppearSeconds);
}

void Prop::ShowPropGroundFromStorageEffect() {
    // Shares its slot with the generate effect, so whichever of the two comes later replaces the
    // other.
    generateEffect.GiveBack();
    generateEffect.Show("FX_Prop_Ground_FromStorage", GetObject());
    generateEffect.GiveBackAfter(1.5f);
}

void Prop::ShowPropSmokeEffect(bool delay) {
    const auto puff = [](const Ref<SceneObject>& smoke) {
        if (smoke) PropEffects::PlayClip(*smoke, "idle", false);
    };
    const auto begin = [=](SceneObject& made) {
        // Held as a Ref because the smoke may be gone by the time the half second is over; puff
        // then does nothing.
        const Ref<SceneObject> smoke = &made;
        if (!delay) return puff(smoke);
        GameManager::Task->AddDelayTriggerTask(0.5f, Always([=] { puff(smoke); }));
    };
    // Not kept in a field of the prop and placed under its parent, so the smoke plays on when the
    // prop moves or leaves.
    GameManager::ObjectPool->SpawnWithRecycle("PropSmokeEffect", BorrowedEffect::Pool, 2,
                                              GetTransform().GetPosition(), GetObject().GetParent(),
                                              Always(begin));
}

// ---- While another prop is held over it

void Prop::ShowPropCanMergeEffect() {
    if (canMergeEffect.IsWanted() && !canMergeEffect.Get()) return;  // on its way
    canMergeEffect.GiveBack();
    // In practice this never runs out: the show lasts until OnHoverExit clears it or another show
    // takes over.
    BeginShow(std::numeric_limits<float>::max());
    if (body) {
        Transform& figure = body->GetTransform();
        SkeletonDragTween::Create(figure, figure, figure).Bind(*this);
    }
    canMergeEffect.Show("PropCanMergeIndicatingEffect", GetObject(), [](SceneObject& made) {
        if (auto* effect = made.Find<PropCanMergeIndicatingEffect>()) effect->StartAnim();
    });
}

void Prop::RecyclePropCanMergeEffect() {
    SceneObject* shown = canMergeEffect.Get();
    auto* effect = shown ? shown->Find<PropCanMergeIndicatingEffect>() : nullptr;
    // With nothing to play an ending on, the effect is given back at once, which also covers one
    // still on its way.
    if (!effect) return canMergeEffect.GiveBack();
    // A second call during the ending must not start it over.
    if (effect->IsEnding()) return;
    // Given back only when the ending has played, so the sign does not vanish at a stroke.
    effect->EndAnim(On(this, [this] { canMergeEffect.GiveBack(); }));
}

// ---- While a tool is dragged that works on it

void Prop::ShowItemTargetEffect(int animType) {
    const char* look = animType == 0 ? "idle" : animType == 1 ? "idle2" : "idle3";
    itemTargetEffect.Show("FX_PropItemTargetEffect", GetObject(), Play(look));
}
void Prop::RecycleItemTargetEffect() {
    itemTargetEffect.GiveBack();
}

void Prop::ShowCanUpgradeEffect() {
    // More than a look: OnHoverEnter takes a wanted effect here as the sign that the held wild
    // card works on this prop.
    canUpgradeEffect.Show("FX_PropCanUpgradeEffect", GetObject(), Play("idle3"));
}
void Prop::RecycleCanUpgradeEffect() {
    canUpgradeEffect.GiveBack();
}

// ---- In flight

void Prop::ShowPropTrailEffect() {
    // A trail from an earlier flight may still be waiting to be given back, so it is dropped
    // before the new one.
    trailEffect.GiveBack();
    trailEffect.Show("FX_Prop_Trail", GetObject(),
                     Always([](SceneObject& made) { made.SetFirstSibling(); }));
}
void Prop::RecyclePropTrailEffect() {
    // The trail gets half a second to run out behind the prop.
    if (trailEffect.IsWanted()) trailEffect.GiveBackAfter(0.5f);
}

// ---- In the fever

void Prop::ShowFeverModeEffect() {
    // Already there, so it is only lit again, which changes its colour when the mode has changed.
    if (SceneObject* shown = feverModeEffect.Get()) return Burn(*shown);
    feverModeEffect.Show("FX_PropFeverModeEffect", GetObject(), On(this, [this](SceneObject& made) {
                             // Placed right after the body, so it comes before whatever else
                             // follows the body among its siblings.
                             if (body) made.SetSiblingIndex(body->SiblingIndex() + 1);
                             // The mode is read when the effect arrives, not when it was asked
                             // for, since the fever may have changed meanwhile.
                             Burn(made);
                         }));
}
void Prop::RecycleFeverModeEffect() {
    feverModeEffect.GiveBack();
}
