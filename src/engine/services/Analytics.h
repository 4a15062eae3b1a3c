// Events for those who look at how the game is played.
#pragma once

#include <string>

#include "engine/data/Json.h"

enum class ConsentKind { AnalyticsStorage, AdStorage, AdUserData, AdPersonalization };

class AnalyticsClient {
public:
    virtual ~AnalyticsClient() = default;
    // Parameters are texts and numbers, sent in their order.
    virtual void Log(const std::string& event, const Json::Object& parameters = {}) = 0;
    virtual void SetUserId(const std::string& id) = 0;
    virtual void SetConsent(ConsentKind kind, bool granted) = 0;
};
