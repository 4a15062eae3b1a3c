// Finds what was begun under a wrong clock. A device whose date was a year ahead for a while leaves
// its player in the season of that year; once the date is right again that season must end, or it
// would keep all earlier ones away.
#pragma once

#include "framework/core/TimeUtil.h"
#include "player/fronts/BehaviourRecords.h"

namespace WrongClock {
// True for a run that begins, or was begun, more than a week from now. One that begins earlier goes
// on: players set their clock forward by a few days, and back again. After an empty battery it is
// the present date that is wrong, so that one has to last for some days first.
inline bool HasOpened(std::int64_t begin) {
    return begin > TimeUtil::GetRecentTimeStampInSeconds() + 7 * TimeUtil::SECONDS_PER_DAY &&
           BehaviourRecords::Get().IsDateTrusted();
}

// The same of a run's row in its schedule; false when the row is gone.
template <class Row>
bool HasOpened(const Row* row) {
    return row && HasOpened(row->StartMomentTimeStamp());
}
}  // namespace WrongClock
