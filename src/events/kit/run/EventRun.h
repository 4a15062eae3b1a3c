// One player's run of an event with a board, beside what the calendar says: all that the map needs
// to know of such an event.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "tables/items/MergeItemData.h"

struct EventSchedule;

class EventRun {
public:
    using Rewards = std::vector<MergeItemData>;
    virtual ~EventRun() = default;

    // No run yet, or the last one was settled.
    virtual bool Ended() const = 0;
    // A run is going, and its days are not over.
    bool ActivityIsNowOpen() const;
    virtual int ScheduleID() const = 0;  // of the current or last run; 0 before the first
    // Its row; null when the table has lost it.
    virtual const EventSchedule* Schedule() const = 0;
    // What the calendar says now, whether the player takes part or not.
    virtual const EventSchedule* CurrentSchedule(bool previewIncluded) const = 0;
    std::int64_t EndTime() const;  // 0 without a row
    // Its days are over, but the map has not settled it yet.
    bool AwaitsSettlement() const;
    // A wrong clock has begun the run, far ahead of its days.
    bool IsFromAWrongClock() const;

    // Starts a run of the current schedule, unless one is going.
    virtual void StartActivity() = 0;
    // Whether this schedule may still be started, or has had its turn.
    virtual bool MayStart(const EventSchedule& schedule) const = 0;
    // What the run still owes the player; nothing once it has ended.
    virtual Rewards GetAllUnClaimedRewards() const = 0;
    // Ends the run, credits that and returns it. Without `sync` the counters wait for the caller.
    virtual Rewards ClaimUnclaimedRewardsAndEnd(bool sync) = 0;
    // After the end: as if the player had never taken part, so that every run may start.
    virtual void Forget() = 0;

    virtual bool GetPreviewPoped() const = 0;
    virtual void SetPreviewPoped() = 0;
    virtual bool GetStartPanelPoped() const = 0;
    virtual void SetStartPanelPoped() = 0;

    std::string CurrentSuffix() const;
    // Of the skin of the run that is announced or played now.
    std::string PredictedSuffix() const;
    // The term with the suffix of the run's skin in place of each "#".
    std::string SkinnedTerm(const std::string& term) const;
};
