// The thing in an area that one step changes. Each of its slots shows the variant of the step's
// state, "Area{area}_{state}_{variant}[_{slot}]": a layout of that name, or else that sprite of the
// atlas "Area{area}Atlas". A variant that is missing leaves the one before it standing.
#pragma once

#include <vector>

#include "engine/assets/Assets.h"
#include "engine/base/Names.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class GroupAlpha;

#define DECORATION_EFFECTS(X)                  \
    X(FurnitureStyle_ScaleDownScaleUp, 0)      \
    X(CharacterSkeletonStyle_DisableEnable, 1) \
    X(BackgroundStyle_AlphaUp, 2)              \
    X(MergeStyle, 3)                           \
    X(MergeStyleWithTools, 4)                  \
    X(None, 5)
NAMED_ENUM(DecorationObjectUpgradeEffectType, DECORATION_EFFECTS)

// Optional settings for how a variant disappears. Stands on the root of the variant's layout.
class DecorationObjectVariant : public Component {
public:
    Ref<Transform> effectRootForSkeletonDisappear;
    Ref<GroupAlpha> canvasGroupToFadeOut_ForMergeStyle;
    float fadeOutDelayInSeconds = 0;
    HAS_FIELDS
};

class DecorationObject : public Component {
public:
    using Effect = DecorationObjectUpgradeEffectType;

    Effect upgradeEffect = Effect::FurnitureStyle_ScaleDownScaleUp;
    Ref<Transform> upgradeEffectOverrideTransform;
    float upgradeEffectOverrideScale = 1;
    std::vector<Ref<Transform>> animParents;  // the slots; without any, the object itself is one
    std::vector<Ref<Transform>> sawTransArray, hammerTransArray, smokeTransArray;
    bool donnotDestroyWhenClearIsFinished = false;
    // Where the area moves, and how large it gets, to show this object.
    Vector2 scalePositionOffset;
    float scaleFactor = 1;
    int positionID = 0;  // the step's place in its area, from 1 on
    HAS_FIELDS

    // Shows the saved state as it rests.
    void OnInit(int areaId);
    // Plays the change to a state; `speed` is that of its figures. `played` always runs.
    void ShowUpgradeAnim(int state, Action<> played, float speed = 1);
    // Has a character's figures act their change once more. No rule asks for it, so it is logged.
    void PlaySkeletonCharacterActiveAnim();
    // Freezes figures without an idle animation, so that they cost nothing while they stand still.
    void FreezeAllSkeletonIfSafe();
    int DecorateItemID() const { return areaID * 1000 + positionID; }
    // Empty when the slot shows nothing.
    std::string GetShownVariant(std::size_t slot = 0) const;

    // `slot` counts from 0.
    static std::string VariantName(int area, int state, int variantId, int slot, int slotCount);

private:
    SceneObject* MakeVariant(std::size_t slot, int state);
    void ChangeSlot(std::size_t slot, int state, float speed, Action<> played);
    void AnimateOldDecorationVariant(SceneObject& old, std::size_t slot, Action<> gone);
    void Clear(SceneObject& old, Action<> gone);
    void PlayEntrance(SceneObject& variant, std::size_t slot, float speed, Action<> played);
    // Returns how long the change still takes.
    float AnimateNewDecorationVariant(SceneObject& variant, std::size_t slot);
    void Sparkle(const Transform& variant);
    void SpawnEffect(const char* name, Vector2 place, float scale);
    void After(float seconds, Action<> action);

    int areaID = 0;
    std::vector<Ref<SceneObject>> decorationVariantObjects;  // by slot
};
