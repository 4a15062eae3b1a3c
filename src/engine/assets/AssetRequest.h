// The inside of a request. Only the asset system uses it.
#pragma once

#include "engine/assets/Assets.h"
#include "engine/scene/SceneObject.h"

// What a worker reads; it knows nothing of the scene.
struct AssetReading {
    AssetKind kind = AssetKind::Bytes;
    std::string address, path;
    std::shared_ptr<const std::string> bytes;
    std::shared_ptr<SoundClip> sound;
    std::string error;
    void Run();
};

struct AssetRequest::Body {
    AssetKind kind;
    std::string address;  // as asked
    std::string found;    // the plain one, when a skin has no asset of its own
    Action<AssetRequest> answer;
    Ref<SceneObject> parent;
    std::shared_ptr<AssetReading> reading;

    bool read = false;  // the answer may be given
    bool done = false;
    bool released = false;
    std::string error;
    PicturePtr picture;
    Ref<SceneObject> object;
    std::shared_ptr<const std::string> bytes;
    std::shared_ptr<SoundClip> sound;
    std::shared_ptr<const SkeletonData> skeleton;
};
