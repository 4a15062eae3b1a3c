/*
 * Shows the entrance's alert mark while the recorded bought offer is above 0.
 */
#include "events/kit/edition/EditionPacks.h"

#include "engine/scene/SceneObject.h"

FIELDS_OF_AFTER(EditionPackEntrance, GeneralMapTopEntrance, alertObj)

void EditionPackEntrance::UpdateObj() {
    alertObj->SetActive(Event().GetPackEverBought() > 0);
}
