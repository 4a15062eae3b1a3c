// The picture that an image shows at the moment. Loading another one lets go of it, and an answer
// that comes too late is dropped.
//
//   icon.Load(*itemImage, "GeneralAtlas[gift]");
//   icon.Load(*itemImage, item);
//   icon.Release();                                   when its widget or screen is released
#pragma once

#include "engine/assets/Assets.h"

class Image;
struct MergeItemData;

class ImageSlot {
public:
    // The image is out of sight until the picture is there; then `shown` runs. Without `shown`, one
    // that is on the device is there at once.
    void Load(Image& image, const std::string& address, Action<> shown = {},
              bool nativeSize = true);
    void Load(Image& image, const MergeItemData& item, Action<> shown = {}, bool nativeSize = true);
    void Release();
    // Nothing is on its way.
    bool IsDone() const { return !request.IsValid() || request.IsDone(); }

private:
    AssetRequest request;
};
