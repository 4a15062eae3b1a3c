// Tells where players come from, and hears of what they reach and earn.
#pragma once

#include <map>
#include <string>

#include "engine/base/Action.h"

class AttributionClient {
public:
    using Values = std::map<std::string, std::string>;
    virtual ~AttributionClient() = default;
    // Before Start. The built-in client has no advertiser to ask, and names this ad set.
    virtual void PretendAdSet(const std::string&) {}
    // For the developer console: the client tells the log all that it sends.
    virtual void SetDebugMode(bool) {}
    // The answer, the conversion data as a text, may come several times or never.
    virtual void Start(const std::string& developerKey, const std::string& appId,
                       Action<std::string> conversionData) = 0;
    virtual void Log(const std::string& event, const Values& values = {}) = 0;
    // `mediation` is the client's own code of the service that chose the ad.
    virtual void LogAdRevenue(const std::string& network, int mediation,
                              const std::string& currency, double revenue,
                              const Values& values) = 0;
    // Conversion data as names and values; empty when it cannot be read.
    virtual Values Parse(const std::string& conversionData) const = 0;
};
