/*
 * Collects the tweens, requests, masks and undo actions begun for one showing of a form, and ends
 * them together in End.
 */
#include "ui/forms/FormShowing.h"

Tween FormShowing::Own(Tween tween) {
    // Finished tweens are dropped at each addition, so the list does not grow throughout a long
    // showing.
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
    auto mask = std::ranges::find(masks, reason, [](auto& each) { return each.first; });
    // A reason has one entry, however often it is masked, so one Unmask lifts it. While masks
    // rest, the entry is only noted, and RestMasks(false) raises it.
    if (mask == masks.end()) mask = masks.emplace(mask, reason, MaskToken());
    if (!areMasksResting) mask->second.Raise(reason);
}

void FormShowing::Unmask(GlobalMaskReason reason) {
    std::erase_if(masks, [=](auto& mask) { return mask.first == reason; });
}

void FormShowing::RestMasks(bool on) {
    if (areMasksResting == on) return;
    areMasksResting = on;
    for (auto& [reason, mask] : masks) {
        if (on) {
            mask.Drop();
        } else {
            mask.Raise(reason);
        }
    }
}

void FormShowing::AtEnd(Action<> undo) {
    if (undo) undos.push_back(std::move(undo));
}

void FormShowing::End() {
    // Retiring comes first, so that nothing bound to this showing reacts to the cleanup below.
    Retire();
    masks.clear();
    areMasksResting = false;
    for (auto& tween : std::exchange(tweens, {})) tween.Kill();
    for (auto& request : std::exchange(requests, {})) request.Release();
    auto last = std::exchange(undos, {});
    // Each undo runs guarded, so one that fails does not keep the earlier ones from running.
    for (auto undo = last.rbegin(); undo != last.rend(); ++undo) Safely("end of a showing", *undo);
}
