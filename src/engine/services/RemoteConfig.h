// Values that can be changed without a new version of the game. Until a fetch has been activated,
// those of an earlier run count, and before them the defaults.
#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Action.h"
#include "engine/data/Json.h"
#include "engine/services/ServiceAnswer.h"

class RemoteConfigClient {
public:
    virtual ~RemoteConfigClient() = default;
    virtual void SetDefaults(Json::Object defaults, Action<ServiceAnswer> answer) = 0;
    virtual void FetchAndActivate(Action<ServiceAnswer> answer) = 0;
    // An unknown key gives false, 0 or ""; a value of another kind fails with an ordinary error.
    virtual bool GetBool(const std::string& key) const = 0;
    virtual std::int64_t GetWhole(const std::string& key) const = 0;
    virtual double GetNumber(const std::string& key) const = 0;
    virtual std::string GetText(const std::string& key) const = 0;
};
