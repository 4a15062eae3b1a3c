/*
 * Keeps one picture request for an image: each Load releases the one before, hides the image and
 * shows it again when an answer comes.
 */
#include "ui/widgets/ImageSlot.h"

#include "engine/draw/Image.h"
#include "player/items/ItemIcons.h"

void ImageSlot::Load(Image& image, const std::string& address, Action<> shown, bool nativeSize) {
    Release();
    image.SetEnabled(false);
    const auto show = [&image, nativeSize](const AssetRequest& answer) {
        image.SetPicture(answer.GetPicture());
        if (nativeSize) image.SetNativeSize();
        image.SetEnabled(true);
    };
    // Whoever gives `shown` arranges the image only then.
    if (!shown) {
        // This only bridges the wait: the request below is made in any case, and it is the one
        // that the slot holds.
        AssetRequest now = Assets::LoadNow(AssetKind::Picture, address);
        if (now.Succeeded()) show(now);
        now.Release();
    }
    request = Assets::Load(AssetKind::Picture, address,
                           On(&image, [show, shown](const AssetRequest& answer) {
                               show(answer);
                               shown();
                           }));
}

void ImageSlot::Load(Image& image, const MergeItemData& item, Action<> shown, bool nativeSize) {
    Load(image, GameUtility::GetRewardIcon(item), std::move(shown), nativeSize);
}

void ImageSlot::Release() {
    // The member is emptied first, so a repeated call releases an empty request.
    std::exchange(request, {}).Release();
}
