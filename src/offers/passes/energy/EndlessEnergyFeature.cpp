// The energy ladder, which takes the place of the plain energy menu on some weekdays.
#include "framework/core/Singleton.h"
#include "offers/passes/energy/DTEndlessEnergy.h"
#include "offers/passes/energy/EndlessEnergyMenu.h"
#include "plugins/Feature.h"
#include "tables/DataTableComponent.h"
#include "ui/fronts/OfferFronts.h"

namespace {
class EnergyLadder : public EndlessEnergyFront, public Singleton<EnergyLadder> {
public:
    bool HasReward(int id) const override {
        return TableOf<DTEndlessEnergy>()->GetDataRow(id) != nullptr;
    }
};
}  // namespace

void AddEndlessEnergy(Feature& ladder) {
    ladder.Table<DTEndlessEnergy>();
    ladder.Classes<EndlessEnergyMenu, EndlessEnergyProp>();
    ladder.Implements<EndlessEnergyFront, EnergyLadder>();
}
