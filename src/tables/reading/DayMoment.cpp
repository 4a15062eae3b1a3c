/*
 * Parses a day text at the first question and keeps the moment. BeginOf and EndOf share that one
 * value, so an object must serve one edge of one text only.
 */
#include "tables/reading/DayMoment.h"

#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"

namespace {
std::int64_t Read(const std::string& day, std::int64_t (*parse)(std::string_view),
                  std::int64_t farOff) {
    try {
        return parse(day);
    } catch (const std::exception& failure) {
        Log::Error("A row never runs: {0}", failure.what());
        return farOff;
    }
}
}  // namespace

std::int64_t DayMoment::BeginOf(const std::string& day) const {
    // The far-off value is not 0, so a bad text is parsed and logged just once.
    if (moment == 0) moment = Read(day, TimeUtil::ParseConfigTimeStringOfYMD, INT64_MAX);
    return moment;
}
std::int64_t DayMoment::EndOf(const std::string& day) const {
    if (moment == 0) moment = Read(day, TimeUtil::ParseConfigTimeStringOfYMDAsEndDay, INT64_MIN);
    return moment;
}
