// Sets the device's time zone for as long as it lives.
#pragma once

#include <cstdlib>
#include <ctime>
#include <optional>
#include <string>

class TimeZone {
public:
    // The rules are written out, so that tests need no zone files.
    static constexpr const char* Berlin = "CET-1CEST,M3.5.0,M10.5.0/3";
    static constexpr const char* NewYork = "EST5EDT,M3.2.0,M11.1.0";

    explicit TimeZone(const char* name) {
        if (const char* old = std::getenv("TZ")) before = old;
        setenv("TZ", name, 1);
        tzset();
    }
    ~TimeZone() {
        if (before) {
            setenv("TZ", before->c_str(), 1);
        } else {
            unsetenv("TZ");
        }
        tzset();
    }
    TimeZone(const TimeZone&) = delete;

private:
    std::optional<std::string> before;
};
