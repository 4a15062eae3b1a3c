/*
 * Turns the count that a subclass reports through WaitingCount into a red dot and its number; at 0
 * the dot is hidden.
 */
#include "offers/kit/OfferEntrance.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "offers/kit/OfferFlow.h"

FIELDS_OF_AFTER(OfferEntrance, GeneralMapTopEntrance, sortPriority, redPoint | MayBeMissing,
                redPointNumText | MayBeMissing)

void OfferEntrance::UpdateObj() {
    const int count = WaitingCount();
    SetShown(redPoint, count > 0);
    if (redPointNumText) redPointNumText->SetText(std::to_string(count));
}
