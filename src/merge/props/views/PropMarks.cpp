// The marks of a prop and the ring of its timer: each comes when it is first needed, and stays.
#include "engine/scene/SceneObject.h"
#include "framework/steps/TaskComponent.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/views/effects/SquareCloud.h"
#include "merge/props/views/marks/GeneratorMark.h"
#include "merge/props/views/marks/LockMark.h"
#include "merge/props/views/marks/MergeCookingMark.h"
#include "merge/props/views/marks/PropTimer.h"
#include "tables/props/DTMergePropData.h"

// Each mark has one slot in markAssets, and a valid request there ends the call at once. A
// repeated call for the same mark therefore loads nothing and does not run its `made`, nor the
// `loaded` that the Create methods run from it.
void Prop::LoadMark(MarkAsset mark, const std::string& address, Action<SceneObject&> made) {
    AssetRequest& asset = markAssets[mark];
    if (asset.IsValid()) return;
    const auto arrive = [=, this](const AssetRequest& answer) {
        // A load that brings no object skips `made`, so the mark's pointer stays as it was and
        // `loaded` is not run.
        if (answer.GetObject()) made(*answer.GetObject());
        // A cloud keeps its secret.
        if (auto* cloud = GetObject().FindBeneath<SquareCloud>(true))
            cloud->GetObject().SetLastSibling();
    };
    asset = Assets::Instantiate(address, &GetObject(), On(this, arrive));
}

namespace {
// These ask to be opened, with a glow behind them.
bool GlowsBehind(const PropLogic& prop) {
    return prop.PropIsHighestLevelParrot() || prop.PropIsHighestLevelCoinEnergyOrDiaPile() ||
           prop.propData->propType == PropType::Box_10 ||
           prop.propData->propType == PropType::DynamicBox_14;
}
}  // namespace

void Prop::CreateGeneratorMark(int energyConsumedForGeneration, Action<> loaded) {
    // The glow and the generator mark share the GeneratorAsset slot, so a prop gets one or the
    // other, and the first one asked for stays.
    const bool isBehind = GlowsBehind(*propLogic);
    const char* behind = propLogic->PropIsHighestLevelCoinOrEnergyPile() ? "BoxPropBackEffect_new"
                                                                         : "BoxPropBackEffect";
    LoadMark(GeneratorAsset, isBehind ? behind : "GeneratorMark",
             On(this, [=, this](SceneObject& made) {
                 generatorMark = made.FindBeneath<GeneratorMark>(true);
                 // The first sibling lies behind the others, which puts the glow under the picture
                 // of the prop.
                 if (isBehind) made.SetFirstSibling();
                 // The glow gets no Init, even if a GeneratorMark is found in its layout.
                 if (generatorMark && !isBehind)
                     generatorMark->Init(propLogic.Get(), energyConsumedForGeneration,
                                         propLogic->propData->propType == PropType::Generator_2);
                 // Runs last, so that the caller finds generatorMark set and, for a real generator
                 // mark, already initialized.
                 loaded();
             }));
}

void Prop::CreatePropTimer(Action<> loaded) {
    // The ring and the speed-up effect are two separate loads that may arrive in either order.
    // `loaded` belongs to the ring alone, so a caller can't rely on propTimerAccelerateEffect
    // being there when it runs.
    LoadMark(TimerAsset, "PropTimer", On(this, [=, this](SceneObject& made) {
                 propTimer = made.FindBeneath<PropTimer>(true);
                 loaded();
                 if (generatorMark) generatorMark->SortAdd8TimesAndMagicWandEffects();
             }));
    LoadMark(AccelerateAsset, "PropTimerAccelerateEffect", On(this, [this](SceneObject& made) {
                 propTimerAccelerateEffect = made.FindBeneath<PropTimerAccelerateEffect>(true);
                 // Both arrivals ask for the sorting again, since neither knows whether it is the
                 // last. Without a generator mark there is nothing to sort.
                 if (generatorMark) generatorMark->SortAdd8TimesAndMagicWandEffects();
             }));
}

void Prop::CreateLockMark(Action<> loaded) {
    LoadMark(LockAsset, "LockMark", On(this, [=, this](SceneObject& made) {
                 lockMark = made.FindBeneath<LockMark>(true);
                 loaded();
             }));
}

void Prop::CreateMergeTaskMark(Action<> loaded) {
    LoadMark(TaskAsset, "MergeTaskMark", On(this, [=, this](SceneObject& made) {
                 // Made active before the check mark animation below is started on it.
                 made.SetActive(true);
                 mergeTaskMark = made.FindBeneath<MergeTaskMark>(true);
                 if (mergeTaskMark) mergeTaskMark->PlayCheckMarkAnim();
                 loaded();
             }));
}

void Prop::CreateCookingMark(Action<> loaded) {
    LoadMark(CookingAsset, "CookingMark", On(this, [=, this](SceneObject& made) {
                 made.SetActive(true);
                 cookingMark = made.FindBeneath<MergeCookingMark>(true);
                 loaded();
             }));
}

void Prop::CreateMaxLevelMark(Action<> loaded) {
    LoadMark(MaxLevelAsset, "MergeMaxLevelMark", On(this, [=, this](SceneObject& made) {
                 made.SetActive(true);
                 mergeMaxLevelMark = made.FindBeneath<MergeMaxLevelMark>(true);
                 loaded();
             }));
}

// ---- A timer that was sped up

void Prop::ShowTimerSpedUp(bool hideRing, Action<> finished, float burstAfter) {
    // HideTimerRing uses propTimer without a test of its own and relies on this one. The ring may
    // not have been loaded yet.
    if (hideRing && propTimer) HideTimerRing(burstAfter);
    if (propTimerAccelerateEffect)
        propTimerAccelerateEffect->PlaySpeedUpEffect(std::move(finished), burstAfter);
}

void Prop::HideTimerRing(float burstAfter) {
    propTimer->StartAccelerateAnim();
    // The end is fixed by time and not by the animation: with burstAfter at 0.5, EndAccelerateAnim
    // comes after about 1.77 seconds.
    GameManager::Task->AddDelayTriggerTask(burstAfter + 1.2666667f,
                                           On(propTimer.Get(), &PropTimer::EndAccelerateAnim));
}
