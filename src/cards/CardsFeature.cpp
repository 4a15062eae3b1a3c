// The card album: orders earn packs, and their cards fill the sets of a season.
#include "cards/CardCollectionManager.h"
#include "cards/CardCollectionModel.h"
#include "cards/tables/DTCardCollectionSchedule.h"
#include "cards/tables/DTCardConfig.h"
#include "cards/tables/DTCardExchangeConfigV2.h"
#include "cards/tables/DTCardPackConfig.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/fronts/ItemLooks.h"
#include "plugins/Feature.h"
#include "tables/schedules/DTGuaranteeCardPackSchedule.h"

namespace {
CardCollectionManager& Album() {
    return CardCollectionManager::Instance();
}

void CreditPacks(const MergeItemData& packs, const std::string& source, bool) {
    for (int i = 0; i < packs.itemNum; ++i) Album().AddWaitingPack(packs.itemID, source);
    GameManager::Event->Fire(CardPackNumChangeEventArgs{packs.itemNum});
}

void CreditJokers(const MergeItemData& jokers, const std::string&, bool) {
    const int star = ItemLooks::ResolveJokerCardStar(jokers.itemID);
    for (int i = 0; i < jokers.itemNum; ++i) CardCollectionModel::Instance().AddJokerCard(star);
}

// One pack, whatever the count.
void CreditGuaranteedPack(const MergeItemData&, const std::string&, bool) {
    CardCollectionModel::Instance().AddGuaranteeCardPackToken();
}
}  // namespace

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
    cards.Implements<OrderCardPacks, CardCollectionManager>();
    cards.Implements<WaitingCardPacks, CardCollectionManager>();

    cards.Credits([](const MergeItemData& item) { return item.IsCardPack(); }, CreditPacks);
    cards.Credits([](const MergeItemData& item) { return item.IsJokerCard(); }, CreditJokers);
    cards.Credits(
        [](const MergeItemData& item) {
            return item.IsIAPKey() && item.IsGuaranteeCardPackToken();
        },
        CreditGuaranteedPack);

    cards.OnMapPreparation([](PendingWorks&) {
        CardCollectionModel::Instance().RepairCurrentActivityCardDictionary();
        Album().PrepareRecentActivityInfo();
    });
    cards.OnLevelShown([](int, int) { Album().PrepareRecentActivityInfo(); });
    cards.OnNewDay([] { Album().OnNewDay(); });
    cards.OnSaveLoaded([] { Album().ClearCache(); });
    cards.OnPreloaded([] {
        Album().AddDownloadListener();
        Album().CheckCardFaceAssetAndDownload();
    });
}
