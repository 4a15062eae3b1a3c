// Draws, the exchange, and packs that are opened while the game is killed.
#include <gmock/gmock.h>

#include "cards/CardCollectionManager.h"
#include "cards/CardCollectionModel.h"
#include "cards/rules/CardPools.h"
#include "cards/tables/DTCardConfig.h"
#include "engine/base/DateTime.h"
#include "tables/DataTableComponent.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/Visitor.h"
#include "tests/merge/PlayTest.h"
#include "ui/GameUIComponent.h"

namespace {
CardCollectionManager& Manager() {
    return CardCollectionManager::Instance();
}

CardCollectionModelData& Saved() {
    return CardCollectionModel::Instance().Data;
}

int CountCopies() {
    int copies = 0;
    for (const auto& card : Saved().cardIDToInfoDictionary) copies += card.second.x;
    return copies;
}

struct Collector : PlayTest {
    static GameRun::Settings InSeason() {
        GameRun::Settings settings = OnTheMap();
        settings.start = DateTime::Of(2026, 5, 4, 12);
        return settings;
    }
    Collector() : PlayTest(InSeason()) {
        visitor.BecomePlayer(7, 3);
        game.WakeAtNextStart({.names = {"Cards"}});
        game.Restart();
        visitor.Settle();
    }

    template <class Test>
    static void GiveAll(Test fits) {
        for (const CardInfoData* card : Manager().GetPools().GetCards())
            if (fits(*card) && Manager().GetCardNum(card->ID) == 0)
                Manager().AddCardToCollection(card->ID);
    }
    static int Draw(int star) { return Manager().GetPools().DrawPack({star}, Saved()).front()->ID; }

    Visitor visitor{game};
};
}  // namespace

TEST_F(Collector, TheSharesOfStarsInTenThousandPacksMatchTheTable) {
    constexpr int Packs = 10'000, DrawnCards = 5;
    std::map<int, int> counts;
    for (int i = 0; i < Packs; ++i) {
        const CardList cards = Manager().OpenPack(5);
        ASSERT_EQ(cards.size(), 1u + DrawnCards);
        ASSERT_EQ(cards.front()->cardType, 5);
        for (std::size_t j = 1; j < cards.size(); ++j) ++counts[cards[j]->cardType];
    }
    for (const auto& [star, percent] :
         std::map<int, int>{{1, 30}, {2, 30}, {3, 25}, {4, 10}, {5, 5}})
        EXPECT_NEAR(100.0 * counts[star] / (Packs * DrawnCards), percent, 0.7) << star;
}

TEST_F(Collector, TheSecondPoolOpensWhenTheFirstIsOwned) {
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

TEST_F(Collector, PityBringsANewCardInTime) {
    for (int star = 1; star <= CardPools::Stars; ++star) {
        int lacking = 0;
        GiveAll([&](const CardInfoData& card) {
            if (card.cardType == star && card.cardPoolID == 1 && lacking == 0) lacking = card.ID;
            return card.cardType == star && card.ID != lacking;
        });
        for (int round = 0; round < 20; ++round) {
            int duplicates = 0;
            while (Draw(star) != lacking)
                ASSERT_LE(++duplicates, Manager().GetPools().GetInsure(star));
            EXPECT_EQ(Saved().starPityProgress[star - 1], 0);
        }
    }
}

TEST_F(Collector, TheCapHoldsBackNewCardsButPityGoesFirst) {
    GiveAll([](const CardInfoData& card) { return card.cardType == 1 && card.cardGroup == 1; });
    const int cap = Manager().GetPools().GetNewCardMax(Saved().totalCardNums);
    const int insure = Manager().GetPools().GetInsure(1);
    const struct {
        int unique, pity, leastNew, mostNew;
    } cases[] = {{cap - 1, 0, 50, 99}, {cap, 0, 0, 0}, {cap, insure, 100, 100}};
    for (const auto& each : cases) {
        int newCards = 0;
        for (int i = 0; i < 100; ++i) {
            Saved().uniqueCardNums = each.unique;
            Saved().starPityProgress[0] = each.pity;
            newCards += Manager().GetCardNum(Draw(1)) == 0;
        }
        EXPECT_GE(newCards, each.leastNew) << each.unique << " " << each.pity;
        EXPECT_LE(newCards, each.mostNew) << each.unique << " " << each.pity;
    }
}

TEST_F(Collector, APromisingPackEndsWithANewCardOfItsStarOrALowerOne) {
    GiveAll([](const CardInfoData& card) { return card.cardType == 4; });
    for (const auto& [packID, star] : std::map<int, int>{{12, 3}, {13, 3}, {14, 5}}) {
        const CardInfoData* last = Manager().OpenPack(packID).back();
        EXPECT_EQ(last->cardType, star);
        EXPECT_EQ(Manager().GetCardNum(last->ID), 0);
    }
}

TEST_F(Collector, TheOfferedPackHasItsPromisedCardsAlsoAfterItsWindow) {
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

TEST_F(Collector, CopiesAreOnlySpentWhileAllOfThemAreSpare) {
    for (int i = 0; i < 3; ++i) Manager().AddCardToCollection(1109);
    const CardList copies = *Manager().GetCardListForExchange(4);
    EXPECT_TRUE(Manager().RemoveCardList(copies));
    ExpectError("not enough");
    EXPECT_FALSE(Manager().RemoveCardList(copies));
    EXPECT_EQ(Manager().GetCardNum(1109), 1);
}

TEST_F(Collector, WithoutAJokerNoCardIsGiven) {
    visitor.Credit({MergeItemDataType::JokerCard, 5, 1});
    EXPECT_TRUE(Manager().UseJokerCard(1101));
    EXPECT_FALSE(Manager().UseJokerCard(1102));
    EXPECT_EQ(CountCopies(), 1);
}

TEST_F(Collector, AKillDuringAnOpeningLosesNoCardAndGivesNoneTwice) {
    constexpr int CardsInPack = 2;
    int packs = 0;
    for (const double seconds : {0.1, 0.9, 1.7, 1.85, 1.95, 2.5, 4.0}) {
        visitor.GoToBoard();
        visitor.Credit(MergeItemData::PackItemData(1));
        ++packs;
        ASSERT_TRUE(visitor.Open("AdditionalPropUnit", "CardRewardMenu"));
        game.Pass(seconds);
        game.KillAndRestart();
        EXPECT_EQ(CountCopies() + CardsInPack * Manager().GetWaitingPackCount(),
                  CardsInPack * packs)
            << seconds;
    }
    EXPECT_GT(CountCopies(), 0);
}

TEST_F(Collector, TapsThatSkipTheShowOpenOnePack) {
    visitor.GoToBoard();
    visitor.Credit({MergeItemDataType::CardPack_20, 1, 2});
    game.Pass(1);
    visitor.Tap("AdditionalPropUnit");
    ASSERT_TRUE(game.Until([] { return Visitor::FindShown("CardRewardMenu"); }));
    for (int i = 0; i < 3; ++i) {
        game.Pass(0.15);
        game.TapOn("tapToClaimButton");
    }
    game.Pass(3);
    EXPECT_EQ(CountCopies(), 2);
    EXPECT_EQ(Manager().GetWaitingPackCount(), 1);
}

TEST_F(Collector, CancellingToOpenAllStillPaysAFullSet) {
    GiveAll([](const CardInfoData& card) { return card.cardGroup == 1; });
    GameManager::UI->ShowUIFormWithGlobalMask("CardBatchOpenPackMenu");
    ASSERT_TRUE(visitor.Tap("cancelButton"));
    visitor.Settle();
    EXPECT_TRUE(Manager().GetGroupRewardIsClaimed(1));
}

TEST_F(Collector, ASeasonOfDailyPlayFillsTheAlbum) {
    int days = 0;
    for (; !Manager().IsAllCardsCollected() && days < 56; ++days)
        for (const int packID : {1, 1, 1, 1, 2, 2, 3, 3, days % 4 == 0 ? 5 : 4})
            Manager().AddCardsToCollection(Manager().OpenPack(packID));
    EXPECT_THAT(days, testing::AllOf(testing::Gt(10), testing::Lt(50)));
}
