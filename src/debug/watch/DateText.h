#pragma once

#include <string>

#include "engine/base/DateTime.h"
#include "engine/base/Format.h"

// A moment as the console shows it: "2026-05-04 12:00:00".
inline std::string DateText(DateTime time) {
    return Format("{0}-{1:D2}-{2:D2} {3:D2}:{4:D2}:{5:D2}", time.Year(), time.Month(), time.Day(),
                  time.Hour(), time.Minute(), time.Second());
}
