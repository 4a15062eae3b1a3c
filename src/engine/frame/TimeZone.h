#pragma once

#include <string>

// The identifier of the device's time zone, "Europe/Berlin"; "UTC" when the device names none.
std::string LocalTimeZoneId();
