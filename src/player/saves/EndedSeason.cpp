/*
 * Sets aside a model's serialized record when its season ends and brings it back once that
 * season's dates hold again. The records lie in one saved list, where later entries of a name
 * count as newer. GiveBack takes today's record out, lets the model import it, keeps the outgoing
 * season and only then makes the swap.
 */
#include "player/saves/EndedSeason.h"

#include <algorithm>

namespace {
// The season that a wrong date has ended, and the one that it has begun.
constexpr std::ptrdiff_t MostOfOneName = 2;

EndedSeasonModel& Model() {
    return EndedSeasonModel::Instance();
}
}  // namespace

void EndedSeasonModel::Keep(const std::string& name, SeasonDays days, std::string record) {
    // An end of 0 is what SeasonDays holds when there is no season.
    if (days.end <= 0) return;
    auto& seasons = Data.seasons;
    std::erase_if(seasons, [&](const EndedSeasonData& each) {
        return each.name == name && each.begin == days.begin;
    });
    // The first match is the oldest of its name: with seasons A and B held, keeping C drops A.
    if (std::ranges::count(seasons, name, &EndedSeasonData::name) >= MostOfOneName)
        seasons.erase(std::ranges::find(seasons, name, &EndedSeasonData::name));
    seasons.push_back({name, days.begin, days.end, std::move(record)});
    SaveToLocal();
}

void EndedSeasonModel::KeepAsOldest(const std::string& name, SeasonDays days, std::string record) {
    const bool isKnown = std::ranges::any_of(Data.seasons, [&](const EndedSeasonData& each) {
        return each.name == name && each.begin == days.begin;
    });
    if (isKnown || days.end <= 0) return;
    Data.seasons.insert(Data.seasons.begin(), {name, days.begin, days.end, std::move(record)});
    SaveToLocal();
}

std::string EndedSeasonModel::TakeTodays(const std::string& name) {
    const auto todays = std::ranges::find_if(Data.seasons, [&](const EndedSeasonData& each) {
        return each.name == name && SeasonDays{each.begin, each.end}.HoldNow();
    });
    if (todays == Data.seasons.end()) return "";
    // The text has to leave before erase, which invalidates the iterator.
    std::string record = std::move(todays->record);
    Data.seasons.erase(todays);
    SaveToLocal();
    return record;
}

std::string EndedSeasonModel::GetLatest(const std::string& name) const {
    std::string latest;
    for (const EndedSeasonData& each : Data.seasons)
        if (each.name == name) latest = each.record;
    return latest;
}

void EndedSeason::Keep(const SavedModel& model, SeasonDays days) {
    Model().Keep(model.TypeName(), days, model.Serialize(SaveVersion::Binary));
}

bool EndedSeason::GiveBack(SavedModel& model, SeasonDays days) {
    const std::string record = days.HoldNow() ? "" : Model().TakeTodays(model.TypeName());
    if (record.empty()) return false;
    WholeSave season;
    season.Set(model.GetPrefName(SaveVersion::Binary), record);
    return Safely("the ended season of " + model.TypeName(), [&] {
        // Import only reads the record and returns the swap. Keep has to run before take(), or it
        // would serialize the new season under the old one's days.
        const Action<> take = model.Import(season, SaveVersion::Binary);
        Keep(model, days);
        take();
    });
}
