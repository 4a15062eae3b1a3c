/*
 * Shows a pooled effect in the effect layer of the live board, at once or after a delay, and lets
 * the pool take it back when its life is over.
 */
#include "merge/props/views/effects/BoardEffects.h"

#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/steps/TaskComponent.h"
#include "merge/props/PropsManager.h"
#include "merge/props/views/effects/BorrowedEffect.h"

void BoardEffects::Show(const std::string& asset, Vector2 place, float delay) {
    constexpr float Life = 2;
    SceneObject* layer = PropsManager::EffectLayer();
    if (!layer || !GameManager::ObjectPool) return;
    const auto show = [=] {
        GameManager::ObjectPool->SpawnWithRecycle(
            asset, BorrowedEffect::Pool, Life, place, layer, [](SceneObject& effect) {
                effect.GetTransform().SetScale(1);
                Skeleton* figure = effect.FindBeneath<Skeleton>(true);
                // A pooled figure may have played before, so its starting clip is begun again by
                // hand.
                if (figure && !figure->startingClip.empty())
                    figure->PlayClip(figure->startingClip, figure->startingLoop);
            });
    };
    if (delay <= 0) return show();
    // Tied to the layer, so nothing is spawned into a board that has closed meanwhile.
    GameManager::Task->AddDelayTriggerTask(delay, On(layer, show));
}
