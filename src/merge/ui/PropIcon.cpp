/*
 * Shows a prop's icon and loads a picture when the id differs from the last.
 */
#include "merge/ui/PropIcon.h"

#include "player/items/ItemIcons.h"

void PropIcon::WhenCreated() {
    takesTouches = false;
    keepAspect = true;
    SetEnabled(false);
}

void PropIcon::Show(int propId) {
    if (std::exchange(shownId, propId) == propId) return;
    slot.Load(*this, GameUtility::GetPropIcon(propId), {}, false);
}
