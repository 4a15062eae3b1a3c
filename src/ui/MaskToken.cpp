/*
 * Ties one global mask reason to an object's life: raising shows the mask, dropping hides it.
 */
#include "ui/MaskToken.h"

#include "ui/GameUIComponent.h"

MaskToken& MaskToken::operator=(MaskToken&& other) noexcept {
    // The other token gives up its reason before Drop runs, so a token assigned to itself keeps
    // its reason.
    const auto taken = std::exchange(other.reason, GlobalMaskReason::None);
    Drop();
    reason = taken;
    return *this;
}

void MaskToken::Raise(GlobalMaskReason to) {
    if (reason != to) Drop();
    reason = to;
    if (IsHeld() && GameManager::UI) GameManager::UI->ShowGlobalMaskPanel(to);
}

void MaskToken::Drop() {
    const auto held = std::exchange(reason, GlobalMaskReason::None);
    if (held != GlobalMaskReason::None && GameManager::UI)
        GameManager::UI->HideGlobalMaskPanel(held);
}
