#include "player/energy/MergePlayerDataComponent.h"

#include "player/fronts/BoardRecords.h"
#include "player/fronts/EnergyPasses.h"

int MergePlayerDataComponent::ActualRestoreEnergyInterbalInSecond() const {
    return std::max(RestoreEnergyInterbalInSecond - EnergyPasses::Get().TotalEnergyRestoreBoost(),
                    1);
}

bool MergePlayerDataComponent::GetSavedEnergyDateTime(DateTime& start) const {
    start = BoardRecords::Get().GetSavedEnergyDateTime();
    return start != DateTime();
}
void MergePlayerDataComponent::SetSavedEnergyDateTime(DateTime start) {
    BoardRecords::Get().SetSavedEnergyDateTime(start);
}
void MergePlayerDataComponent::ClearSavedEnergyDateTime() {
    SetSavedEnergyDateTime(DateTime());
}
