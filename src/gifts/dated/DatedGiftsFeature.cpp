// Presents for feast days.
#include "gifts/dated/DatedGifts.h"
#include "plugins/Feature.h"

void AddDatedGifts(Feature& gifts) {
    gifts.Model<Christmas2026Model>();
    gifts.Model<AnniversarySecondModel>();
    gifts.Classes<Christmas2026PopUp, AnniversaryPopUp>();
    // Only the Christmas popup gets a row on the map; for the anniversary just the model and class
    // are registered.
    gifts.Behaviours(Christmas2026Behaviours::GetCustomContentBehaviour);
}
