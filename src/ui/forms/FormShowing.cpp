#include "ui/forms/FormShowing.h"

Tween FormShowing::Own(Tween tween) {
    std::erase_if(tweens, [](auto& each) { return !each.IsRunning(); });
    tweens.push_back(tween);
    return tween;
}

AssetRequest FormShowing::Own(AssetRequest request) {
    std::erase_if(requests, [](auto& each) { return !each.IsValid(); });
    requests.push_back(request);
    return request;
}

void FormShowing::Mask(GlobalMaskReason reason) {
    for (auto& mask : masks)
        if (mask.first == reason) return mask.second.Raise(reason);
    masks.emplace_back(reason, MaskToken(reason));
}

void FormShowing::Unmask(GlobalMaskReason reason) {
    std::erase_if(masks, [=](auto& mask) { return mask.first == reason; });
}

void FormShowing::AtEnd(Action<> undo) {
    if (undo) undos.push_back(std::move(undo));
}

void FormShowing::End() {
    Retire();
    masks.clear();
    for (auto& tween : std::exchange(tweens, {})) tween.Kill();
    for (auto& request : std::exchange(requests, {})) request.Release();
    auto last = std::exchange(undos, {});
    for (auto undo = last.rbegin(); undo != last.rend(); ++undo) Safely("end of a showing", *undo);
}
