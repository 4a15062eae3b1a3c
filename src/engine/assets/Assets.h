// Assets by address. Every request gets one answer, in a later frame than the question and in the
// order of the questions; a released one gets none. Nothing waits for ever: a picture that is
// missing comes as a drawn placeholder, a missing sound as silence, a missing layout is generated
// from its class's member list, anything else fails with an answer.
//
// Addresses: "GeneralAtlas[plate]", "PiggyBankPopUp", "MemoryPack/DTMail". One with a skin suffix
// ("_Valentines") but without an asset of its own gives the plain asset. "..", absolute and drive
// names are refused.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Action.h"
#include "engine/draw/Picture.h"

class SceneObject;
class SoundClip;
struct SkeletonData;

enum class AssetKind { Picture, Object, Bytes, Sound, Skeleton };

// One request; copies mean the same. Safe to release when empty or unfinished.
class AssetRequest {
public:
    struct Body;
    AssetRequest() = default;
    explicit AssetRequest(std::shared_ptr<Body> body) : body(std::move(body)) {}

    bool IsValid() const;  // asked and not released
    bool IsDone() const;
    bool Succeeded() const;
    const std::string& GetAddress() const;
    const std::string& GetError() const;  // empty unless it failed

    // The result, or none of that kind.
    PicturePtr GetPicture() const;
    SceneObject* GetObject() const;
    std::shared_ptr<const std::string> GetBytes() const;
    std::shared_ptr<SoundClip> GetSound() const;
    std::shared_ptr<const SkeletonData> GetSkeleton() const;

    // Lets go of the result; an instantiated object is destroyed. An answer under way is dropped.
    void Release();
    bool operator==(const AssetRequest& other) const { return body == other.body; }

private:
    friend class Assets;
    std::shared_ptr<Body> body;
};

struct DownloadProgress {
    std::int64_t bytes = 0;
    std::int64_t total = 0;
    bool done = false;
    bool failed = false;
    std::string error;
};

class Assets {
public:
    static AssetRequest Load(AssetKind kind, const std::string& address,
                             Action<AssetRequest> answer);
    // Builds the layout of that name under `parent`; its creation hooks run before the answer.
    static AssetRequest Instantiate(const std::string& address, SceneObject* parent,
                                    Action<AssetRequest> answer);
    // Inside the call.
    static AssetRequest LoadNow(AssetKind kind, const std::string& address);
    static AssetRequest InstantiateNow(const std::string& address, SceneObject* parent);
    // Destroys an object that Instantiate made, and with it its request.
    static void ReleaseInstance(SceneObject& instance);

    // Whether it can be shown without a download. True for whatever has a stand-in, false for what
    // is known nowhere.
    static bool IsReady(const std::string& address);
    // Whether it is on this device or in the catalog.
    static bool Exists(const std::string& address);
    // Bytes still to be downloaded for all of these; none when one of them is known nowhere.
    static void GetDownloadSize(std::vector<std::string> addresses,
                                Action<std::optional<std::int64_t>> answer);
    // `progress` is told now and then, and once with `done`. Content is accepted only when its hash
    // is the catalog's.
    static std::uint64_t Download(std::vector<std::string> addresses,
                                  Action<DownloadProgress> progress);
    static void CancelDownload(std::uint64_t id);
    // The server that downloads come from. 0 is the catalog's first; one that it does not have
    // changes nothing.
    static void UseServer(std::size_t number);
    static const std::string& GetServer();
    // Removes downloaded content that no catalog names any more.
    static void CleanCache(Action<bool> answer);

    // For the engine and tests.
    static void Open(const std::string& assetFolder, const std::string& cacheFolder);
    static void Close();
};
