// Six hours of help for who taps a generator that has nothing left to give. The board starts it;
// taking it does not end it.
#include "framework/events/CommonEventType.h"
#include "map/MapFronts.h"
#include "merge/fronts/BoardOfferFronts.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferEntrance.h"
#include "offers/kit/OfferRows.h"
#include "offers/kit/PackPopup.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "tables/ProductNameType.h"
#include "ui/widgets/countdown/TimeUp.h"

namespace {
// Entrance, popup and visibility filter all take the end from here, so the button and the
// countdown cannot disagree about it.
std::int64_t EndOfOffer() {
    return PlayerBehaviorModel::Instance().GetTurboPackEndTimeStamp();
}

class TurboPackEntrance : public OfferEntrance {
public:
    std::int64_t EndTime() const override { return EndOfOffer(); }
};

class TurboPackPopUp : public PackPopup {
protected:
    // The product depends on whether ads are already removed: such a player gets TurboPack, others
    // TurboSale. The answer follows the player's state at the time of the call.
    ProductNameType Product() override {
        return GameManager::PlayerData->IsRemoveAds() ? ProductNameType::TurboPack
                                                      : ProductNameType::TurboSale;
    }
    std::int64_t EndTime() override { return EndOfOffer(); }
    // When the time is up, the last chance is shown at the popup's own timer.
    void OnTimeOver() override { ShowLastChance(*countdownTimer); }
};
}  // namespace

void AddTurboPack(Feature& pack) {
    pack.Classes<TurboPackEntrance, TurboPackPopUp>();
    pack.Implements<TurboPackFront, SwitchedOn<TurboPackFront>>();
    pack.Behaviours([](CustomContentBehaviourCollection& content) {
        // The button is there only while now is before the end; in the very second of the end it
        // is already gone. Purchases play no part in the condition, and the status event is handed
        // over as the trigger for this row.
        OfferRows::AddEntrance(content, "TurboPackEntrance",
                               [] { return Offers::Now() < EndOfOffer(); },
                               {CommonEventType::TurboPackStatusChange});
    });
}
