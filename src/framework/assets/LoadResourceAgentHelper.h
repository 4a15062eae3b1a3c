// Loads one picture or object at a time, and tells the outcome as an event. Features use
// GameManager::Resource; an agent that works off a list of loads would use this.
#pragma once

#include <string>

#include "engine/base/Listeners.h"
#include "framework/assets/ResourceManager.h"
#include "framework/core/ReferencePool.h"

class IAssetObject {
public:
    virtual ~IAssetObject() = default;
    virtual const std::string& AssetName() const = 0;
    virtual AssetKind AssetType() const = 0;
    virtual const AssetRequest& Target() const = 0;  // holds the picture or object
    virtual void Release() = 0;
};

class AssetObject : public IReference, public IAssetObject {
public:
    static AssetObject& Create(const AssetHandle& handle, const AssetRequest& target);
    const std::string& AssetName() const override { return handle.name; }
    AssetKind AssetType() const override { return handle.type; }
    const AssetRequest& Target() const override { return target; }
    const AssetHandle& Handle() const { return handle; }
    // Lets go of the asset; this object is then free for another one.
    void Release() override;
    void Clear() override;

private:
    AssetHandle handle;
    AssetRequest target;
};

struct LoadResourceAgentHelperLoadCompleteEventArgs {
    AssetObject* AssetObj = nullptr;  // whoever takes it releases it
};
struct LoadResourceAgentHelperErrorEventArgs {
    LoadResourceStatus Status = LoadResourceStatus::Success;
    std::string ErrorMessage;
};

class ILoadResourceAgentHelper {
public:
    virtual ~ILoadResourceAgentHelper() = default;
    virtual void LoadAsset(const std::string& address, AssetKind type) = 0;
    // Drops the load that is under way.
    virtual void Reset() = 0;
};

class DefaultLoadResourceAgentHelper : public ILoadResourceAgentHelper {
public:
    Listeners<const LoadResourceAgentHelperLoadCompleteEventArgs&>
        LoadResourceAgentHelperLoadComplete;
    Listeners<const LoadResourceAgentHelperErrorEventArgs&> LoadResourceAgentHelperError;

    void LoadAsset(const std::string& address, AssetKind type) override;
    void Reset() override;

private:
    AssetHandle loading;
    Living asker;  // of that load
};
