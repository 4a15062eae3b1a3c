/*
 * Draws a generator's body and energy badge on two tracks of one skeleton and puts the effects of
 * tools over it. Init stores what the look depends on, and RefreshSkeletonAnim derives the clips
 * from that state again at the start, at each MultiEnergyChangeEventArgs and when the mark is
 * shown. The clips for a dragged tool replace the body for a while, until ResumePlusVersionChange
 * brings back the usual look or hides the mark again. With isBoxGeneratorEffect set, nothing is
 * played or spawned.
 */
#include "merge/props/views/marks/GeneratorMark.h"

#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/model/MergeModel.h"
#include "merge/fronts/FeverMode.h"
#include "merge/props/PropLogic.h"
#include "merge/props/views/effects/PropEffects.h"

FIELDS_OF(GeneratorMark, markSkeleton, isBoxGeneratorEffect)

namespace {
// Each track plays its own clip, so a new body leaves the badge as it is.
constexpr int Body = 0, Badge = 1;  // tracks
constexpr float HitSeconds = 1;

struct Look {
    int multiplier;
    const char* body;
    const char* badge;
};
constexpr Look Looks[] = {{1, "generator_Normal_x1", "Energy_x1"},
                          {2, "generator_Normal_x2", "Energy_x2"},
                          {4, "generator_Normal_x4", "Energy_x4"},
                          {8, "generator_Normal_x8", "Energy_x8"}};

// Null means that the normal look applies: for a missing prop, one that is no fever target, or any
// other mode.
const char* FeverLook(const PropLogic* prop) {
    if (!prop || !prop->isFeverModeTarget) return nullptr;
    switch (FeverMode::Get().RecentFeverMode()) {
        case FeverModeEnum::InFeverMode:
            return "generator_FeverMode";
        case FeverModeEnum::InFeverRelayMode:
            return "generator_FeverRelayMode";
        default:
            return nullptr;
    }
}
}  // namespace

void GeneratorMark::Init(PropLogic* to, int energyConsumedForGeneration, bool multiSkin) {
    if (isBoxGeneratorEffect) return;
    prop = to;
    energyCost = energyConsumedForGeneration;
    useMultiSkin = multiSkin;
    RefreshSkeletonAnim();
    GameManager::Event->Subscribe<MultiEnergyChangeEventArgs>(
        On(this, &GeneratorMark::RefreshSkeletonAnim));
}

void GeneratorMark::RefreshSkeletonAnim() {
    if (!CanPlay()) return;
    // Without useMultiSkin the multiplier counts as 1 and the fever is ignored. With multiplier 4,
    // a cost of 1 and no fever, the loop plays generator_Normal_x4 and Energy_x4. In fever only
    // the badge comes from the table, and with a cost of 0 the badge is Energy_x0 whatever the
    // multiplier. A multiplier without a row leaves the clips that the table would give unchanged.
    const int multiplier = useMultiSkin ? MergeModel::Instance().GetEnergyMultiplier() : 1;
    const char* fever = useMultiSkin ? FeverLook(prop.Get()) : nullptr;
    if (fever) markSkeleton->PlayClip(fever, true, Body);
    if (energyCost < 1) markSkeleton->PlayClip("Energy_x0", true, Badge);
    for (const Look& look : Looks) {
        if (look.multiplier != multiplier) continue;
        if (!fever) markSkeleton->PlayClip(look.body, true, Body);
        if (energyCost >= 1) markSkeleton->PlayClip(look.badge, true, Badge);
    }
}

void GeneratorMark::ShowMark() {
    if (!CanPlay()) return;
    markSkeleton->GetObject().SetActive(true);
    RefreshSkeletonAnim();
    isHidden = false;
}
void GeneratorMark::HideMark() {
    if (!CanPlay()) return;
    markSkeleton->GetObject().SetActive(false);
    isHidden = true;
}

void GeneratorMark::SetToPlusVersion() {
    if (!CanPlay()) return;
    // This shows even a hidden mark but leaves isHidden alone, so that ResumePlusVersionChange
    // knows to hide it again.
    markSkeleton->GetObject().SetActive(true);
    markSkeleton->PlayClip("plus8_Target", true, Body);
}
void GeneratorMark::SetToNoPlusVersion() {
    if (CanPlay()) markSkeleton->PlayClip("plus8_NotTarget", true, Body);
}
void GeneratorMark::ResumePlusVersionChange() {
    if (!CanPlay()) return;
    if (isHidden) {
        markSkeleton->GetObject().SetActive(false);
    } else {
        RefreshSkeletonAnim();
    }
}

void GeneratorMark::PlayAdd8TimesEffect(Transform& under, const std::string& effect) {
    if (isBoxGeneratorEffect) return;
    GameManager::ObjectPool->SpawnWithRecycle(effect, BorrowedEffect::Pool, HitSeconds,
                                              GetTransform().GetPosition(), &under.GetObject(),
                                              On(this, [this](SceneObject& made) {
                                                  add8TimesEffect = &made;
                                                  made.SetLastSibling();
                                              }));
}

void GeneratorMark::PlayMagicWandPropEffect(Transform& under, int value) {
    if (isBoxGeneratorEffect) return;
    const auto play = [value](SceneObject& made) {
        if (auto* hit = made.Find<MagicWandPropEffect>()) hit->Play(value);
    };
    if (SceneObject* shown = magicWandEffect.Get()) play(*shown);
    magicWandEffect.Show("FX_MagicWand_Prop", under.GetObject(), Always(play));
    magicWandEffect.GiveBackAfter(HitSeconds);
}

void GeneratorMark::SortAdd8TimesAndMagicWandEffects() {
    if (add8TimesEffect) add8TimesEffect->SetLastSibling();
    if (SceneObject* shown = magicWandEffect.Get()) shown->SetLastSibling();
}
