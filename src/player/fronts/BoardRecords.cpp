/*
 * Keeps one moment as ISO text in the preference store; saving the default moment deletes the key
 * instead.
 */
#include "player/fronts/BoardRecords.h"

#include "engine/services/Preferences.h"

namespace {
constexpr const char* EnergyStart = "PlayerData.SavedEnergyDateTime";
}  // namespace

DateTime BoardRecords::GetSavedEnergyDateTime() const {
    // Text that does not parse reads as the default moment.
    return DateTime::FromIso(Preferences::GetText(EnergyStart)).value_or(DateTime());
}

void BoardRecords::SetSavedEnergyDateTime(DateTime start) {
    if (start == DateTime()) return Preferences::Delete(EnergyStart);
    Preferences::SetText(EnergyStart, start.ToIso());
}
