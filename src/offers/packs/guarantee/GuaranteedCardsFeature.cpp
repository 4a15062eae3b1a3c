// When a set lacks one or two cards, a pack that is sure to bring them is offered for twelve hours.
#include "cards/CardCollectionManager.h"
#include "cards/CardCollectionModel.h"
#include "framework/core/TimeUtil.h"
#include "offers/packs/guarantee/GuaranteeCardPackScreens.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "plugins/popups/PopupStep.h"

namespace {
// Both popups use this number for both of their limits, so a change affects the offer as well as
// the opening of bought packs.
constexpr int PopupLimit = 2;
constexpr int BeforeTheAlbumCloses = 1805;

bool IsOnOffer() {
    return CardCollectionManager::Instance().IsGuaranteeCardPackOnOffer();
}

// Compares the last announcement with the start of the current window, so each new window is
// announced afresh. With a start of 5000 and a popup at 4000 this is true; after a popup at 5010
// it is false until a window starts later than that.
bool IsUnannounced() {
    const CardCollectionModelData& album = CardCollectionModel::Instance().Data;
    return album.lastPopGuaranteeCardPack < album.lastGuaranteeCardPackWindowStartTime;
}

// Saved at once, so that a restart within the same window does not announce the offer again.
void MarkAnnounced() {
    CardCollectionModel& model = CardCollectionModel::Instance();
    model.Data.lastPopGuaranteeCardPack = TimeUtil::GetRecentTimeStampInSeconds();
    model.SaveToLocal();
}

// Opens a pack that was bought and left. It names cards that this album lacks, so it comes before the
// album's end.
class BoughtPackPopup : public GeneralMapTopPopupBehaviour {
public:
    using GeneralMapTopPopupBehaviour::GeneralMapTopPopupBehaviour;
    // Worked out at each call, because the album can end while the token waits: the row's 850 then
    // gives way to 1805.
    int Priority() const override {
        return CardCollectionModel::Instance().CheckActivityEnd() ? BeforeTheAlbumCloses
                                                                  : row.priority;
    }
};

void AddBehaviours(CustomContentBehaviourCollection& content) {
    // Listens for the event that a purchase fires, so that the button is judged again right after
    // it.
    content.Add<GeneralMapTopEntranceBehaviour>(
        MapEntranceRow{.assetName = "GuaranteeCardPackEntrance",
                       .remote = true,
                       .commonEventTypeToListen = {CommonEventType::GuaranteeCardPackBuy},
                       .filters = {[] { return IsOnOffer(); }}});
    // The stamp set in onPopupReady makes the second half of the filter false, which is what stops
    // a repeat within one window.
    content.Add<GeneralMapTopPopupBehaviour>(
        PopupRow{.type = ProcessType::GuaranteeCardPackPopUp,
                 .priority = 415,
                 .panelName = "GuaranteeCardPackMenu",
                 .remote = true,
                 .isPack = true,
                 .maxPackPopupLimit = PopupLimit,
                 .maxPopupLimit = PopupLimit,
                 .onPopupReady = [] { MarkAnnounced(); },
                 .filters = {[] { return IsOnOffer() && IsUnannounced(); }}});
    // Nothing is stamped here, since the token itself is the record: the filter holds until the
    // reward menu has spent it.
    content.Add<BoughtPackPopup>(
        PopupRow{.type = ProcessType::GuaranteeCardPackTokenCheck,
                 .priority = 850,
                 .panelName = "GuaranteeCardPackRewardMenu",
                 .remote = true,
                 .isPack = true,
                 .maxPackPopupLimit = PopupLimit,
                 .maxPopupLimit = PopupLimit,
                 .filters = {[] { return GuaranteeCardPackRewardMenu::HasPackToOpen(); }}});
}
}  // namespace

void AddGuaranteedCards(Feature& offer) {
    offer.Classes<GuaranteeCardPackEntrance, GuaranteeCardPackCard, GuaranteeCardPackMenu,
                  GuaranteeCardPackInfoMenu, GuaranteeCardPackRewardMenu>();
    offer.Behaviours(AddBehaviours);
}
