// Loads assets for features, and keeps each until its handle is released:
//
//   tutorial = GameManager::Resource->InstantiateAsync("CakeTutorial", &GetObject(),
//                                                      On(this, [](SceneObject& made) { ... }));
//   GameManager::Resource->ReleaseInstance(tutorial);
//
// Content that is not on the device is never downloaded here: the request fails with NotReady, and
// the caller decides. Pictures of widgets are easier with an ImageSlot.
#pragma once

#include <string>
#include <unordered_map>

#include "engine/assets/Assets.h"
#include "engine/base/Geometry.h"
#include "framework/core/GameFrameworkEntry.h"

enum class LoadResourceStatus {
    Success,
    NotExist,         // no such asset
    NotReady,         // it has to be downloaded first
    DependencyError,  // the request was released before it had begun
    TypeError,
    AssetError  // damaged, or its place in the scene is gone
};

enum class HasAssetResult {
    NotExist,
    NeedDownload,
    NotReady,  // it is being downloaded
    AssetOnDisk
};

// One request. An empty one means that nothing is loaded.
struct AssetHandle {
    int id = 0;
    AssetKind type = AssetKind::Bytes;
    std::string name;
    bool IsValid() const { return id != 0; }
    std::string ToString() const;  // "Picture.GeneralAtlas[plate]"
    bool operator==(const AssetHandle&) const = default;
};

class ResourceManager : public GameFrameworkModule {
public:
    using Failure = Action<LoadResourceStatus, const std::string&>;

    // An empty address fails at once, with an ordinary error.
    AssetHandle LoadAssetAsync(AssetKind type, const std::string& address,
                               Action<const AssetRequest&> success, Failure failure = {});
    // Under a parent, or under the scene's root; the second form places it at a point of the world.
    AssetHandle InstantiateAsync(const std::string& address, SceneObject* parent,
                                 Action<SceneObject&> success, Failure failure = {});
    AssetHandle InstantiateAsync(const std::string& address, Vector2 position, SceneObject* parent,
                                 Action<SceneObject&> success, Failure failure = {});
    bool IsAssetLoading(const AssetHandle& handle) const;
    void HasAsset(const std::string& address, Action<HasAssetResult> answer);

    // Lets go of an asset, or destroys an instance. Before the request has begun its failure action
    // is told; an empty or released handle is fine.
    void Release(const AssetHandle& handle);
    void ReleaseInstance(const AssetHandle& handle) { Release(handle); }
    void ReleaseInstance(SceneObject& instance);

    int Priority() const override { return 10; }
    void Update(float, float) override {}
    void Shutdown() override;

private:
    struct Kept {
        AssetKind type;
        AssetRequest request;  // empty until the load has begun
        bool IsGone() const;   // destroyed by someone else
    };
    // Runs `start` with the request's id once it is known that the asset is here.
    AssetHandle Ask(AssetKind type, const std::string& address, const Failure& failure,
                    Action<int> start);
    void Fail(int id, LoadResourceStatus status, const std::string& message,
              const Failure& failure);
    // What the asset system answers: the failure, or else `success`.
    Action<AssetRequest> Hear(int id, Action<const AssetRequest&> success, const Failure& failure);

    std::unordered_map<int, Kept> requests;  // until they are released
    int serialId = 0;
    Living asker;  // answers are for this run
};
