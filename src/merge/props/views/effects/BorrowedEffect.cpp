/*
 * Lends one effect at a time from the pool: Show asks for it, and GiveBack returns it or calls off
 * the request.
 */
#include "merge/props/views/effects/BorrowedEffect.h"

#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/steps/TaskComponent.h"

void BorrowedEffect::Show(const std::string& asset, SceneObject& under,
                          Action<SceneObject&> ready) {
    if (isWanted) return;
    // Set before the effect arrives, so a second Show in between does nothing. A failed spawn
    // clears it again.
    isWanted = true;
    const auto show = [this, ready](SceneObject& made) {
        effect = &made;
        made.GetTransform().SetLocalPosition({});
        made.GetTransform().SetScale(1);
        made.SetLastSibling();
        made.SetActive(true);
        ready(made);
    };
    GameManager::ObjectPool->Spawn(asset, Pool, under.GetTransform().GetPosition(), &under,
                                   On(wish, show), On(wish, [this] { isWanted = false; }));
}

void BorrowedEffect::GiveBack() {
    wish.Retire();
    waiting.Retire();
    isWanted = false;
    // Emptied first, so a second GiveBack has nothing to return.
    const Ref<SceneObject> shown = std::exchange(effect, nullptr);
    if (shown && GameManager::ObjectPool) GameManager::ObjectPool->Unspawn(Pool, *shown);
}

void BorrowedEffect::GiveBackAfter(float seconds) {
    // Drops the earlier timer: 2 seconds, then 5, gives 5 from the second call.
    waiting.Retire();
    GameManager::Task->AddDelayTriggerTask(seconds, On(waiting, [this] { GiveBack(); }));
}
