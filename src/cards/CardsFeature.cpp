// The card album: orders earn packs, and their cards fill the sets of a season.
#include "cards/CardCollectionManager.h"
#include "cards/CardCollectionModel.h"
#include "cards/album/AlbumScreens.h"
#include "cards/album/CardCollectionAlbumDetailMenu.h"
#include "cards/album/CardCollectionBehaviours.h"
#include "cards/album/CardCollectionMainMenu.h"
#include "cards/album/CardCollectionTutorial.h"
#include "cards/exchange/ChestExchangeScreens.h"
#include "cards/exchange/ExchangeScreens.h"
#include "cards/jokers/JokerConversionScreens.h"
#include "cards/jokers/JokerMenuV2.h"
#include "cards/jokers/JokerSelectionMenuV2.h"
#include "cards/opening/BatchOpeningScreens.h"
#include "cards/opening/CardRewardMenu.h"
#include "cards/opening/CardRewardScreens.h"
#include "cards/opening/PackPossibilityMenu.h"
#include "cards/tables/CardPackTables.h"
#include "cards/tables/CardTables.h"
#include "cards/tables/DTCardCollectionSchedule.h"
#include "cards/tables/DTCardExchangeConfigV2.h"
#include "cards/widgets/AlbumWidgets.h"
#include "cards/widgets/CardDeal.h"
#include "cards/widgets/UISingleCard.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/fronts/OrderCardPacks.h"
#include "merge/fronts/WaitingCardPacks.h"
#include "player/fronts/ItemLooks.h"
#include "plugins/Feature.h"
#include "startup/PendingWorks.h"
#include "tables/schedules/DTGuaranteeCardPackSchedule.h"

namespace {
CardCollectionManager& Album() {
    return CardCollectionManager::Instance();
}

// Each pack of the stack goes into the album by its own AddWaitingPack call, under the same
// source. The event fires once, after the loop, so its listeners find all the packs in place: an
// itemNum of 3 makes three calls and one event that carries 3.
void CreditPacks(const MergeItemData& packs, const std::string& source, bool) {
    for (int i = 0; i < packs.itemNum; ++i) Album().AddWaitingPack(packs.itemID, source);
    GameManager::Event->Fire(CardPackNumChangeEventArgs{packs.itemNum});
}

// The star is resolved once, as the whole stack shares one item ID. AddJokerCard adds a single
// joker, hence the loop; the model keeps each joker as an expiry moment of its own.
void CreditJokers(const MergeItemData& jokers, const std::string&, bool) {
    const int star = ItemLooks::ResolveJokerCardStar(jokers.itemID);
    for (int i = 0; i < jokers.itemNum; ++i) CardCollectionModel::Instance().AddJokerCard(star);
}

// One pack, whatever the count.
void CreditGuaranteedPack(const MergeItemData&, const std::string&, bool) {
    // Raises the model's pending count and leaves the list of waiting packs alone, which is why no
    // CardPackNumChangeEventArgs is fired here.
    CardCollectionModel::Instance().AddGuaranteeCardPackToken();
}

// One call for each group: shared widgets, the opening of packs, the album's screens, the two
// generations of the exchange, and the jokers.
void AddClasses(Feature& cards) {
    cards.Classes<UISingleCard, CardProgressBar, AlbumLevelFrame, CardSetHeader, CardReceiverSlide,
                  Info5TitleController, CardRarityBorderEffect, CardPropInCardRewardMenu,
                  CardDeal>();
    cards.Classes<CardRewardMenu, CardBatchOpenPackMenu, CardBatchOpenResultCardSlot,
                  CardBatchOpenResultMenu, PackPossibilityMenu, CardSetFinishRewardPanel,
                  CardAllFinishRewardPanel, CardAllFinishRewardPanelv2>();
    cards.Classes<CardCollectionMainMenu, CardCollectionMainMenuAnim, CardCollectionAlbumProp,
                  CardCollectionAlbumDetailMenu, CardCollectionAlbumDetailSinglePage,
                  CardCollectionAlbumDetailPageSwipe, CardCollectionAlbumCardProp,
                  CardCollectionTutorial, CardCollectionOpenEndMenu, CardAlbumUpgradeMenu,
                  CardTutorialBottomRightEntrance, CardCollectionEntrance>();
    cards.Classes<CardCollectionExchangeMenuV2, CardCollectionExchangePropV2,
                  CardCollectionExchangeConfirmMenuV2>();
    cards.Classes<CardCollectionExchangeMenu, CardCollectionExchangeProp,
                  CardCollectionExchangeConfirmMenu, CardCollectionChestRewardPanel>();
    cards.Classes<JokerCardAcquiredPanelV2, JokerCardNumUI, JokerMenuV2, JokerCardInfoMenu,
                  JokerSelectionMenuV2, JokerSelectionMenuCardPreviewGroupV2,
                  JokerSelectionMenuCardSelector, JokerConfirmMenuV2,
                  JokerCardConvertRewardPanelV2>();
}
}  // namespace

// Hooks the album into the game: tables, the model, screen classes, fronts, reward credits and
// moments of the game's run. The handlers are only handed over here; each asks for the manager or
// the model when it runs, not while the feature is being set up.
void AddCards(Feature& cards) {
    cards.Table<DTCardCollectionSchedule>();
    cards.Table<DTCardCollectionGroupConfig>();
    cards.Table<DTCardPackConfig>();
    cards.Table<DTCardConfig>();
    cards.Table<DTCardPackProgress>();
    cards.Table<DTCardExchangeConfigV2>();
    cards.Table<DTCardGuarantedConfig>();
    cards.Table<DTGuaranteeCardPackSchedule>();
    cards.Model<CardCollectionModel>();
    AddClasses(cards);
    cards.Behaviours(CardCollectionBehaviours::GetCustomContentBehaviour);
    CardCollectionBehaviours::AddLessons();
    // One manager answers for both fronts, so code that knows only OrderCardPacks or
    // WaitingCardPacks reaches the same album.
    cards.Implements<OrderCardPacks, CardCollectionManager>();
    cards.Implements<WaitingCardPacks, CardCollectionManager>();

    // Each Credits call pairs a test with the handler for items that pass it. A new kind of album
    // reward needs both.
    cards.Credits([](const MergeItemData& item) { return item.IsCardPack(); }, CreditPacks);
    cards.Credits([](const MergeItemData& item) { return item.IsJokerCard(); }, CreditJokers);
    cards.Credits(
        [](const MergeItemData& item) {
            // Being an IAP key is not enough. The second question is asked only of items that pass
            // the first.
            return item.IsIAPKey() && item.IsGuaranteeCardPackToken();
        },
        CreditGuaranteedPack);

    // The order matters: the model first takes over an ended season, then completes the card
    // dictionary, and only then does the manager prepare its season info, from a record that both
    // steps have finished with. Nothing is added to the PendingWorks.
    cards.OnMapPreparation([](PendingWorks&) {
        CardCollectionModel::Instance().TakeOverEndedSeason();
        CardCollectionModel::Instance().RepairCurrentActivityCardDictionary();
        Album().PrepareRecentActivityInfo();
    });
    // Prepared again with each level shown, since a season can start or end while the game is
    // running.
    cards.OnLevelShown([](int, int) { Album().PrepareRecentActivityInfo(); });
    cards.OnNewDay([] { Album().OnNewDay(); });
    // Another save may now be behind the model, so what the manager cached from the former one
    // must not be used any more.
    cards.OnSaveLoaded([] { Album().ClearCache(); });
    // The listener goes in before the check that may start a download; the other way round, an
    // early result could be missed.
    cards.OnPreloaded([] {
        Album().AddDownloadListener();
        Album().CheckCardFaceAssetAndDownload();
    });
}
