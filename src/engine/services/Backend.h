// The app's connection to its backend, whose other clients work once it stands.
#pragma once

#include "engine/base/Action.h"
#include "engine/services/ServiceAnswer.h"

class BackendClient {
public:
    virtual ~BackendClient() = default;
    // Checks, and where possible mends, what the clients need on this device.
    virtual void Prepare(Action<ServiceAnswer> answer) = 0;
};
