// Draws, the exchange, and packs that are opened while the game is killed.
#include <gmock/gmock.h>

#include "cards/CardCollectionManager.h"
#include "cards/CardCollectionModel.h"
#include "cards/opening/BatchOpeningScreens.h"
#include "cards/opening/CardRewardMenu.h"
#include "cards/rules/CardPools.h"
#include "cards/tables/CardTables.h"
#include "cards/tables/DTCardCollectionSchedule.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ScrollView.h"
#include "offers/packs/guarantee/GuaranteeCardPackScreens.h"
#include "tables/DataTableComponent.h"
#include "tests/cards/Collector.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/Screens.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

namespace {
struct AlbumRules : Collector {
    // Draws one card of this star straight from the pools. The draw moves the saved pity count but
    // puts nothing into the album, so a test can repeat it against the same collection.
    static int Draw(int star) { return Manager().GetPools().DrawPack({star}, Saved()).front()->ID; }
    // The season of this player's album; changes last until the test ends.
    static CardCollectionScheduleData& SeasonRow() {
        for (auto& row : TableOf<DTCardCollectionSchedule>()->cardCollectionScheduleData)
            if (row.scheduleID == Saved().scheduleID) return row;
        throw std::logic_error("no season runs");
    }
};
}  // namespace

// Pack 5 is one sure five-star card and five drawn ones, so 10,000 packs give 50,000 draws. For a
// share of 30 percent the standard deviation is about 0.2 points, so the margin of 0.7 is more
// than three deviations wide; with far fewer packs chance alone could fail the test.
TEST_F(AlbumRules, TheSharesOfStarsInTenThousandPacksMatchTheTable) {
    constexpr int Packs = 10'000, DrawnCards = 5;
    std::map<int, int> counts;
    for (int i = 0; i < Packs; ++i) {
        const CardList cards = Manager().OpenPack(5);
        ASSERT_EQ(cards.size(), 1u + DrawnCards);
        ASSERT_EQ(cards.front()->cardType, 5);
        // Starts at 1 to leave out the sure card: with it, five stars would count about 12,500 in
        // 50,000, which is 25 percent and not 5.
        for (std::size_t j = 1; j < cards.size(); ++j) ++counts[cards[j]->cardType];
    }
    for (const auto& [star, percent] :
         std::map<int, int>{{1, 30}, {2, 30}, {3, 25}, {4, 10}, {5, 5}})
        EXPECT_NEAR(100.0 * counts[star] / (Packs * DrawnCards), percent, 0.7) << star;
}

TEST_F(AlbumRules, ASeasonWithoutItsSkinWaitsForItAndGivesNoEmptyPacks) {
    // Kept as a reference because the record is emptied below, and SeasonRow finds its row by the
    // saved scheduleID.
    CardCollectionScheduleData& row = SeasonRow();
    row.prefabSuffix = "Unloaded";  // no skin of this name is here
    CardCollectionModel::Instance().Data = {};
    Manager().ClearCache();
    EXPECT_EQ(Manager().ShowEntrance(), CardCollectionManager::Entrance::Open);
    EXPECT_FALSE(Manager().IsAvailable());
    // The pack goes into the list directly. While the skin is missing, opening it yields no cards
    // and must leave it there, or the player would lose it; later the same pack gives its two
    // cards.
    Saved().waitingCardPackIDList = {1};
    EXPECT_TRUE(Manager().OpenWaitingPack(1).empty());
    EXPECT_EQ(Saved().waitingCardPackIDList.size(), 1u);

    row.prefabSuffix = "";
    Manager().ShowEntrance();
    EXPECT_TRUE(Manager().IsAvailable());
    EXPECT_EQ(Manager().OpenWaitingPack(1).size(), 2u);
}

TEST_F(AlbumRules, OnlyAnHttpsPageTellsTheOdds) {
    for (const auto& [page, isOffered] : std::map<std::string, bool>{{"https://odds.example", true},
                                                                     {"http://odds.example", false},
                                                                     {"file:///etc/passwd", false},
                                                                     {"javascript:1", false},
                                                                     {"", false}}) {
        SeasonRow().webPage = page;
        EXPECT_EQ(Manager().HasDisclosurePage(), isOffered) << page;
    }
}

TEST_F(AlbumRules, TheSecondPoolOpensWhenTheFirstIsOwned) {
    const auto isLate = [](int cardID) {
        return TableOf<DTCardConfig>()->GetCardInfoData(cardID)->cardPoolID == 2;
    };
    const auto countLate = [&] {
        int late = 0;
        for (int i = 0; i < 300; ++i) late += isLate(Draw(5));
        return late;
    };
    EXPECT_EQ(countLate(), 0);
    GiveAll([](const CardInfoData& card) { return card.cardType == 5 && card.cardPoolID == 1; });
    EXPECT_GT(countLate(), 0);
}

TEST_F(AlbumRules, PityBringsANewCardInTime) {
    for (int star = 1; star <= CardPools::Stars; ++star) {
        int lacking = 0;
        // The lambda picks the gap itself: the first card of this star in pool 1 becomes lacking
        // before the return is evaluated, so that same call refuses it. The other cards of the
        // star are given, and a draw is then either the lacking card or a duplicate.
        GiveAll([&](const CardInfoData& card) {
            if (card.cardType == star && card.cardPoolID == 1 && lacking == 0) lacking = card.ID;
            return card.cardType == star && card.ID != lacking;
        });
        for (int round = 0; round < 20; ++round) {
            int duplicates = 0;
            // With an insure of 3, the duplicates 1, 2 and 3 would pass and a fourth would fail.
            // The draws add no card, so the lacking one is still missing in the next round.
            while (Draw(star) != lacking)
                ASSERT_LE(++duplicates, Manager().GetPools().GetInsure(star));
            EXPECT_EQ(Saved().starPityProgress[star - 1], 0);
        }
    }
}

TEST_F(AlbumRules, TheCapHoldsBackNewCardsButPityGoesFirst) {
    GiveAll([](const CardInfoData& card) { return card.cardType == 1 && card.cardGroup == 1; });
    const int cap = Manager().GetPools().GetNewCardMax(Saved().totalCardNums);
    const int insure = Manager().GetPools().GetInsure(1);
    // One below the cap and without pity, 100 draws must hold both new cards and duplicates. At
    // the cap no new card may come. At the cap with the pity count at its limit, the 100 draws
    // must give 100 new cards, so pity is asked before the cap.
    const struct {
        int unique, pity, leastNew, mostNew;
    } cases[] = {{cap - 1, 0, 50, 99}, {cap, 0, 0, 0}, {cap, insure, 100, 100}};
    for (const auto& each : cases) {
        int newCards = 0;
        for (int i = 0; i < 100; ++i) {
            // A draw moves the pity count, so both numbers are written again to give the 100 draws
            // the same start.
            Saved().uniqueCardNums = each.unique;
            Saved().starPityProgress[0] = each.pity;
            newCards += Manager().GetCardNum(Draw(1)) == 0;
        }
        EXPECT_GE(newCards, each.leastNew) << each.unique << " " << each.pity;
        EXPECT_LE(newCards, each.mostNew) << each.unique << " " << each.pity;
    }
}

TEST_F(AlbumRules, APromisingPackEndsWithANewCardOfItsStarOrALowerOne) {
    // With the four-star cards owned, none of that star can be new. Packs 12 and 13 then have to
    // end on a new three-star card and pack 14 on a five-star one.
    GiveAll([](const CardInfoData& card) { return card.cardType == 4; });
    for (const auto& [packID, star] : std::map<int, int>{{12, 3}, {13, 3}, {14, 5}}) {
        const CardInfoData* last = Manager().OpenPack(packID).back();
        EXPECT_EQ(last->cardType, star);
        EXPECT_EQ(Manager().GetCardNum(last->ID), 0);
    }
}

TEST_F(AlbumRules, TheOfferedPackHasItsPromisedCardsAlsoAfterItsWindow) {
    EXPECT_FALSE(Manager().IsGuaranteeCardPackOnOffer());
    GiveAll([](const CardInfoData& card) { return card.cardGroup == 6 && card.ID != 1602; });
    ASSERT_TRUE(Manager().IsGuaranteeCardPackOnOffer());
    CardCollectionModel::Instance().AddGuaranteeCardPackToken();
    game.Sleep(13 * 3600);
    EXPECT_FALSE(Manager().IsGuaranteeCardPackOnOffer());

    const ReceivedCards cards = Manager().SpendGuaranteeCardPackToken();
    ASSERT_EQ(cards.size(), 6u);
    EXPECT_EQ(cards[0].cardInfo->ID, 1602);
    EXPECT_TRUE(cards[1].isNew);
    EXPECT_TRUE(Manager().SpendGuaranteeCardPackToken().empty());
}

TEST_F(AlbumRules, APackThatNamesItsCardsIsOpenedBeforeTheAlbumEnds) {
    // Set 1 lacks one card and a token waits. EndActivity has to spend the token while the album
    // is still there: its card completes the set, and the set pays 25 energy. In the other order
    // the promised card and the reward would be lost.
    GiveAll([](const CardInfoData& card) { return card.cardGroup == 1 && card.ID != 1109; });
    CardCollectionModel::Instance().AddGuaranteeCardPackToken();
    const int energy = Player().GetEnergy();
    Manager().EndActivity();
    EXPECT_EQ(Saved().pendingGuaranteeCardPackToken, 0);
    EXPECT_EQ(Player().GetEnergy(), energy + 25) << "the reward of the set";
}

TEST_F(AlbumRules, PacksStayClosedInAVersionThatLacksTheAlbumsCards) {
    Manager().AddWaitingPack(3, "Test");
    CardCollectionModel::Instance().AddGuaranteeCardPackToken();
    const int album = std::exchange(Saved().infoID, 999);
    Manager().ClearCache();
    Manager().PrepareRecentActivityInfo();
    // The packs are hidden but not thrown away: once the number is back, the same pack gives 4
    // cards and the same token 6.
    EXPECT_EQ(Manager().GetWaitingPackCount(), 0);
    EXPECT_TRUE(Manager().OpenWaitingPack(3).empty());
    EXPECT_FALSE(GuaranteeCardPackRewardMenu::HasPackToOpen());
    EXPECT_TRUE(Manager().SpendGuaranteeCardPackToken().empty());

    Saved().infoID = album;
    Manager().ClearCache();
    Manager().PrepareRecentActivityInfo();
    EXPECT_EQ(Manager().OpenWaitingPack(3).size(), 4u);
    EXPECT_EQ(Manager().SpendGuaranteeCardPackToken().size(), 6u);
}

// A phone that slept on the map wakes up after the end, and the map has not closed the album yet.
TEST_F(AlbumRules, PacksThatWaitAtTheSeasonsEndOpenIntoTheNextAlbum) {
    for (int i = 0; i < 3; ++i) Manager().AddWaitingPack(3, "Test");
    const DateTime afterTheEnd = DateTime::Of(2026, 6, 21, 17);
    // Sleep takes seconds, so the moment becomes a distance from the visitor's clock. No visit
    // follows, so the old season is over, the next has not begun, and the packs must neither count
    // nor open.
    game.Sleep(static_cast<double>(afterTheEnd.UnixSeconds() - visitor.Now().UnixSeconds()));
    EXPECT_EQ(Manager().GetWaitingPackCount(), 0);
    EXPECT_TRUE(Manager().OpenWaitingPack(3).empty());
    EXPECT_EQ(Manager().BatchOpenWaitingPacks().openedPackCount, 0);

    visitor.ComeBackAt(DateTime::Of(2026, 6, 22, 12));
    visitor.Settle();
    EXPECT_EQ(Manager().GetWaitingPackCount(), 3);
    const int before = CountCopies();
    EXPECT_EQ(Manager().BatchOpenWaitingPacks().openedPackCount, 3);
    EXPECT_EQ(CountCopies(), before + 3 * 4);
}

TEST_F(AlbumRules, AnAlbumThatAClockWeeksAheadHasEndedComesBack) {
    GiveAll([](const CardInfoData& card) { return card.cardGroup <= 2; });
    const int season = Saved().scheduleID, copies = CountCopies();
    constexpr int TenWeeks = 70;
    visitor.ComeBackAt(visitor.Now().AddDays(TenWeeks));
    visitor.Settle();
    EXPECT_EQ(CountCopies(), 0);
    game.Sleep(-TenWeeks * 86'400.0);
    for (int day = 0; day < 4; ++day) {  // until the date is trusted
        visitor.ComeBackAt(visitor.Now().AddDays(1));
        visitor.Settle();
    }
    EXPECT_EQ(Saved().scheduleID, season);
    EXPECT_EQ(CountCopies(), copies);
    // Sets 1 and 2 are full again. Their payment has to be remembered from the first ending, or
    // CheckFinishRewards would pay them twice.
    const int energy = Player().GetEnergy();
    Manager().CheckFinishRewards();
    EXPECT_EQ(Player().GetEnergy(), energy) << "the sets were paid when it ended";
}

TEST_F(AlbumRules, TheLuckyPackIsNotOfferedWhenNoCardIsMissing) {
    GiveAll([](const CardInfoData& card) { return card.ID != 1602; });
    EXPECT_TRUE(Manager().IsGuaranteeCardPackOnOffer());
    Manager().AddCardToCollection(1602);
    EXPECT_FALSE(Manager().IsGuaranteeCardPackOnOffer());
}

TEST_F(AlbumRules, CardsOfOneSetEndAtTheSameCount) {
    // Set 6 has nine cards and lacks two of them, so it stands at 7. The promised cards start from
    // 7 and 8, but both end at 9, the count after the whole pack.
    GiveAll([](const CardInfoData& card) { return card.ID != 1602 && card.ID != 1606; });
    CardCollectionModel::Instance().AddGuaranteeCardPackToken();
    const ReceivedCards promised = Manager().SpendGuaranteeCardPackToken();
    ASSERT_GE(promised.size(), 2u);
    EXPECT_EQ(promised[0].before, 7);
    EXPECT_EQ(promised[0].after, 9);
    EXPECT_EQ(promised[1].before, 8);
    EXPECT_EQ(promised[1].after, 9);
}

TEST_F(AlbumRules, AnOfferFromAFutureClockEndsWithinItsTwelveHours) {
    GiveAll([](const CardInfoData& card) { return card.cardGroup == 6; });
    // Twelve hours added to the largest number would overflow. The offer must show all the same,
    // and its twelve hours have to run from now, so that it is over one second after them.
    Saved().lastGuaranteeCardPackWindowStartTime = std::numeric_limits<std::int64_t>::max();
    EXPECT_TRUE(Manager().GuaranteeCardPackScheduleInfo());
    game.Sleep(12 * 3600 + 1);
    EXPECT_FALSE(Manager().GuaranteeCardPackScheduleInfo());
}

TEST_F(AlbumRules, AnOfferTakenUnderAFutureClockComesAgain) {
    GiveAll([](const CardInfoData& card) { return card.cardGroup == 6; });
    Saved().lastBuyGuaranteeCardPack = std::numeric_limits<std::int64_t>::max();
    EXPECT_TRUE(Manager().IsGuaranteeCardPackOnOffer());
}

// The best copy comes before the smallest waste: 5, 4, 4 for a cost of 7 gives 5 + 4 = 9, although
// 4 + 4 = 8 would leave less over. With the best copy taken, the rest is chosen to fit: 5, 5, 2, 1
// for 7 gives 5 + 2 and not 5 + 5. Copies that cannot reach the cost give no answer, as 1 + 1 + 1
// for 4.
TEST(SpareCopies, TheBestAreSpentFirstWithTheLeastLeftOver) {
    const struct {
        std::vector<int> stars;
        int cost;
        std::optional<std::vector<int>> spent;
    } cases[] = {{{1, 2, 5, 3}, 8, {{5, 3}}},  {{5, 5, 2, 1}, 7, {{5, 2}}},
                 {{5, 4, 4}, 7, {{5, 4}}},     {{1, 1, 1}, 3, {{1, 1, 1}}},
                 {{1, 1, 1}, 4, std::nullopt}, {{}, 1, std::nullopt}};
    for (const auto& each : cases) {
        std::vector<CardInfoData> cards;
        for (const int star : each.stars) cards.push_back({.ID = star, .cardType = star});
        // The list holds pointers into cards, so cards has to be complete first; a later push_back
        // could move its elements and leave the pointers dangling.
        CardList copies;
        for (const CardInfoData& card : cards) copies.push_back(&card);
        std::optional<std::vector<int>> spent;
        if (const auto chosen = CardCollectionManager::FindSubsetSum(copies, each.cost)) {
            spent.emplace();
            for (const CardInfoData* card : *chosen) spent->push_back(card->cardType);
        }
        EXPECT_EQ(spent, each.spent) << each.cost;
    }
}

TEST_F(AlbumRules, CopiesAreOnlySpentWhileAllOfThemAreSpare) {
    for (int i = 0; i < 3; ++i) Manager().AddCardToCollection(1109);
    // Of three copies two are spare, and both are chosen here. The second removal of the same list
    // meets a single copy and must be refused as a whole, so that the album keeps its last one.
    const CardList copies = *Manager().GetCardListForExchange(4);
    EXPECT_TRUE(Manager().RemoveCardList(copies));
    ExpectError("not enough");
    EXPECT_FALSE(Manager().RemoveCardList(copies));
    EXPECT_EQ(Manager().GetCardNum(1109), 1);
}

// An update may give the season another album.
TEST_F(AlbumRules, AnAlbumThatHasBeenBegunKeepsItsSets) {
    constexpr int FirstSet = 1;
    GiveAll([](const CardInfoData& card) { return card.cardGroup == FirstSet; });
    auto& seasons = TableOf<DTCardCollectionSchedule>()->cardCollectionScheduleData;
    // Swaps albums 1 and 2, as 3 - 1 = 2 and 3 - 2 = 1. The album in the record must win over the
    // season's row, so set 1 stays complete and keeps its name.
    for (CardCollectionScheduleData& season : seasons) season.infoID = 3 - season.infoID;
    Manager().ClearCache();
    Manager().PrepareRecentActivityInfo();
    EXPECT_EQ(Manager().GetGroupProgress(FirstSet).Missing(), 0);
    EXPECT_EQ(Manager().GetGroupData(FirstSet)->groupNameTerm, "Card.Set.1");
}

TEST_F(AlbumRules, WithoutAJokerNoCardIsGiven) {
    visitor.Credit({MergeItemDataType::JokerCard, 5, 1});
    EXPECT_TRUE(Manager().UseJokerCard(1101));
    EXPECT_FALSE(Manager().UseJokerCard(1102));
    EXPECT_EQ(CountCopies(), 1);
}

TEST_F(AlbumRules, AKillDuringAnOpeningLosesNoCardAndGivesNoneTwice) {
    constexpr int CardsInPack = 2;
    int packs = 0;
    for (const double seconds : {0.1, 0.9, 1.7, 1.85, 1.95, 2.5, 4.0}) {
        visitor.GoToBoard();
        visitor.Credit(MergeItemData::PackItemData(1));
        ++packs;
        ASSERT_TRUE(visitor.Open("AdditionalPropUnit", "CardRewardMenu"));
        game.Pass(seconds);
        game.KillAndRestart();
        // A pack either waits or has become its two cards. After three rounds the sum must be 6,
        // for instance 4 copies and 1 waiting pack; less means a lost card, more means one given
        // twice.
        EXPECT_EQ(CountCopies() + CardsInPack * Manager().GetWaitingPackCount(),
                  CardsInPack * packs)
            << seconds;
    }
    // The sum would also hold if no pack had been opened at all, so this asks for at least one
    // opening that went through.
    EXPECT_GT(CountCopies(), 0);
}

TEST_F(AlbumRules, TapsThatSkipTheShowOpenOnePack) {
    visitor.GoToBoard();
    visitor.Credit({MergeItemDataType::CardPack_20, 1, 2});
    game.Pass(1);
    visitor.Tap("AdditionalPropUnit");
    ASSERT_TRUE(game.Until([] { return Visitor::FindShown("CardRewardMenu"); }));
    for (int i = 0; i < 3; ++i) {
        game.Pass(0.15);
        game.TapOn("tapToClaimButton");
    }
    const auto& collect = Visitor::FindShown<CardRewardMenu>()->collectButton->GetObject();
    ASSERT_TRUE(game.Until([&] { return Visitor::CanBeTouched(collect); }));
    game.TapOn(collect);
    game.Until([&] { return !collect.IsActive(); }, 0.2);
    for (int i = 0; i < 30; ++i) {
        game.Frame();
        EXPECT_FALSE(collect.IsActive()) << "while the cards fly";
    }
    visitor.Settle();
    EXPECT_EQ(CountCopies(), 2);
    EXPECT_EQ(Manager().GetWaitingPackCount(), 1);
}

TEST_F(AlbumRules, CancellingToOpenAllStillPaysAFullSet) {
    GiveAll([](const CardInfoData& card) { return card.cardGroup == 1; });
    GameManager::UI->ShowUIFormWithGlobalMask("CardBatchOpenPackMenu");
    ASSERT_TRUE(visitor.Tap("cancelButton"));
    visitor.Settle();
    EXPECT_TRUE(Manager().GetGroupRewardIsClaimed(1));
}

TEST_F(AlbumRules, NineCardsFromManyPacksAreSeenWholeAndATenthShowsThatThereIsMore) {
    for (const std::size_t count : {10u, 9u}) {
        CardBatchOpenResultData result{2, {}};
        for (const CardInfoData* card : Manager().GetPools().GetCards())
            if (result.entries.size() < count) result.entries.push_back({card, true, 0, 1, 9});
        const auto& menu = Screens::Open<CardBatchOpenResultMenu>(game, result);
        const Transform& list = menu.cardScrollRect->GetTransform();
        const Transform& last =
            menu.gridLayoutGroup->GetObject().GetChild(static_cast<int>(count) - 1).GetTransform();
        // Turns a height on the last card into the list's own space and measures it from the
        // list's lower edge; a value below 0 is out of view.
        const auto aboveTheEnd = [&](float y) {
            return last.ToSpaceOf(list, {0, y}).y - list.GetRect().y;
        };
        // The ninth card may reach less than one unit below the edge, so nine are seen whole. The
        // tenth may be cut off, but more than 80 units of it have to show, as a hint that the list
        // goes on.
        if (count == 9) EXPECT_GT(aboveTheEnd(last.GetRect().y), -1);
        EXPECT_GT(aboveTheEnd(last.GetRect().Top()), 80) << count;
        game.Back();
        game.Pass(1);
    }
}

TEST_F(AlbumRules, ASeasonOfDailyPlayFillsTheAlbum) {
    int days = 0;
    // An album that does not fill stops the loop at 56 days, which then fails the check for 11 to
    // 49.
    for (; !Manager().IsAllCardsCollected() && days < 56; ++days)
        for (const int packID : {1, 1, 1, 1, 2, 2, 3, 3, days % 4 == 0 ? 5 : 4})
            Manager().AddCardsToCollection(Manager().OpenPack(packID));
    EXPECT_THAT(days, testing::AllOf(testing::Gt(10), testing::Lt(50)));
}
