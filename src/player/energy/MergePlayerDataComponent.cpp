#include "player/energy/MergePlayerDataComponent.h"

#include "engine/base/Numbers.h"
#include "engine/services/Preferences.h"
#include "framework/core/TimeUtil.h"
#include "player/fronts/BoardRecords.h"
#include "player/fronts/EnergyPasses.h"

namespace {
// How far local time was ahead of UTC, in seconds, when the start of recovery was saved.
constexpr const char* UtcOffsetOfStart = "PlayerData.SavedEnergyUtcOffset";

int UtcOffset() {
    const DateTime now = TimeUtil::UtcNow();
    return ToInt(now.ToLocal().SecondsSince(now));
}
}  // namespace

void MergeDataModule_Default::ClearSavedData() {
    constexpr int Supplies = 6;
    Preferences::Delete("PlayerData.SavedEnergyDateTime");
    for (int i = 1; i <= Supplies; ++i) {
        Preferences::Delete("PlayerData.MergeLimitedTimeSupply" + std::to_string(i));
        Preferences::Delete("PlayerData.MergeSupplyLimitTime" + std::to_string(i));
    }
}

int MergePlayerDataComponent::ActualRestoreEnergyInterbalInSecond() const {
    return std::max(RestoreEnergyInterbalInSecond - EnergyPasses::Get().TotalEnergyRestoreBoost(),
                    1);
}

bool MergePlayerDataComponent::GetSavedEnergyDateTime(DateTime& start) const {
    start = BoardRecords::Get().GetSavedEnergyDateTime();
    if (start == DateTime()) return false;
    // In another time zone, or after a change to or from summer time, the same moment has another
    // local time.
    const int offset = UtcOffset();
    start = start.AddSeconds(offset - Preferences::GetInt(UtcOffsetOfStart, offset));
    return true;
}
void MergePlayerDataComponent::SetSavedEnergyDateTime(DateTime start) {
    BoardRecords::Get().SetSavedEnergyDateTime(start);
    Preferences::SetInt(UtcOffsetOfStart, UtcOffset());
}
void MergePlayerDataComponent::ClearSavedEnergyDateTime() {
    SetSavedEnergyDateTime(DateTime());
}
