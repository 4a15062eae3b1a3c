/*
 * Builds the variant that each slot of an object shows, and animates the change from one variant
 * to the next. ShowUpgradeAnim runs ChangeSlot for each slot: the new variant is made hidden, the
 * old one leaves in the way upgradeEffect asks, and PlayEntrance brings in the new one. These
 * stages are chained by actions, and the caller's action travels with slot 0 only. Depending on
 * the effect, the new variant enters while the old one is still leaving, or only after its exit
 * clip. OnInit must come first, as it sets the area and the slots that a change needs.
 */
#include "map/area/DecorationObject.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "framework/util/screen/AnimationExtension.h"
#include "map/MapDecorationBGPanel.h"
#include "map/area/AutoPlaySound.h"
#include "map/decoration/DecorationModel.h"
#include "services/device/SystemInfoManager.h"

FIELDS_OF(DecorationObjectVariant, effectRootForSkeletonDisappear | MayBeMissing,
          canvasGroupToFadeOut_ForMergeStyle | MayBeMissing, fadeOutDelayInSeconds)
FIELDS_OF(DecorationObject, upgradeEffect, upgradeEffectOverrideTransform | MayBeMissing,
          upgradeEffectOverrideScale, animParents | MayBeMissing, sawTransArray | MayBeMissing,
          hammerTransArray | MayBeMissing, smokeTransArray | MayBeMissing,
          donnotDestroyWhenClearIsFinished, scalePositionOffset, scaleFactor, positionID)

namespace {
using enum DecorationObjectUpgradeEffectType;

constexpr float Instant = 0.03f;
constexpr float PuffSeconds = 0.3f;
constexpr float PictureSeconds = 1;
constexpr float CrossFadeSeconds = 1.5f, BackgroundChangeSeconds = 4.5f;

Skeleton* FigureOf(const SceneObject& variant) {
    return variant.FindBeneath<Skeleton>(true);
}

// Null when the figure has neither.
const char* FirstClip(const Skeleton* figure, std::initializer_list<const char*> clips) {
    // The order of the list is the order of preference. GetData is asked too, because HasClip
    // alone would also say yes for a figure that is still loading.
    for (const char* clip : clips)
        if (figure && figure->GetData() && figure->HasClip(clip)) return clip;
    return nullptr;
}

// HasClip also returns true while the figure is loading; it then plays the clip once it has loaded.
bool HasIdle(const Skeleton* figure) {
    return figure && figure->HasClip("idle");
}

void PlayIdle(const SceneObject& variant) {
    Skeleton* figure = FigureOf(variant);
    if (!HasIdle(figure)) return;
    figure->Freeze(false);
    figure->PlayClip("idle", true);
}

Action<> Destroying(SceneObject& object) {
    return On(object, [&object] { object.Destroy(); });
}

void SetAmbientSound(const SceneObject& variant, bool on) {
    if (auto* sound = variant.FindBeneath<AutoPlaySound>(true)) {
        if (on) {
            sound->ResumeSound();
        } else {
            sound->MuteSound();
        }
    }
}
}  // namespace

std::string DecorationObject::VariantName(int area, int state, int variantId, int slot,
                                          int slotCount) {
    const std::string name = Format("Area{0}_{1}_{2}", area, state, variantId);
    // Area 2, state 1, variant 3 gives "Area2_1_3" for a single slot, and "Area2_1_3_1" for the
    // first of two.
    return slotCount > 1 ? Format("{0}_{1}", name, slot + 1) : name;
}

std::string DecorationObject::GetShownVariant(std::size_t slot) const {
    const bool isShown = slot < decorationVariantObjects.size() && decorationVariantObjects[slot];
    return isShown ? decorationVariantObjects[slot]->GetName() : "";
}

void DecorationObject::After(float seconds, Action<> action) {
    GameManager::Task->AddDelayTriggerTask(seconds, On(this, [action] { action(); }));
}

SceneObject* DecorationObject::MakeVariant(std::size_t slot, int state) {
    // positionID counts from 1, the table's positions from 0.
    const DecorateItem* step = DecorationModel::GetTargetDecorationItem(areaID, positionID - 1);
    if (!step) return nullptr;
    const std::string name = VariantName(areaID, state, step->VariantID, static_cast<int>(slot),
                                         static_cast<int>(animParents.size()));
    SceneObject& parent = animParents[slot]->GetObject();

    // The low-resolution layout needs both a weak machine and an asset of that name. Otherwise the
    // full layout is taken, and without one the sprite, such as "Area2Atlas[Area2_1_3]".
    const bool isPlain =
        SystemInfoManager::IsLowPerformanceMachine() && Assets::Exists(name + "_LowRes");
    SceneObject* variant = nullptr;
    if (isPlain || Assets::Exists(name)) {
        variant = Assets::InstantiateNow(isPlain ? name + "_LowRes" : name, &parent).GetObject();
    } else if (const std::string sprite = Format("Area{0}Atlas[{1}]", areaID, name);
               Pictures::Has(sprite)) {
        variant = &SceneObject::Create(name, &parent);
        Image& image = variant->Add<Image>();
        image.SetPicture(Pictures::Find(sprite));
        image.SetNativeSize();
        image.takesTouches = false;
    }
    // A low-resolution layout gets the common name too, so GetShownVariant answers alike on every
    // machine.
    if (variant) variant->SetName(name);
    return variant;
}

void DecorationObject::OnInit(int areaId) {
    areaID = areaId;
    // An object without slots becomes its own single slot. This comes before the resize, so that
    // both lists have the same length.
    if (animParents.empty()) animParents.emplace_back(&GetTransform());
    decorationVariantObjects.resize(animParents.size());

    const int saved = DecorationModel::Instance().GetTargetDecorationType(DecorateItemID());
    for (std::size_t slot = 0; slot < animParents.size(); ++slot) {
        SceneObject* variant = nullptr;
        // Falls back to earlier states: a saved 2 without a variant tries 1, then 0. If none
        // exists, the slot stays empty.
        for (int state = saved; !variant && state >= 0; --state) variant = MakeVariant(slot, state);
        decorationVariantObjects[slot] = variant;
        if (!variant) continue;
        // This comes before PlayIdle, so that an idle clip, where there is one, has the last word;
        // other figures rest at their end.
        if (Skeleton* figure = FigureOf(*variant)) AnimationExtension::SetToEnd(*figure);
        PlayIdle(*variant);
    }
}

void DecorationObject::FreezeAllSkeletonIfSafe() {
    for (const Ref<SceneObject>& variant : decorationVariantObjects) {
        Skeleton* figure = variant ? FigureOf(*variant) : nullptr;
        if (!figure || HasIdle(figure)) return;
        figure->Freeze(true);
    }
}

void DecorationObject::PlaySkeletonCharacterActiveAnim() {
    Log::Error("PlaySkeletonCharacterActiveAnim was not expected to be called");
    if (upgradeEffect != CharacterSkeletonStyle_DisableEnable) return;
    for (const Ref<SceneObject>& variant : decorationVariantObjects) {
        Skeleton* figure = variant ? FigureOf(*variant) : nullptr;
        if (!figure) continue;
        figure->Freeze(false);
        figure->PlayClip("active");
        figure->Queue("idle", true);
    }
}

// ---- A change

void DecorationObject::ShowUpgradeAnim(int state, Action<> played, float speed) {
    if (animParents.empty()) return played();
    // Slot 0 goes last because its action may run at once, when it has no new variant; the other
    // slots have then already begun. They get an empty action, so `played` is reported once.
    for (std::size_t slot = 1; slot < animParents.size(); ++slot)
        ChangeSlot(slot, state, speed, {});
    ChangeSlot(0, state, speed, std::move(played));
}

void DecorationObject::ChangeSlot(std::size_t slot, int state, float speed, Action<> played) {
    SceneObject* variant = MakeVariant(slot, state);
    // Without a new variant the slot keeps its old one, and the change counts as played.
    if (!variant) return played();
    variant->SetActive(false);
    // `played` is also handed to On by itself, for the case that the variant is gone before its
    // turn.
    const Action<> enter = On(
        variant, [=, this] { PlayEntrance(*variant, slot, speed, played); }, played);
    // The new variant is recorded before the old one has left, so GetShownVariant names it at
    // once. From here on only the exit steps deal with the old one.
    const Ref<SceneObject> old = std::exchange(decorationVariantObjects[slot], variant);
    if (old) {
        AnimateOldDecorationVariant(*old, slot, enter);
    } else {
        enter();
    }
}

// Cases that break let the new variant in at once, while the old one goes on leaving by tweens and
// timers. The two merge styles return instead and hand `gone` on, as it must wait for the exit
// clip and must not run twice.
void DecorationObject::AnimateOldDecorationVariant(SceneObject& old, std::size_t slot,
                                                   Action<> gone) {
    const auto* wishes = old.Find<DecorationObjectVariant>();
    switch (upgradeEffect) {
        case FurnitureStyle_ScaleDownScaleUp:
            Motion::Scale(old.GetTransform(), 0.1f, 0.1f).OnComplete(Destroying(old));
            break;
        case CharacterSkeletonStyle_DisableEnable: {
            const bool hasPlace = wishes && wishes->effectRootForSkeletonDisappear;
            const Transform& place =
                hasPlace ? *wishes->effectRootForSkeletonDisappear : old.GetTransform();
            SpawnEffect("DecorationObjectUpgradeEffect", place.GetPosition(), 1);
            // AnimateNewDecorationVariant hides the new variant for the same 0.3 seconds, so that
            // the swap happens under the puff.
            After(PuffSeconds, Destroying(old));
            break;
        }
        case BackgroundStyle_AlphaUp:
            // In slot 0 the old variant stays opaque while the new one fades in, so no gap shows
            // between them; only the further slots fade out.
            if (slot > 0) Motion::Fade(old.FindOrAdd<GroupAlpha>(), 0, CrossFadeSeconds);
            After(BackgroundChangeSeconds, On(old, [&old] { SetAmbientSound(old, false); }));
            After(slot > 0 ? 5 : 10, Destroying(old));
            break;
        case MergeStyle:
            if (wishes && wishes->canvasGroupToFadeOut_ForMergeStyle) {
                Motion::Fade(*wishes->canvasGroupToFadeOut_ForMergeStyle, 0, 0.2f)
                    .Delay(wishes->fadeOutDelayInSeconds);
            }
            return Clear(old, gone);
        case MergeStyleWithTools:
            // Without a map panel there are no tools to show, and the old variant goes straight to
            // its exit clip.
            if (auto* map = MapDecorationBGPanel::Find()) {
                return map->PlayDecorationToolsAndSmokeAnim(
                    sawTransArray, hammerTransArray, smokeTransArray,
                    On(
                        &old, [this, &old, gone] { Clear(old, gone); }, gone));
            }
            return Clear(old, gone);
        case None:
            After(1, Destroying(old));
            break;
    }
    gone();
}

// The old variant plays its own exit, if it has one.
void DecorationObject::Clear(SceneObject& old, Action<> gone) {
    // `gone` comes before the destruction, so the new variant is started before the old one
    // vanishes. The flag only puts the destruction off by 0.1 seconds.
    const Action<> finish = On(old, [this, &old, gone] {
        gone();
        if (donnotDestroyWhenClearIsFinished) {
            After(0.1f, Destroying(old));
        } else {
            old.Destroy();
        }
    });
    Skeleton* figure = FigureOf(old);
    // "clear" is preferred to "01"; a picture, or a figure with neither, is finished at once.
    const char* exit = FirstClip(figure, {"clear", "01"});
    if (!exit) return finish();
    figure->Freeze(false);
    figure->PlayClip(exit).OnComplete(finish);
}

// Plays a figure's entrance animation. A picture has none, so the map waits a second before it zooms
// out: the player shall see the new look.
void DecorationObject::PlayEntrance(SceneObject& variant, std::size_t slot, float speed,
                                    Action<> played) {
    variant.SetActive(true);
    // The sparkle is for slot 0 only, so that a change with several slots sparkles and sounds
    // once.
    const bool isBuilt = upgradeEffect == MergeStyle || upgradeEffect == MergeStyleWithTools;
    // At once: a figure goes on moving for seconds.
    if (slot == 0 && isBuilt)
        After(0, On(variant, [this, &variant] { Sparkle(variant.GetTransform()); }));
    Skeleton* figure = FigureOf(variant);
    const float pause = figure ? 0 : PictureSeconds;
    const auto show = [=, this, &variant] {
        // Counted from the end of the entrance: a picture in a merge style reports after 0.03 + 1
        // = 1.03 seconds, a figure in the background style after 4.5 + 0.
        After(AnimateNewDecorationVariant(variant, slot) + pause, played);
    };
    const Action<> appear = On(&variant, show, played);
    if (!figure) return appear();
    figure->Freeze(false);
    figure->SetSpeed(speed);
    // The speed holds for the entrance only. Freezing has to come before `appear`, because
    // `appear` may start the idle clip, which unfreezes the figure; the other way round it would
    // stand still.
    AnimationExtension::SetToFirst(*figure, On(figure, [figure, appear] {
        figure->SetSpeed(1);
        figure->Freeze(true);
        appear();
    }));
}

float DecorationObject::AnimateNewDecorationVariant(SceneObject& variant, std::size_t slot) {
    Transform& body = variant.GetTransform();
    const auto sparkle = On(variant, [this, &body] { Sparkle(body); });
    switch (upgradeEffect) {
        case FurnitureStyle_ScaleDownScaleUp:
            // Springs from 0.2 over 1.15 and 0.9 to 1 in 0.7 seconds. The function still returns
            // 0.03, so `played` does not wait for this; a picture's extra second covers it.
            body.SetScale(0.2f);
            Sequence(body)
                .Append(Motion::Scale(body, 1.15f, 0.3f).Ease(Ease::InOutSine))
                .Append(Motion::Scale(body, 0.9f, 0.2f).Ease(Ease::InOutSine))
                .Append(Motion::Scale(body, 1, 0.2f).Ease(Ease::InOutSine));
            SetAmbientSound(variant, true);
            if (slot == 0) After(0.25f, sparkle);
            break;
        case CharacterSkeletonStyle_DisableEnable:
            // PlayEntrance has just shown it; it is hidden again until the puff has had its 0.3
            // seconds.
            variant.SetActive(false);
            After(PuffSeconds, On(variant, [&variant] { variant.SetActive(true); }));
            break;
        case BackgroundStyle_AlphaUp: {
            GroupAlpha& whole = variant.FindOrAdd<GroupAlpha>();
            whole.alpha = 0;
            // Slot 0 fades in from 0 to 1.5 seconds. The further slots follow from 3.4 to 4.9,
            // long after their old variants have faded out at 1.5.
            Motion::Fade(whole, 1, CrossFadeSeconds).Delay(slot > 0 ? 3.4f : 0);
            return BackgroundChangeSeconds;
        }
        case MergeStyle:
        case MergeStyleWithTools:
            PlayIdle(variant);
            break;
        case None:
            break;
    }
    return Instant;
}

void DecorationObject::Sparkle(const Transform& variant) {
    const Transform& place =
        upgradeEffectOverrideTransform ? *upgradeEffectOverrideTransform : variant;
    SpawnEffect("DecorationObjectFinishEffect", place.GetPosition(), upgradeEffectOverrideScale);
    SoundExtension::PlayAudio("SFX_DecorationObjectFinished");
}

void DecorationObject::SpawnEffect(const char* name, Vector2 place, float scale) {
    // The effect hangs beneath this object's parent, not beneath the variant, so destroying a
    // variant does not take it along. It is released after a second.
    SceneObject* effect = Assets::InstantiateNow(name, GetObject().GetParent()).GetObject();
    if (!effect) return;
    effect->GetTransform().SetPosition(place);
    effect->GetTransform().SetScale(scale);
    After(1, On(effect, [effect] { Assets::ReleaseInstance(*effect); }));
}
