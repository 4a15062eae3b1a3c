/*
 * Fades a black image in and out and keeps track of which fade runs. OnShow and OnHide each stop
 * the other's fade before they start their own, and the completion callbacks clear the flags.
 */
#include "ui/BlackBgManager.h"

#include <algorithm>

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "ui/popups/Dusk.h"

FIELDS_OF(BlackBgManager, clickButton, isLocked)

Image& BlackBgManager::GetImage() const {
    return GetObject().FindOrAdd<Image>();
}

void BlackBgManager::Show(float alpha) {
    GetImage().SetColour({0, 0, 0, alpha});
}

void BlackBgManager::OnShow(float fadeTime, bool interactable, float bgAlpha) {
    if (isLocked) return;
    clickButton->interactable = interactable;
    const bool wasSeen = GetObject().IsActiveSelf();
    // A fade left running would go on changing the alpha that is set below.
    if (wasSeen || isHiding) Motion::Kill(GetImage());
    isHiding = isShowing = false;
    // From how dark the screen still is.
    const float left = wasSeen || bgAlpha <= 0 ? 0 : Dusk::TakeOver(&GetImage());
    // A backdrop that is already active jumps to the new alpha, whatever the fade time.
    if (wasSeen || fadeTime <= 0) {
        Show(bgAlpha);
        return GetObject().SetActive(true);
    }
    isShowing = true;
    // Never starts darker than the target: 0.8 left over with a target of 0.5 starts at 0.5.
    Show(std::min(left, bgAlpha));
    GetObject().SetActive(true);
    Motion::Fade(GetImage(), bgAlpha, fadeTime).OnComplete(On(this, [this] { isShowing = false; }));
}

void BlackBgManager::OnHide(float fadeTime, const Action<>& hideStart) {
    // Before the lock check, so that the caller's action runs even when the hide itself is
    // ignored.
    hideStart();
    if (isLocked) return;
    clickButton->interactable = false;
    if (isShowing) Motion::Kill(GetImage());
    isShowing = false;
    if (fadeTime <= 0) return GetObject().SetActive(false);
    isHiding = true;
    Motion::Fade(GetImage(), 0, fadeTime).OnComplete(On(this, [this] {
        // Inactive first, so that the return to full alpha is not seen.
        GetObject().SetActive(false);
        Show(1);
        isHiding = false;
    }));
}
