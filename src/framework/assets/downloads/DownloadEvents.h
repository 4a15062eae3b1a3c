// What the event pool tells of downloads.
#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Value.h"

// Plain data for the four stages of a download: start, progress, success and failure. Each carries
// the serial id, the address and the caller's UserData, so that a listener can tell its own
// downloads from others.
struct DownloadStartEventArgs {
    int SerialId = 0;
    std::string DownloadKey;  // the asset's address
    Value UserData;
};
struct DownloadUpdateEventArgs {
    int SerialId = 0;
    std::string DownloadKey;
    std::int64_t DownloadedLength = 0;  // bytes
    float Percent = 0;                  // 0 to 1
    Value UserData;
};
struct DownloadSuccessEventArgs {
    int SerialId = 0;
    std::string DownloadKey;
    Value UserData;
};
struct DownloadFailureEventArgs {
    int SerialId = 0;
    std::string DownloadKey;
    std::string ErrorMessage;
    Value UserData;
};
