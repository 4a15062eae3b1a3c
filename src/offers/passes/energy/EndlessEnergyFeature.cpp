// The energy ladder, which takes the place of the plain energy menu on some weekdays.
#include "framework/core/Singleton.h"
#include "offers/passes/energy/DTEndlessEnergy.h"
#include "offers/passes/energy/EndlessEnergyMenu.h"
#include "player/fronts/OfferFronts.h"
#include "plugins/Feature.h"
#include "rewards/CreditQuietly.h"
#include "tables/DataTableComponent.h"

namespace {
// Answers for the ladder from its table, so the asker needs neither the table nor the menu.
class EnergyLadder : public EndlessEnergyFront, public Singleton<EnergyLadder> {
public:
    bool HasReward(int id) const override {
        return TableOf<DTEndlessEnergy>()->GetDataRow(id) != nullptr;
    }
    void PayFreeReward(int id) override {
        // An absent table acts like an empty one, so nothing is paid.
        const EndlessEnergyData* rung = TableOrEmpty<DTEndlessEnergy>().GetDataRow(id);
        // A rung that costs diamonds is not credited here, even if its ID is passed. Only prices
        // below 1 count as free.
        if (rung && rung->diaConsume < 1)
            CreditQuietly(rung->RewardItemDataList(), "EndlessEnergy_Free");
    }
};
}  // namespace

void AddEndlessEnergy(Feature& ladder) {
    ladder.Table<DTEndlessEnergy>();
    ladder.Classes<EndlessEnergyMenu, EndlessEnergyProp>();
    ladder.Implements<EndlessEnergyFront, EnergyLadder>();
}
