/*
 * Loads assets and makes scene objects, keeping a request for each handle under a serial number.
 * Ask enters the request and queries the download size; only then does the load start, and Hear
 * passes on its result. Failures go through Fail, which removes the entry before telling the
 * caller. Release also works by removing the entry, so a load that has not started yet finds its
 * number gone and is reported as failed.
 */
#include "framework/assets/ResourceManager.h"

#include "engine/base/Format.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/downloads/DownloadComponent.h"
#include "framework/core/FrameworkError.h"
#include "framework/core/Log.h"

namespace {
void CheckName(const std::string& address) {
    if (address.empty()) throw FrameworkError("Asset name is invalid.");
}

// What is known nowhere and yet can be shown: a drawn placeholder, silence.
bool HasStandIn(AssetKind type) {
    return type == AssetKind::Picture || type == AssetKind::Sound;
}
}  // namespace

std::string AssetHandle::ToString() const {
    static constexpr const char* kinds[] = {"Picture", "Object", "Bytes", "Sound", "Skeleton"};
    // The names are picked by the enum's value, so their order must follow AssetKind. A sound
    // called "click" becomes "Sound.click", and a handle without a name just "Sound".
    const std::string kind = kinds[static_cast<int>(type)];
    return name.empty() ? kind : kind + "." + name;
}

// True for an instance that was made and has since been destroyed. Ask sweeps such entries out
// before it adds a new one.
bool ResourceManager::Kept::IsGone() const {
    return type == AssetKind::Object && request.IsDone() && !request.GetObject();
}

AssetHandle ResourceManager::Ask(AssetKind type, const std::string& address, const Failure& failure,
                                 Action<int> start) {
    CheckName(address);
    std::erase_if(requests, [](auto& each) { return each.second.IsGone(); });
    const int id = ++serialId;
    // Entered before the size is known, so that Release can call the load off while the query is
    // still running.
    requests[id] = {type, {}};
    // No size means that the asset is known nowhere: an object then fails with NotExist, but a
    // picture counts as size 0 and starts. A size of 4096 fails with NotReady, because a load does
    // not start a download by itself.
    const auto decide = [=, this](std::optional<std::int64_t> size) {
        if (!requests.contains(id)) {
            Fail(id, LoadResourceStatus::DependencyError,
                 Format("load asset '{0}' request has released", address), failure);
        } else if (!size && !HasStandIn(type)) {
            Fail(id, LoadResourceStatus::NotExist, Format("there is no asset '{0}'", address),
                 failure);
        } else if (size.value_or(0) > 0) {
            Fail(id, LoadResourceStatus::NotReady, Format("Asset '{0}' need download", address),
                 failure);
        } else {
            start(id);
        }
    };
    Assets::GetDownloadSize({address}, On(&asker, decide));
    return {id, type, address};
}

// The entry goes first, so a caller that releases its handle inside `failure` finds nothing left
// to release.
void ResourceManager::Fail(int id, LoadResourceStatus status, const std::string& message,
                           const Failure& failure) {
    requests.erase(id);
    Log::Warning("{0}", message);
    failure(status, message);
}

Action<AssetRequest> ResourceManager::Hear(int id, Action<const AssetRequest&> success,
                                           const Failure& failure) {
    return On(&asker, [=, this](const AssetRequest& request) {
        if (request.Succeeded()) return success(request);
        Fail(id, LoadResourceStatus::AssetError,
             Format("Can not load asset '{0}': {1}", request.GetAddress(), request.GetError()),
             failure);
    });
}

AssetHandle ResourceManager::LoadAssetAsync(AssetKind type, const std::string& address,
                                            Action<const AssetRequest&> success, Failure failure) {
    return Ask(type, address, failure, On(&asker, [=, this](int id) {
                   // The entry exists, since Ask has just checked it before calling this.
                   requests[id].request = Assets::Load(type, address, Hear(id, success, failure));
               }));
}

AssetHandle ResourceManager::InstantiateAsync(const std::string& address, SceneObject* parent,
                                              Action<SceneObject&> success, Failure failure) {
    // Runs only through Hear's branch for success, so the made object is read from a request that
    // succeeded.
    const Action<const AssetRequest&> made =
        Always([=](const AssetRequest& request) { success(*request.GetObject()); });
    // A parent that has died and no parent at all look the same in the Ref. The flag tells them
    // apart: the first fails, the second is made without a parent.
    const bool hasParent = parent;
    const auto start = [=, this, under = Ref<SceneObject>(parent)](int id) {
        if (hasParent && !under) {
            return Fail(id, LoadResourceStatus::AssetError,
                        Format("Can not load asset '{0}': its place is gone", address), failure);
        }
        requests[id].request = Assets::Instantiate(address, under.Get(), Hear(id, made, failure));
    };
    return Ask(AssetKind::Object, address, failure, On(&asker, start));
}

AssetHandle ResourceManager::InstantiateAsync(const std::string& address, Vector2 position,
                                              SceneObject* parent, Action<SceneObject&> success,
                                              Failure failure) {
    // The object is in its place before the caller first sees it.
    const auto place = [=](SceneObject& made) {
        made.GetTransform().SetPosition(position);
        success(made);
    };
    return InstantiateAsync(address, parent, Always(place), std::move(failure));
}

// False for a handle that has been released or has failed, since its entry is gone.
bool ResourceManager::IsAssetLoading(const AssetHandle& handle) const {
    const auto found = requests.find(handle.id);
    return found != requests.end() && !found->second.request.IsDone();
}

// Only asks and enters no request, so there is nothing to release afterwards. Size 0 gives
// AssetOnDisk; size 500 gives NotReady if its download is running, else NeedDownload.
void ResourceManager::HasAsset(const std::string& address, Action<HasAssetResult> answer) {
    CheckName(address);
    Assets::GetDownloadSize(
        {address}, Always([=](std::optional<std::int64_t> size) {
            if (!size) return answer(HasAssetResult::NotExist);
            if (*size <= 0) return answer(HasAssetResult::AssetOnDisk);
            const bool coming =
                GameManager::Download && GameManager::Download->IsDownloading(address);
            answer(coming ? HasAssetResult::NotReady : HasAssetResult::NeedDownload);
        }));
}

void ResourceManager::Release(const AssetHandle& handle) {
    const auto found = requests.find(handle.id);
    if (found == requests.end()) return;
    // Copied out because erasing destroys the entry. A handle that is unknown or already released
    // does nothing.
    AssetRequest request = found->second.request;
    requests.erase(found);
    request.Release();
}

void ResourceManager::ReleaseInstance(SceneObject& instance) {
    // The handle's entry is not touched here. Once the object is gone, the sweep in Ask removes
    // it.
    Assets::ReleaseInstance(instance);
}

void ResourceManager::Shutdown() {
    // Retired before the map is cleared, so answers that come later neither look for their entries
    // nor report a failure.
    asker.Retire();
    requests.clear();
}
