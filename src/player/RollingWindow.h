// A count that holds for a stretch of time. Start and count stand in a saved record; a stretch
// begins when somebody asks after the last one ran out.
//
//   RollingWindow bubbles{record.firstBubbleSpawnTimeStamp, record.bubbleCount, 1800};
//   if (bubbles.Renew(now)) SaveToLocal();
#pragma once

#include <cstdint>

struct RollingWindow {
    std::int64_t& start;
    int& count;
    std::int64_t seconds;

    // Begins anew with a count of 0 if the time is over; returns whether it did. A clock that was set
    // back ends a stretch, too: it would last until the clock has caught up.
    bool Renew(std::int64_t now) {
        if (now >= start && now - start <= seconds) return false;
        start = now;
        count = 0;
        return true;
    }
};
