// The card album and its three events.
#include "tests/lives/Life.h"

#include "cards/CardCollectionManager.h"
#include "cards/CardCollectionModel.h"
#include "cards/tables/CardTables.h"
#include "engine/base/DateTime.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/ShopExtraCards.h"
#include "tests/harness/Visitor.h"

namespace {
constexpr int FirstSet = 1, LastCardOfFirstSet = 1109, FiveStarCard = 2207;
constexpr const char* AlbumScreen = "CardCollectionMainMenu";
// The two notices and the swap on the last day count back from the end, so they move with it.
const DateTime InSeason = DateTime::Of(2026, 5, 4, 12), SeasonEnd = DateTime::Of(2026, 6, 21, 16);

CardCollectionManager& Album() {
    return CardCollectionManager::Instance();
}

CardCollectionModel& Model() {
    return CardCollectionModel::Instance();
}

// Only cards that are lacking are added, so a second call changes nothing and makes no duplicates.
// The card to leave out stays away only if the player does not have it already.
void GiveSet(int groupID, int butCardID = 0) {
    for (const CardInfoData* card : Album().GetPools().GetSet(groupID))
        if (card->ID != butCardID && Album().GetCardNum(card->ID) == 0)
            Album().AddCardToCollection(card->ID);
}

// False if there is no album at this time or its screen did not open. Callers that go on inside
// the album must ask for the result.
bool OpenAlbum(Visitor& visitor) {
    visitor.GoToMap();
    return Album().IsAvailable() && visitor.Open("CardCollectionEntrance", AlbumScreen);
}

void Announce(Visitor& visitor) {
    visitor.GoToMap();
}

// The album pays full sets as it is closed.
void LookAtTheAlbum(Visitor& visitor) {
    // The result does not matter here: whatever the map or the album brought up is settled in both
    // cases.
    OpenAlbum(visitor);
    visitor.Settle();
}

// ---- A season

void OpenPacks(Visitor& visitor) {
    visitor.GoToBoard();
    // The packs are given only to an empty album with none waiting, so that the station can be
    // repeated after an interruption without paying twice.
    if (Album().GetTotalCardCollectProgress().owned == 0 && Album().GetWaitingPackCount() == 0)
        for (const int packID : {5, 3, 3, 2}) visitor.Credit(MergeItemData::PackItemData(packID));
    // The first round opens a single pack and later ones use the batch button while more than one
    // is waiting. With the four packs from above, the other three are left for the batch. The
    // limit ends the loop if a pack cannot be opened.
    for (int i = 0; i < 4 && Album().GetWaitingPackCount() > 0; ++i) {
        if (!visitor.Open("AdditionalPropUnit", "CardRewardMenu")) break;
        visitor.game.Pass(4);
        if (i > 0 && Album().GetWaitingPackCount() > 1) visitor.Tap("batchOpenPackButton");
        visitor.Settle();
    }
}

void Browse(Visitor& visitor) {
    if (OpenAlbum(visitor) &&
        visitor.Open("CardCollectionAlbumProp", "CardCollectionAlbumDetailMenu")) {
        visitor.Tap("rightButton");
        visitor.game.Pass(1);
    }
    visitor.Settle();
}

// The button has the same name on all three screens, and each tap leads one screen further until
// the last one confirms. At most two swaps are made, and none below 50 spare stars.
void SwapSpareCards(Visitor& visitor) {
    for (int tries = 0; tries < 2 && Album().GetTotalDuplicateCardStarNum() >= 50; ++tries) {
        if (OpenAlbum(visitor) && visitor.Open("exchangeButton", "CardCollectionExchangeMenuV2") &&
            visitor.Open("exchangeButton", "CardCollectionExchangeConfirmMenuV2"))
            visitor.Tap("exchangeButton");
        visitor.Settle();
    }
}

void Swap(Visitor& visitor) {
    visitor.GoToMap();
    // The mark as new and the copy of card 1101 show that the cards were given before, so a
    // repeated station adds no more of them.
    if (!Album().GetCardIsNew(FiveStarCard) || Album().GetCardNum(1101) < 1) {
        // Eleven copies leave ten to spare, and at five stars each they reach the 50 that
        // SwapSpareCards asks for.
        for (int i = 0; i < 11; ++i) Album().AddCardToCollection(FiveStarCard);
        Album().AddCardToCollection(1101);
        Album().SetCardIsNew(FiveStarCard, true);
    }
    SwapSpareCards(visitor);
}

void CompleteSetWithJoker(Visitor& visitor) {
    visitor.GoToMap();
    GiveSet(FirstSet, LastCardOfFirstSet);
    // Read after the set was given: the last card may have come out of a pack earlier, and then no
    // joker is needed.
    const bool isLacking = Album().GetCardNum(LastCardOfFirstSet) == 0;
    // A joker that is still held from an interrupted try is used before another one is credited.
    if (isLacking && !Model().HaveJokerCardV2())
        visitor.Credit({MergeItemDataType::JokerCard, 5, 1});
    if (OpenAlbum(visitor) && isLacking && visitor.Open("jokerButton", "JokerMenuV2") &&
        visitor.Open("useJokerCardButton", "JokerSelectionMenuV2") && visitor.Tap("selectBox") &&
        visitor.Open("selectButton", "JokerConfirmMenuV2"))
        visitor.Tap("confirmButton");
    visitor.Settle();
}

// The dearest order carries the best pack, as the album deals them.
void ShowAPackOnAnOrder(Visitor& visitor) {
    visitor.GoToMap();
    // Needs at least one open order, as there is no greatest of none.
    const int dearest = std::ranges::max(
        GameManager::MergeTask->GetCurrentMergeTaskIds(), {},
        [](int orderID) { return GameManager::MergeTask->GetRow(orderID)->Score; });
    // The whole table is replaced, so this order is the only one that carries a pack. It is saved
    // at once and must be in place before the board is shown.
    Model().Data.taskID2StarNumDic = {{dearest, 5}};
    Model().SaveToLocal();
    visitor.GoToBoard();
}

// With spare cards for the stall.
void ReadBothNotices(Visitor& visitor) {
    for (int i = 0; i < 11; ++i) Album().AddCardToCollection(FiveStarCard);
    visitor.game.Frame();
    // The player comes back on 19 June and on 20 June, both times at 18:24. That is once with less
    // than two days left and once with less than one.
    for (const double daysLeft : {1.9, 0.9}) {
        visitor.ComeBackAt(SeasonEnd.AddDays(-daysLeft));
        visitor.GoToMap();
    }
}

// Until then the stars may still grow into something better.
void SwapOnTheLastDay(Visitor& visitor) {
    // Does nothing until the last 24 hours, and nothing once the season has ended.
    if (SeasonEnd.AddDays(-1) < visitor.Now() && visitor.Now() < SeasonEnd) SwapSpareCards(visitor);
}

// The stations build on each other: the packs fill the empty album, the swap needs spare cards and
// the joker completes the first set. The sources listed here are also what the season's test looks
// for when it asks whether the album has paid.
const Life::Row season(
    {.feature = "Cards",
     .begin = InSeason,
     .end = SeasonEnd,
     .answers = {{"CardRewardMenu", "collectButton"}, {"CardBatchOpenPackMenu", "confirmButton"}},
     .mustShow = {"CardCollectionOpenEndMenu", AlbumScreen, "CardRewardMenu",
                  "CardBatchOpenResultMenu", "CardCollectionAlbumDetailMenu",
                  "CardCollectionExchangeConfirmMenuV2", "JokerCardConvertRewardPanelV2"},
     .stations = {{"announced", Announce},
                  {"opened", OpenPacks},
                  {"browsed", Browse},
                  {"swapped", Swap},
                  {"completed", CompleteSetWithJoker}},
     .openScreen = [](Visitor& visitor) { OpenAlbum(visitor); },
     .isOver = [] { return Model().Data.scheduleID != 5; },
     .later = {{"pack on an order", ShowAPackOnAnOrder}, {"closing soon", ReadBothNotices}},
     .take = SwapOnTheLastDay,
     .sources = {"CardSetFinish", "CardExchange"},
     .schedule = {"DTCardCollectionSchedule", "cardCollectionScheduleData"}});

// ---- A full album

void FillAlbum(Visitor& visitor) {
    visitor.GoToMap();
    if (Album().AlbumUpgraded() || Album().IsAllCardsCollected()) return;
    for (const auto& set : Album().GetPools().GetSets()) {
        GiveSet(set.first);
        // The other sets are marked as claimed, so that only the first one still pays as a set.
        if (set.first != FirstSet) Model().Data.groupRewardIsClaimedList.push_back(set.first);
    }
    visitor.Settle();
}

void BeginAnew(Visitor& visitor) {
    // The final reward is fetched before the upgrade. Since this also serves as the way to take
    // what is left, each step asks whether it is still to be done.
    if (!Album().GetFinalRewardIsClaimed()) LookAtTheAlbum(visitor);
    if (!Album().AlbumUpgraded() && OpenAlbum(visitor) &&
        visitor.Open("albumUpgradeBtn", "CardAlbumUpgradeMenu"))
        visitor.Tap("confirmButton");
    visitor.Settle();
}

const Life::Row fullAlbum(
    {.feature = "Cards",
     .variant = "Full",
     .begin = InSeason,
     .mustShow = {"CardAlbumUpgradeMenu"},
     .stations = {{"announced", Announce}, {"filled", FillAlbum}, {"upgraded", BeginAnew}},
     .take = BeginAnew,
     .sources = {"CardSetFinish", "CardAllFinish", "AlbumUpgrade"}});

// ---- The events

void LackOneCard(Visitor& visitor) {
    visitor.GoToBoard();
    // One card short of set 5, which is the state in which the pack is to be offered.
    GiveSet(5, 1509);
    visitor.GoToMap();
}

void TakeThePack(Visitor& visitor) {
    visitor.GoToBoard();  // a pack that was bought is opened on the way back
    visitor.GoToMap();
    if (Album().IsGuaranteeCardPackOnOffer() &&
        visitor.Open("GuaranteeCardPackEntrance", "GuaranteeCardPackMenu")) {
        visitor.game.Pass(3);
        visitor.Tap("purchaseButton");
    }
    visitor.Settle();
}

// A pack that is still pending counts as its six cards, so the sum is the same before and after it
// is opened: 40 copies and one pending pack make 46, as do 46 copies and none.
Life::Amounts CountCopies(const Life::Amounts&) {
    int copies = 6 * Model().Data.pendingGuaranteeCardPackToken;
    for (const auto& card : Model().Data.cardIDToInfoDictionary) copies += card.second.x;
    return {{"copies", copies}};
}

const Life::Row promised(
    {.feature = "GuaranteedCards",
     .needs = {"Cards"},
     .begin = InSeason,
     .answers = {{"GuaranteeCardPackRewardMenu", "collectButton"}},
     .mustShow = {"GuaranteeCardPackMenu", "GuaranteeCardPackRewardMenu"},
     .stations = {{"announced", Announce}, {"offered", LackOneCard}, {"taken", TakeThePack}},
     .take = LookAtTheAlbum,
     .measure = CountCopies});

// The next order is given a pack, so that chance has no say.
void ServeOrderWithPack(Visitor& visitor) {
    visitor.GoToBoard();
    // A waiting pack means that the order was served already. Without this, a repeated station
    // would earn a second one.
    if (Album().GetWaitingPackCount() > 0) return;
    const int orderID = GameManager::MergeTask->GetCurrentMergeTaskIds().front();
    // The star is set before the order is served, because serving it is what hands out the pack.
    Model().Data.taskID2StarNumDic[orderID] = 1;
    visitor.ServeOrder(orderID);
    visitor.Settle();
}

const Life::Row doubled({.feature = "DoubleCardPack",
                         .needs = {"Cards"},
                         .begin = DateTime::Of(2026, 5, 13, 4),
                         .mustShow = {"DoubleCardPackActivityOpenPopup"},
                         .stations = {{"announced", [](Visitor& visitor) { visitor.GoToBoard(); }},
                                      {"served", ServeOrderWithPack}},
                         .measure = [](const Life::Amounts&) -> Life::Amounts {
                             return {{"packs", Album().GetWaitingPackCount()}};
                         }});

const Life::Row extra(
    {.feature = "ExtraCardShop",
     .needs = {"Cards"},
     .begin = DateTime::Of(2026, 5, 24, 4),
     .end = DateTime::Of(2026, 5, 24, 16),
     .level = 9,
     .mustShow = {"DiamondExtraCardPackMainMenu"},
     .stations = {{"announced", Announce}},
     .isOver = [] { return !ShopExtraCards::Get().FindRun(); },
     .measure = [](const Life::Amounts&) -> Life::Amounts {
         return {{"level", GameManager::PlayerData->GetAnimLevel()}};  // the shop pays
     },
     .schedule = {"DTDiamondPackSchedule", "diamondPackScheduleData"}});
}  // namespace
