// One minute, once a day: energy for who has bought some again and again. The energy flow pushes it
// and keeps its state in the player's shop record.
#include <algorithm>

#include "engine/draw/Text.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferEntrance.h"
#include "offers/kit/OfferRows.h"
#include "offers/kit/PackPopup.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/behaviour/PlayerShopData.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/popups/Dusk.h"
#include "ui/widgets/countdown/MilliSecondCountdownTimer.h"

namespace {
// The state lives in the general shop record, which this pack shares with the energy flow, so a
// change here has to be saved through PlayerBehaviorModel.
PlayerShopData& Record() {
    return PlayerBehaviorModel::Instance().Data.ShopData;
}

// The end itself no longer counts: with the end set to the present second, the offer is over at
// once. OnTaken relies on this.
bool Available() {
    return Offers::Now() < Record().moreEnergyPackEndTimeStamp;
}

class MoreEnergyPackEntrance : public OfferEntrance {
public:
    std::int64_t EndTime() const override { return Record().moreEnergyPackEndTimeStamp; }
};

// With user data it was pushed, and the usual energy menu follows it.
class MoreEnergyPackPopUp : public PackPopup {
public:
    Ref<MilliSecondCountdownTimer> fastTimer;
    Ref<Text> itemNumText;
    FIELDS_AFTER(MoreEnergyPackPopUp, PackPopup, fastTimer, itemNumText)

protected:
    // Two steps of the condition share one package: 0 gives the first, 1 and 2 the second, 3 and 4
    // the third, 5 and 6 the fourth. The clamp keeps the index within the four rungs, so 9 is
    // treated as 6 and -1 as 0.
    ProductNameType Product() override {
        const int variant = (std::clamp(Record().moreEnergyPackBuyCondition, 0, 6) + 1) / 2;
        return Offers::Ladder(ProductNameType::MoreEnergyPack,
                              4)[static_cast<std::size_t>(variant)];
    }

    std::int64_t EndTime() override { return Record().moreEnergyPackEndTimeStamp; }
    bool StillStands() override { return Available(); }

    // A player without energy is answered even when the package is missing.
    bool CanOpen() override {
        // The menu is put off to a task of its own, so that it does not open in the middle of
        // refusing this popup.
        if (PackPopup::CanOpen()) return true;
        GameManager::Task->AddDelayTriggerTask(
            0, [] { GameManager::UI->ShowNoEnergyMenu(false, false); });
        return false;
    }

    void OnOpen(const Value& userData) override {
        PackPopup::OnOpen(userData);
        const std::vector<MergeItemData>& contents = PackageContents(ShownProduct());
        // Only the first item of the package is counted on the label; an empty package leaves it
        // blank.
        itemNumText->SetText(contents.empty() ? "" : std::to_string(contents[0].itemNum));
        // Running out of time takes the same way as the close button. The handler is added before
        // the countdown starts, so that an early end is not missed.
        fastTimer->CountdownOver.Add(On(Showing(), [this] { OnCloseClicked(); }));
        fastTimer->StartCountdown(EndTime());
        // Only the presence of a bool counts, not its value: false also means pushed.
        isPushed = userData.As<bool>() != nullptr;
        if (isPushed)
            onHideCompleteAction.Append([] { GameManager::UI->ShowNoEnergyMenu(false, false); });
    }

    void OnCloseClicked() override {
        // This has to be asked before hiding, while another form is still to follow.
        if (isPushed) Dusk::AwaitAfter(*this);
        HideThisForm();
    }

    void OnTaken() override {
        // Setting the end to now closes the offer, as Available wants a time strictly before it.
        // The record is changed and saved before the event, so that the entrance finds the offer
        // gone when it checks.
        Record().moreEnergyPackEndTimeStamp = Offers::Now();
        Record().energyPackBoughtInThisPeriod = true;
        PlayerBehaviorModel::Instance().SaveToLocal();
        GameManager::Event->Fire(CommonEventType::MoreEnergyPackStatusChange);
    }

private:
    bool isPushed = false;
};
}  // namespace

void AddMoreEnergyPack(Feature& pack) {
    // No table or model is registered, because the times and the condition come from the shop
    // record.
    pack.Classes<MoreEnergyPackEntrance, MoreEnergyPackPopUp>();
    pack.Behaviours([](CustomContentBehaviourCollection& content) {
        OfferRows::AddEntrance(content, "MoreEnergyPackEntrance", &Available,
                               {CommonEventType::MoreEnergyPackStatusChange});
    });
}
