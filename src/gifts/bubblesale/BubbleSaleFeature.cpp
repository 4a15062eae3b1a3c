// The bubble sale: for a few days the bubbles that merges leave behind cost fewer diamonds.
#include "gifts/bubblesale/BubbleSaleBehaviours.h"
#include "gifts/bubblesale/BubbleSaleScreens.h"
#include "gifts/bubblesale/DTBubbleSale.h"
#include "merge/fronts/BubbleSale.h"
#include "plugins/Feature.h"
#include "tables/DataTableComponent.h"

namespace {
// Lets the merge code ask through the BubbleSale interface whether a sale runs, without knowing
// about schedules or levels. It keeps nothing itself, so the answer follows the clock.
class ScheduledBubbleSale : public BubbleSale {
public:
    static ScheduledBubbleSale& Instance() {
        static ScheduledBubbleSale instance;
        return instance;
    }
    bool IsRunning() const override { return BubbleSaleBehaviours::BubbleSaleAvailable(); }
};
}  // namespace

void AddBubbleSale(Feature& sale) {
    sale.Table<DTBubbleSale>();
    sale.Classes<BubbleSaleEntrance, BubbleSalePanel>();
    sale.Implements<BubbleSale, ScheduledBubbleSale>();
    sale.Behaviours(BubbleSaleBehaviours::GetCustomContentBehaviour);
    // Settles the player's schedule id before the map is shown. The table may be absent, and then
    // the id stays untouched.
    sale.OnMapPreparation([](PendingWorks&) {
        if (const DTBubbleSale* table = TableOf<DTBubbleSale>())
            table->InitSpecialPreservedBubbleSaleScheduleID();
    });
}
