/*
 * Reports each paid ad at once, and adds its revenue to a stored sum that is reported as an event
 * of its own when it reaches the threshold.
 */
#include "ads/AdRevenue.h"

#include "engine/services/Ads.h"
#include "engine/services/Preferences.h"
#include "engine/services/Services.h"
#include "services/remote/FirebaseComponent.h"

namespace {
constexpr const char* TaichiTroasCacheKey = "TaichiTroasCache";
constexpr double TaichiTroasEventThreshold = 0.01;
}  // namespace

void AdRevenue::Report(const AdEvent& paid) {
    // Zero passes and is still reported.
    if (paid.revenue < 0) return;
    FirebaseComponent& analytics = *GameManager::Firebase;
    analytics.RecordMessageByEvent("ApplovinAdsPaidEvent",
                                   {{"CountryCode", Services::Get().ads->GetCountry()},
                                    {"Revenue", paid.revenue},
                                    {"NetworkName", paid.network},
                                    {"CreativeIdentifier", paid.creative}});
    // With 0.004 stored, 0.005 more gives 0.009, which is only stored; 0.007 more gives 0.011,
    // which is sent whole, and 0 is stored.
    double sum = Preferences::GetFloat(TaichiTroasCacheKey) + paid.revenue;
    if (sum >= TaichiTroasEventThreshold) {
        analytics.RecordMessageByEvent("Total_Ads_Revenue_001",
                                       {{"value", sum}, {"currency", "USD"}});
        sum = 0;
    }
    Preferences::SetFloat(TaichiTroasCacheKey, static_cast<float>(sum));
}
