/*
 * Handles share one body, so copies see the same state; a handle without a body gives null or an
 * empty string. Release marks the body before it clears anything, so every copy turns invalid at
 * once, while address and error stay readable.
 */
#include "engine/assets/AssetRequest.h"

namespace {
const std::string none;
}

bool AssetRequest::IsValid() const {
    return body && !body->released;
}
bool AssetRequest::IsDone() const {
    return IsValid() && body->done;
}
bool AssetRequest::Succeeded() const {
    return IsDone() && body->error.empty();
}
const std::string& AssetRequest::GetAddress() const {
    return body ? body->address : none;
}
const std::string& AssetRequest::GetError() const {
    return body ? body->error : none;
}

PicturePtr AssetRequest::GetPicture() const {
    return body ? body->picture : nullptr;
}
SceneObject* AssetRequest::GetObject() const {
    return body ? body->object.Get() : nullptr;
}
std::shared_ptr<const std::string> AssetRequest::GetBytes() const {
    return body ? body->bytes : nullptr;
}
std::shared_ptr<SoundClip> AssetRequest::GetSound() const {
    return body ? body->sound : nullptr;
}
std::shared_ptr<const SkeletonData> AssetRequest::GetSkeleton() const {
    return body ? body->skeleton : nullptr;
}

void AssetRequest::Release() {
    if (!IsValid()) return;
    const auto kept = body;  // what it held may hold this very handle
    kept->released = true;
    kept->answer = nullptr;
    kept->picture = nullptr;
    kept->bytes = nullptr;
    kept->sound = nullptr;
    kept->skeleton = nullptr;
    // The reference is emptied before Destroy runs, so code called by the destruction finds no
    // object here and cannot destroy it twice through this handle.
    if (auto* object = std::exchange(kept->object, nullptr).Get()) object->Destroy();
}
