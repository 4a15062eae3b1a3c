// Seasons that are not on, as the player left them. A device whose date is wrong for a while ends a
// season that still runs, and may begin the next one: as soon as the date is right again, the player
// gets back what was earned and bought there.
//
//   EndedSeason::Keep(model, days);        as its season ends, once all that it owed is paid
//   EndedSeason::GiveBack(model, days);    on every day on which the player comes (Feature::OnLogin)
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Guard.h"
#include "engine/data/Base64.h"
#include "engine/data/RecordBinary.h"
#include "engine/services/Preferences.h"
#include "player/saves/BaseModel.h"
#include "player/saves/SeasonDays.h"

struct EndedSeasonData {
    std::string name;
    std::int64_t begin = 0, end = 0;
    std::string record;  // the compact form, as Base64
    FIELDS(EndedSeasonData, name, begin, end, record)
};

struct EndedSeasonModelData : BaseModelData {
    std::vector<EndedSeasonData> seasons;  // the latest comes last
    FIELDS(EndedSeasonModelData, seasons)
};

class EndedSeasonModel : public BaseModel<EndedSeasonModel, EndedSeasonModelData> {
public:
    void Keep(const std::string& name, SeasonDays days, std::string record);
    // Behind all others of its name; what is known of that season already stays.
    void KeepAsOldest(const std::string& name, SeasonDays days, std::string record);
    // Gives the record of today's season away, so that it comes back once; "" when there is none.
    std::string TakeTodays(const std::string& name);
    std::string GetLatest(const std::string& name) const;
};

namespace EndedSeason {
void Keep(const SavedModel& model, SeasonDays days);
// Puts today's season in the place of the one that the model holds, which is kept in turn; `days`
// are those of the latter. False when that is today's, or no other is known.
bool GiveBack(SavedModel& model, SeasonDays days);

// For a season that is only a part of a model's record.
template <class T>
std::string Write(const T& season) {
    return Base64::Write(RecordBinary::Write(season));
}
// Null when there is none, or it is damaged.
template <class T>
std::unique_ptr<T> Read(const std::string& record) {
    std::unique_ptr<T> season;
    const auto bytes = Base64::Read(record);
    if (bytes && !bytes->empty())
        Safely("an ended season", [&] { season = RecordBinary::Read<T>(*bytes); });
    return season;
}

// Versions without this model kept the last season of some features in a preference, which no save
// took to another device. Moves it into the model, and returns it; null when there is none.
template <class T, class DaysOf>
std::unique_ptr<T> TakeOver(const std::string& preference, const std::string& name,
                            const DaysOf& daysOf) {
    const std::string record = Preferences::GetText(preference);
    std::unique_ptr<T> season = Read<T>(record);
    if (season) EndedSeasonModel::Instance().KeepAsOldest(name, daysOf(*season), record);
    Preferences::Delete(preference);
    return season;
}
}  // namespace EndedSeason
