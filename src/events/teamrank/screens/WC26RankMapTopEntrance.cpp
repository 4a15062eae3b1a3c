/*
 * Supplies the map button with its panel and its target time. One countdown serves twice, first to
 * the start and then to the end.
 */
#include "events/teamrank/screens/WC26RankMapTopEntrance.h"

#include "events/kit/contest/Contests.h"
#include "events/teamrank/WC26RankModel.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/countdown/TimeUp.h"

std::string WC26RankMapTopEntrance::PopupPanelName() const {
    return WC26RankModel::Instance().EntrancePanelName();
}

std::int64_t WC26RankMapTopEntrance::EndTime() const {
    const WC26RankData* row = WC26RankModel::Instance().RankData();
    // Without a row there is no target, and 0 lies in the past.
    if (!row) return 0;
    const std::int64_t start = row->StartDayTimeStamp();
    return Contests::Now() < start ? start : row->EndDayTimeStamp();
}

void WC26RankMapTopEntrance::OnCountdownOver() {
    // EndTime is asked anew: a countdown that ran to the start now finds the end still ahead, so
    // the entrance reopens with that target.
    if (Contests::Now() < EndTime()) return OnReopen();
    ShowTimeIsUp(*countDownTimer);
    if (!WC26RankModel::Instance().HasTeam()) GeneralMapTopEntrance::OnCountdownOver();
}
