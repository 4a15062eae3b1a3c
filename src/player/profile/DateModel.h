// Knows when the player came first and last, and finds out that a new game day began.
#pragma once

#include "engine/base/Action.h"
#include "player/saves/BaseModel.h"

struct DateModelData : BaseModelData {
    static constexpr DateTime Never{630'822'816'000'000'000};  // 2000-01-01
    DateTime LastLoginDate = Never;
    DateTime FirstLoginDate = Never;
    DateTime TodayEndTime = Never;  // of the present game day; not saved, so each run tests anew
    FIELDS(DateModelData, LastLoginDate, FirstLoginDate)
};

class DateModel : public BaseModel<DateModel, DateModelData> {
public:
    // Cheap: looks at the clock only once in 60 frames, unless forced to. When the game day has
    // ended, begins the next one; `newDayEvent` runs when the player was last here on an earlier
    // one.
    void RefreshDate(const Action<>& newDayEvent, bool forceCheck);

private:
    void BeginDay(DateTime now, const Action<>& newDayEvent);
};
