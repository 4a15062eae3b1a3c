// What a generator costs and gives, and the effects of tools on it. Also stands for the glow behind
// boxes, which takes no part in this.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "merge/props/views/effects/BorrowedEffect.h"

class PropLogic;
class Skeleton;

class GeneratorMark : public Component {
public:
    Ref<Skeleton> markSkeleton;
    bool isBoxGeneratorEffect = false;
    HAS_FIELDS

    // With `useMultiSkin` it follows the energy multiplier and the fever.
    void Init(PropLogic* prop, int energyConsumedForGeneration, bool useMultiSkin);
    void RefreshSkeletonAnim();
    void ShowMark();
    void HideMark();

    // While a tool is dragged that adds uses: whether it fits.
    void SetToPlusVersion();
    void SetToNoPlusVersion();
    void ResumePlusVersionChange();

    void PlayAdd8TimesEffect(Transform& prop, const std::string& effect);
    void PlayMagicWandPropEffect(Transform& prop, int value);
    // Above the ring of the timer.
    void SortAdd8TimesAndMagicWandEffects();

private:
    bool CanPlay() const { return !isBoxGeneratorEffect && markSkeleton; }

    Ref<PropLogic> prop;
    int energyCost = 0;
    bool useMultiSkin = false;
    bool isHidden = false;
    Ref<SceneObject> add8TimesEffect;
    BorrowedEffect magicWandEffect;
};
