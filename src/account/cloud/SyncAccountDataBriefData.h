// What tells one save from another.
#pragma once

#include <cstdint>
#include <string>

struct SyncAccountDataBriefData {
    int playerExp = 0;
    std::int64_t timeStamp = 0;  // of its last upload, Unix seconds; 0: never uploaded
    int coinNum = 0;
    int diamondNum = 0;
    int DecorationAreaID = 0;
    int DecorateItemID = 0;  // the area's number, then three digits for the step within it
    std::string version;     // of the game that wrote it
};
