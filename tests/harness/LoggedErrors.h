// Collects the errors that are logged while it lives.
#pragma once

#include <string>

#include "engine/base/EngineLog.h"
#include "engine/base/Ref.h"

struct LoggedErrors : Living {
    std::string text;  // a line each

    LoggedErrors() {
        EngineLog::Heard().Add(On(this, [this](LogLevel level, const std::string& line) {
            if (level == LogLevel::Error) text += line + "\n";
        }));
    }
};
