/*
 * Gives the coloured icon and its mask the same prop, then shows just one of them, depending on
 * whether the player ever got that prop.
 */
#include "events/boardboost/BoostPropPicture.h"

#include "engine/scene/SceneObject.h"
#include "events/boardboost/SmallBoardBoostV2CommonBehaviour.h"
#include "merge/ui/PropIcon.h"

FIELDS_OF(BoostPropPicture, targetImage, targetImageMask)

void BoostPropPicture::ShowProp(int propID) {
    if (propID == -1) return;
    targetImage->Show(propID);
    targetImageMask->Show(propID);
    ShowInColour(SmallBoardBoostV2CommonBehaviour::CheckPropsEverGot(propID));
}

void BoostPropPicture::ShowInColour(bool inColour) {
    targetImage->GetObject().SetActive(inColour);
    targetImageMask->GetObject().SetActive(!inColour);
}
