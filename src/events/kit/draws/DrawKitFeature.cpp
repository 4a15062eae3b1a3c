// The widgets that the prize wheels and the rock party share.
#include "events/kit/draws/PrizeOddsPanel.h"
#include "events/kit/draws/RockPartyItemSlot.h"
#include "events/kit/draws/WheelSpinner.h"
#include "plugins/Feature.h"

void AddDrawKit(Feature& kit) {
    kit.Classes<RockPartyItemSlot, PrizeOddsRow, WheelSpinner>();
}
