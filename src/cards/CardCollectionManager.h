// The rules of the card album: its seasons, the packs that orders earn, the draws, the exchange of
// spare copies, and what full sets pay. The state is CardCollectionModel's; screens only show it.
//
// The album is available while a season is started and the player's shown level is at least 7.
// Otherwise the operations answer "none" and change nothing.
//
// Its sources are chapters, rules/CardCollectionManager....cpp: Season, Cards (owning, drawing,
// exchanging), Packs (order stars, waiting packs), Rewards, Guarantee.
#pragma once

#include <optional>

#include "cards/CardCollectionModel.h"
#include "cards/rules/CardPools.h"
#include "cards/tables/CardTables.h"
#include "cards/tables/DTCardCollectionSchedule.h"
#include "framework/core/Singleton.h"
#include "merge/fronts/OrderCardPacks.h"
#include "merge/fronts/WaitingCardPacks.h"
#include "ui/MaskToken.h"

// A card was credited.
struct CardNumChangeEventArgs {
    std::int32_t CardID = -1;
};

struct CardProgress {
    int owned = 0, total = 0;
    int Missing() const { return total - owned; }
    float Part() const { return total > 0 ? static_cast<float>(owned) / total : 0; }
};

// A card that the player has just got, with what it did for its set.
struct CardBatchOpenResultEntry {
    const CardInfoData* cardInfo = nullptr;
    bool isNew = false;
    int before = 0, after = 0, total = 0;
};
using ReceivedCards = std::vector<CardBatchOpenResultEntry>;

struct CardBatchOpenResultData {
    int openedPackCount = 0;
    ReceivedCards entries;
};

// For the console; the lists go by star.
struct GuaranteedPityDebugSnapshot {
    int infoID = 0, totalCardNums = 0, uniqueCardNums = 0;
    int cachedNewCardMax = 0, negativeMin = 0, negativeMax = 0;
    std::vector<int> starPity, insure, poolPhase;
};

class CardCollectionManager : public OrderCardPacks,
                              public WaitingCardPacks,
                              public Singleton<CardCollectionManager> {
public:
    // ---- The season
    enum class Entrance { None = -1, LevelPreview = 1, SeasonPreview = 2, Open = 3 };
    // Popups that come once a season; the values are bits of the saved flags.
    enum class Once { Preview = 0, Open = 1, AboutToEnd48 = 2, AboutToEnd24 = 3, Tutorial = 5 };

    // Takes up the season of the save, or starts the one that is due.
    void PrepareRecentActivityInfo();
    const CardCollectionScheduleData* GetRecentScheduleInfo() const { return season; }
    bool RecentScheduleInfoNullOrLevelNotUnlock() const { return !IsAvailable(); }
    bool IsAvailable() const;
    Entrance ShowEntrance();
    bool CheckActivityEnd();
    // Also opens packs that name their cards, pays sets whose reward was not shown yet, and leaves it
    // to the caller to present that.
    void EndActivity();
    void OnNewDay() { SetTodayEverPopLevelPreview(false); }
    void ClearCache();

    bool EverPop(Once popup) const;
    void SetEverPop(Once popup);
    bool GetTodayEverPopLevelPreview() const { return Album().todayPopLevelPreview; }
    void SetTodayEverPopLevelPreview(bool on);
    bool HasFinishedEnoughSchedule() const;

    std::string GetSuffix() const { return season ? season->prefabSuffix : ""; }
    bool CheckHaveAsset() const;
    static std::string ResolveStarShopAssetName(const std::string& name) { return name + "V2"; }
    // The page with the season's odds; only an https address counts.
    bool HasDisclosurePage() const { return season && season->webPage.starts_with("https://"); }
    void OnDisclosureBtnClicked() const;

    // The address of a card's face, or of a placeholder while its pictures are downloaded.
    std::string GetCardName(const std::string& cardImage);
    void AddDownloadListener();
    void CheckCardFaceAssetAndDownload();
    int Debug_GetDownloadingNum() const { return downloadingNum; }

    // ---- Cards
    const CardPools& GetPools() const { return pools; }
    const CardCollectionGroupData* GetGroupData(int groupID) const;
    int GetCardNum(int cardID) const;
    bool GetCardIsNew(int cardID) const;
    void SetCardIsNew(int cardID, bool isNew);
    void SetTargetGroupCardsNotNew(int groupID);
    bool AnyCardIsNew() const;

    CardProgress GetGroupProgress(int groupID) const;
    CardProgress GetCardGroupCompleteNumOfTargetCardID(const CardInfoData& card) const {
        return GetGroupProgress(card.cardGroup);
    }
    CardProgress GetTotalCardCollectProgress() const;
    CardProgress GetTotalCardSetProgress() const;  // sets that were paid
    bool IsAllCardsCollected() const;

    // Draws a pack's cards, and credits none of them.
    CardList OpenPack(int packID);
    static int GetPromisedStar(int packID);  // of the new card that ends the pack; 0 for none
    const CardInfoData* GetCurStarAndLower(int star) const;  // a card that the player lacks
    void AddCardToCollection(int cardID);
    // Credits them in order; each entry counts its set just before and after its own card.
    ReceivedCards AddCardsToCollection(const CardList& cards);
    // Spends a joker for any card on this one. False without a joker.
    bool UseJokerCard(int cardID);

    // ---- Spare copies: each one beyond a card's first is worth its stars
    int GetTotalDuplicateCardStarNum() const;
    // One entry a copy; it may be worth more than the cost. None when the copies do not reach it.
    std::optional<CardList> GetCardListForExchange(int starCost) const;
    static std::optional<CardList> FindSubsetSum(CardList copies, int target);
    // All of them, or none and false when one is no longer spare.
    bool RemoveCardList(const CardList& copies);

    // ---- The packs of orders
    int OnGetTask(int orderID);  // deals and records its pack's stars, 0 to 5
    void OnGetTasks(const std::vector<int>& orderIDs) override;
    // The orders with the highest scores get the best packs.
    void ReasignTaskStarAmongCurrentTasks();
    // A round of the guild is over; the orders that go on keep their packs.
    void RemoveAllMergeMastersTaskStarNum(const std::vector<int>& ordersThatGoOn);
    int GetTaskStarNum(int orderID) const override;
    bool IsDoubled() const override;
    bool IsDoublingShown() const override;

    // ---- Packs that wait. The one that the opening screen shows is "in hand": still in the queue,
    // but no longer counted.

    // False once the season's last moment has passed: the cards would go into an album that closes.
    // And in a version that lacks the album's cards. Until there is an album to fill, waiting packs
    // count as none and stay in the queue.
    bool CanOpenPacks() const;
    void AddWaitingPack(int packID, const std::string& source);
    int GetFirstWaitingPackID() const override;  // -1 for none
    int GetWaitingPackCount() const override;
    int GetVisualWaitingPackCount() const override;
    void SetPackIDWaitingToOpen(int packID) override { packInHand = packID; }
    std::map<int, int> GetWaitingPackCountByPackID(bool includeInHand = false) const;
    int RemoveOpenedWaitingPack(int packID);  // the removed one's id, or -1
    // Takes it out of the queue, draws and credits, all in one call. Entries count their set before
    // and after the whole pack. Empty when no such pack waits.
    ReceivedCards OpenWaitingPack(int packID);
    // The oldest first, until none is left or the album is full.
    CardBatchOpenResultData BatchOpenWaitingPacks();

    // ---- Rewards for sets and for the album
    // Pays and shows all that is due, one panel after another. Nothing during a tutorial step.
    void CheckFinishRewards();
    // Each is true when it has begun to show a reward.
    bool CheckGroupFinishReward();
    bool CheckAllFinishReward();
    void CheckGroupFinishRewardOnJokerCardUsed(Action<> completed);
    int GetFirstFinishedNotClaimedGroup() const;  // -1 for none
    bool GetGroupRewardIsClaimed(int groupID) const;
    bool GetFinalRewardIsClaimed() const { return Album().finalRewardIsClaimed; }
    int GetPendingFinishGroupID() const { return pendingFinishGroupID; }  // the set paid last

    // A full album can be begun anew for better rewards, once or twice.
    int AlbumUpgradeLevel() const;
    bool AlbumUpgraded() const { return Album().albumUpgraded; }
    bool SupportAlbumUpgrade() const;
    bool SupportThirdAlbumLayer() const;
    bool IsAlbumThirdLayer() const { return SupportThirdAlbumLayer() && AlbumUpgradeLevel() > 1; }
    bool HasNextAlbumUpgrade() const;
    bool AlbumUpgrade();

    // Jokers of star 3 and 4 are paid as packs with a new card of that star.
    static MergeItemData RemapStar34JokerToGuaranteePack(const MergeItemData& item);
    static void RemapStar34JokerToGuaranteePackInPlace(std::vector<MergeItemData>& items);
    static int ResolveJokerCardStar(int star);

    // ---- The pack that is offered when a set lacks one or two cards
    bool GuaranteeCardPackTriggerConditionMet() const;
    // The end of the offer's window, in Unix seconds. Asking opens a window that is due. None while
    // no card is missing.
    std::optional<std::int64_t> GuaranteeCardPackScheduleInfo();
    bool IsGuaranteeCardPackOnOffer();  // a window is open, and its pack was not taken
    // The two cards that it promises; -1 where there is none.
    std::pair<int, int> GetGuaranteeCardPackPreviewFirstAndSecondCard() const;
    CardList OpenGuaranteeCardPack() const;  // those two and four more; credits none
    // Opens a pack that was bought, also after the season's last moment: it names cards that this
    // album lacks. The token is only spent when cards came. Entries count their set just before their
    // own card, and after the whole pack.
    ReceivedCards SpendGuaranteeCardPackToken();

    // ---- For the console
    void DEBUG_AddAllCard();
    void DEBUG_CLEAR_ALL_PROGRESS();
    void DEBUG_OPEN_ALL_PACK();
    GuaranteedPityDebugSnapshot GetGuaranteedPityDebugSnapshot() const;

    static int TierID();  // for analytics

private:
    static CardCollectionModelData& Album() { return CardCollectionModel::Instance().Data; }
    static void Save() { CardCollectionModel::Instance().SaveToLocal(); }

    void UpdateCardCollectSkin() const;
    void PrepareCardCache(int infoID);
    void SyncGuaranteedCountersFromDictionary();
    void AddCopy(const CardInfoData& card);
    // Gives all received cards of a set the same final count: the one after the whole pack.
    void CountSetsAfterPack(ReceivedCards& received) const;
    // Of three analytics events, the one for the album's level.
    const char* ForLevel(const char* first, const char* second, const char* third) const;

    bool PayFinishedSet();
    bool PayAlbum();
    void PayWhatIsDue();
    void AfterRewardPause(Action<> action);

    std::vector<int> GetTriggerGroupIDs() const;
    int GetGuaranteeFirstCardByMissingPriority() const;
    int GetNeediestCard(std::initializer_list<int> stars, int leftOutID) const;

    const CardCollectionScheduleData* season = nullptr;
    bool isStarted = false;  // the model holds `season`
    CardPools pools;
    int packInHand = -1;
    int pendingFinishGroupID = 0;
    int downloadingNum = 0;
    MaskToken rewardPause;
};
