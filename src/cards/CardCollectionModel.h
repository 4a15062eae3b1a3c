// The player's card album: the season, the cards, packs that wait to be opened, jokers, and what
// was claimed. The album's rules and screens read and write the record; what changes several
// members at once is an operation here.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/SlotMap.h"
#include "player/saves/BaseModel.h"

struct CardCollectionModelData : BaseModelData {
    static constexpr std::size_t Stars = 5;

    // The season and its album. 0: there never was one; -1: it is over.
    int scheduleID = 0, infoID = 0;
    // What orders earned toward packs of these stars; a whole one is 1.
    float star1Progress = 0, star2Progress = 0, star4Progress = 0, star5Progress = 0;
    std::vector<int> waitingCardPackIDList;  // the oldest first; stays from season to season
    // Every card of the album: copies held (x), and whether it is still new to the player (y).
    SlotMap<int, Vector2Int> cardIDToInfoDictionary;
    std::vector<int> groupRewardIsClaimedList;
    bool finalRewardIsClaimed = false;
    SlotMap<int, int> taskID2StarNumDic;  // the star of an order's pack; outlives a season
    std::vector<int> everFinishedScheduleIDList;
    // Jokers of these stars, each as the moment at which it expires, the earliest first.
    std::vector<std::int64_t> star3JokerCardList, star4JokerCardList, star5JokerCardList;
    int everPopFlag = 0;  // bits: popups that come once a season
    bool jokerCardEverPoped = false;
    std::vector<std::int64_t> emergentJokerCards;
    bool todayPopLevelPreview = false;
    bool albumUpgraded = false;
    // The pack with promised cards: Unix seconds, and how many were bought and not opened.
    std::int64_t lastBuyGuaranteeCardPack = 0;
    std::int64_t lastPopGuaranteeCardPack = 0;
    int pendingGuaranteeCardPackToken = 0;
    std::int64_t lastGuaranteeCardPackWindowStartTime = 0;
    std::vector<std::int64_t> star5JokerCardListV2;  // jokers for any card
    int totalCardNums = 0;                           // stars of all copies received
    int uniqueCardNums = 0;
    std::vector<int> starPityProgress =
        std::vector<int>(Stars);  // cards in a row that were not new
    bool groupRewardClaimStateRepaired = false;
    int albumUpgradeLevel = 0;  // 0 to 2
    FIELDS(CardCollectionModelData, scheduleID, infoID, star1Progress, star2Progress, star4Progress,
           star5Progress, waitingCardPackIDList, cardIDToInfoDictionary, groupRewardIsClaimedList,
           finalRewardIsClaimed, taskID2StarNumDic, everFinishedScheduleIDList, star3JokerCardList,
           star4JokerCardList, star5JokerCardList, everPopFlag, jokerCardEverPoped,
           emergentJokerCards, todayPopLevelPreview, albumUpgraded, lastBuyGuaranteeCardPack,
           lastPopGuaranteeCardPack, pendingGuaranteeCardPackToken,
           lastGuaranteeCardPackWindowStartTime, star5JokerCardListV2, totalCardNums,
           uniqueCardNums, starPityProgress, groupRewardClaimStateRepaired, albumUpgradeLevel)
};

class CardCollectionModel : public BaseModel<CardCollectionModel, CardCollectionModelData> {
public:
    // ---- Seasons
    void StartActivity(int scheduleID, int infoID);
    void EndActivity();
    void TakeOverEndedSeason();  // from a version that kept it elsewhere
    // Gives the running season's album back if a clock that was ahead has ended it; whether it did.
    bool ResumeSeason();
    bool CheckActivityEnd() const;  // the season's last moment has passed
    bool IsScheduleIDEverFinished(int scheduleID) const;
    bool HasFinishedEnoughSchedule() const { return Data.everFinishedScheduleIDList.size() > 3; }
    std::string GetRecentSuffix() const;  // of the season's screens
    // At each start: gives the album the cards that its table has by now.
    void RepairCurrentActivityCardDictionary();

    // ---- Album
    int GetCardNumInDictionary(int cardID) const;
    int AlbumUpgradeLevel();
    bool AlbumUpgrade();  // begins the album anew, one level higher; false at the highest
    void ResetGuaranteedPityCounters();  // does not save by itself
    bool GetEverPopFlag(int bit) const { return (Data.everPopFlag >> bit & 1) != 0; }
    void SetEverPopFlag(int bit) { Change(Data.everPopFlag, Data.everPopFlag | 1 << bit); }

    // A pack with promised cards was bought.
    void AddGuaranteeCardPackToken() {
        Change(Data.pendingGuaranteeCardPackToken, Data.pendingGuaranteeCardPackToken + 1);
    }

    // ---- Jokers: of star 3, 4 and 5 for a missing card of at most that star, of star 6 for any
    void AddJokerCard(int star);
    void AddJokerCard(int star, std::int64_t now);
    bool UseJokerCard(int star);               // whether there was one
    std::vector<int> GetJokerCardNum() const;  // of star 3, 4 and 5
    int GetJokerCardV2Num() const { return static_cast<int>(Data.star5JokerCardListV2.size()); }
    bool HaveJokerCard() const;
    bool HaveJokerCardV2() const { return !Data.star5JokerCardListV2.empty(); }
    bool CanExchangeNewCard() const;  // a joker fits a missing card
    bool CanExchangeNewCardV2() const;
    bool JokerCardEverPoped() const { return Data.jokerCardEverPoped; }
    void RecordJokerCardEverPoped();

protected:
    void Repair(CardCollectionModelData& data) const override;

private:
    void Reset(int scheduleID, int infoID);
    void ForgetClaims();
    void TryRepairGroupRewardClaimState();
    std::vector<std::int64_t>& JokersOf(int star);
};
