// The ways to get a prop out of its bubble. Each tells the records and analytics, and frees it.
#pragma once

#include <string>

#include "ads/limits/RVManager.h"

class PropLogic;

namespace BubblePurchase {
// Neither bursting nor being freed already.
bool IsOpen(const PropLogic* bubble);

bool IsDiscounted(const PropLogic& bubble);
int PriceOf(const PropLogic& bubble);
void BuyWithDiamonds(PropLogic& bubble);  // nothing happens when they are short
void TakeForFree(PropLogic& bubble);

struct Ad {
    std::string key;
    RVType type;
};
Ad AdOf(const PropLogic& bubble);
bool CanBeHadForAd(const PropLogic& bubble);
void TakeForAd(PropLogic& bubble);
}  // namespace BubblePurchase
