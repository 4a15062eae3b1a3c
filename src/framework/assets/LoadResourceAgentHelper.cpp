/*
 * Wraps a load from the resource manager and reports its end through one of two listeners. A new
 * load drops the one before it. On success the handle moves into a pooled AssetObject, whose taker
 * must release it.
 */
#include "framework/assets/LoadResourceAgentHelper.h"

#include "framework/assets/ResourceComponent.h"
#include "framework/core/FrameworkError.h"

AssetObject& AssetObject::Create(const AssetHandle& handle, const AssetRequest& target) {
    AssetObject& made = *ReferencePool::Acquire<AssetObject>().release();
    made.handle = handle;
    made.target = target;
    return made;
}

void AssetObject::Release() {
    GameManager::Resource->Release(handle);
    ReferencePool::Release(this);
}

void AssetObject::Clear() {
    // Blanks both members, so a reused object carries nothing over from its last asset.
    handle = {};
    target = {};
}

void DefaultLoadResourceAgentHelper::LoadAsset(const std::string& address, AssetKind type) {
    if (type != AssetKind::Picture && type != AssetKind::Object)
        throw FrameworkError("No define Asset Type");
    Reset();
    // Emptying `loading` hands the asset over, so a later Reset does not release it under its new
    // owner.
    const auto complete = [this](const AssetRequest& target) {
        LoadResourceAgentHelperLoadComplete(
            {&AssetObject::Create(std::exchange(loading, {}), target)});
    };
    const auto fail = [this](LoadResourceStatus status, const std::string& message) {
        loading = {};
        LoadResourceAgentHelperError({status, message});
    };
    loading = GameManager::Resource->LoadAssetAsync(type, address, On(&asker, complete),
                                                    On(&asker, fail));
}

void DefaultLoadResourceAgentHelper::Reset() {
    // The asker retires first, so a late answer from the dropped load is not heard.
    asker.Retire();
    GameManager::Resource->Release(std::exchange(loading, {}));
}
