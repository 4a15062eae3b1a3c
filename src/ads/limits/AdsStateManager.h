// Where ads are offered to the player, by the row of the player's ad state.
#pragma once

struct AdsStateRVLimitInfo;

namespace AdsStateManager {
const AdsStateRVLimitInfo& GetAdsStateRVLimitInfo();
// Whether the limits come from the player's row of DTAdsState rather than the usual ones.
bool IfAdsStateNeedsToOverrideRVLimit();

bool AllowShopArea1BuyWithAds();
bool AllowDailySignInAds();
bool AllowAdsActivity();
bool AllowDecorationStarChest();
bool AllowTaskPassProgressChest();

bool CanGetFreeBubble();
void RecordGetFreeBubbleOne();
}  // namespace AdsStateManager
