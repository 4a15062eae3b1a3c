/*
 * Makes a popup's panel as high as its column of areas prefers to be, and shrinks the column's
 * parent if the screen is too low for that.
 */
#include "merge/ui/routes/GrowingPopup.h"

#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/LayoutGroups.h"

FIELDS_OF_AFTER(GrowingPopup, PopupMenuForm, areaRoot)

void GrowingPopup::FitPanel() {
    constexpr float Around = 260;  // the title, and some air
    const float height = areaRoot->GetPreferredSize().y;
    areaRoot->GetTransform().SetHeight(height);
    areaRoot->MarkForRebuild();
    cachedTransform->SetHeight(height);
    const float room = Scene::Root().GetTransform().GetHeight() - Around;
    // With a root 1600 high the room is 1340, so a column of 2000 is scaled to 0.67; one that fits
    // keeps the scale 1.
    areaRoot->GetObject().GetParent()->GetTransform().SetScale(std::min(1.0f, room / height));
}
