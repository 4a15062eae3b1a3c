/*
 * Gives a list entry its object while it is wanted and hands it back to the pool afterwards. The
 * object may arrive later than it was asked for, so the callbacks hang on `wish` and lapse when
 * the entry is released.
 */
#include "offers/passes/columns/PooledColumn.h"

#include <utility>

#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "ui/widgets/lists/ScrollArea.h"

void PooledColumn::Spawn(Action<bool> done) {
    if (instance) return done(false);
    // One request at a time: a second call while an object is on its way returns without calling
    // its `done`.
    if (std::exchange(isSpawning, true)) return;
    const auto take = [this, done](SceneObject& made) {
        isSpawning = false;
        instance = &made;
        made.GetTransform().SetScale(1);
        done(true);
        fill(made);
    };
    GameManager::ObjectPool->Spawn(assetName, Pool(), {}, &scrollArea->content->GetObject(),
                                   On(wish, take), On(wish, [this] { isSpawning = false; }));
}

void PooledColumn::Unspawn() {
    // Must come first: an object that arrives late is then not taken. The callbacks that would
    // clear the flag lapse too, so it is cleared here.
    wish.Retire();
    isSpawning = false;
    const Ref<SceneObject> column = std::exchange(instance, nullptr);
    if (!column) return;
    // The object cleans up while it is still ours, before the pool can give it to another entry.
    column->Find<PassListColumn>()->OnRelease();
    GameManager::ObjectPool->Unspawn(Pool(), *column);
}

float PooledColumn::Refresh(bool skipAnim) {
    return instance ? instance->Find<PassListColumn>()->RefreshLayout(skipAnim) : 0;
}
