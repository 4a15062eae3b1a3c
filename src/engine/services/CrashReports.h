// What developers want to know when the game failed on a player's device.
#pragma once

#include <string>

class CrashReportClient {
public:
    virtual ~CrashReportClient() = default;
    virtual void SetKey(const std::string& key, const std::string& value) = 0;
    virtual void Log(const std::string& line) = 0;
    virtual void SetUserId(const std::string& id) = 0;
    // An error that the game survived.
    virtual void Report(const std::string& error) = 0;
};
