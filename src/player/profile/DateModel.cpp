#include "player/profile/DateModel.h"

#include "engine/base/Guard.h"
#include "engine/frame/Clock.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerHooks.h"
#include "player/profile/CommonModel.h"

void DateModel::RefreshDate(const Action<>& newDayEvent, bool forceCheck) {
    if (!forceCheck && Clock::FrameNumber() % 60 != 0) return;
    const DateTime now = TimeUtil::UtcNow();
    // A clock that is set back leaves the day, too; otherwise the next ones would go unnoticed.
    if (now >= Data.TodayEndTime || now < Data.TodayEndTime.AddDays(-1)) BeginDay(now, newDayEvent);
}

void DateModel::BeginDay(DateTime now, const Action<>& newDayEvent) {
    if (CommonModel::Instance().Data.NewPlayer) {
        CommonModel::Instance().SetNewPlayer(false);
        Data.FirstLoginDate = now;
    }
    Data.TodayEndTime = TimeUtil::TimeStampInSecondsToUtcDateTime(
        TimeUtil::GetNextServerMidnight(TimeUtil::DateTimeToTimeStampInSeconds(now)));

    // What hears of the new day still sees the old login.
    if (Data.LastLoginDate < Data.TodayEndTime.AddDays(-1))
        Safely("a new game day", [&] { newDayEvent(); });
    RunHooks(LoginHandlers(), Data.LastLoginDate, now);
    Data.LastLoginDate = now;
    SaveToLocal();
}
