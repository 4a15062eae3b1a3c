/*
 * Checks the saved album without its manager and screens, on small tables that the tests write
 * themselves. The fixture starts a game, gives it cards of two albums and begins season 7 with
 * album 1; the tests then set fields of the record directly and call the model to see what it
 * keeps, clears or repairs. The record belongs to a single shared model, so what one call leaves
 * behind is what the next one meets.
 */
#include <gtest/gtest.h>

#include "cards/CardCollectionModel.h"
#include "cards/tables/CardTables.h"
#include "cards/tables/DTCardCollectionSchedule.h"
#include "rewards/RewardManager.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/GiveTable.h"

namespace {
struct Album : testing::Test {
    GameRun game;
    CardCollectionModel& album = CardCollectionModel::Instance();
    CardCollectionModelData& data = album.Data;

    Album() {
        // Cards 11 and 12 make up set 1 and card 21 set 2 of album 1, with 3, 4 and 5 stars. Card
        // 99 belongs to album 2, so the season begins with three entries and not four.
        GiveCards({{11, 1, 1, 3}, {12, 1, 1, 4}, {21, 1, 2, 5}, {99, 2, 1, 1}});
        DTCardCollectionGroupConfig groups;
        groups.cardCollectionGroupData.resize(2);
        for (int i = 0; i < 2; ++i) {
            groups.cardCollectionGroupData[i].infoID = 1;
            groups.cardCollectionGroupData[i].groupID = i + 1;
        }
        GiveTable(std::move(groups));
        album.StartActivity(7, 1);
    }
    static void GiveCards(std::vector<CardInfoData> cards) {
        DTCardConfig table;
        table.cardInfoData = std::move(cards);
        GiveTable(std::move(table));
    }
    void Hold(std::initializer_list<int> cards) {
        for (const int card : cards) data.cardIDToInfoDictionary[card] = {1, 1};
    }
};

TEST_F(Album, ASeasonTakesAllButPacksWithIt) {
    EXPECT_EQ(data.cardIDToInfoDictionary.size(), 3u);
    Hold({11});
    data.waitingCardPackIDList = {3};
    data.taskID2StarNumDic[10901] = 2;
    data.groupRewardIsClaimedList = {1};
    album.SetEverPopFlag(2);
    EXPECT_TRUE(album.GetEverPopFlag(2));
    EXPECT_FALSE(album.GetEverPopFlag(1));
    album.AddJokerCard(4);
    album.EndActivity();
    EXPECT_EQ(data.scheduleID, -1);
    EXPECT_TRUE(album.IsScheduleIDEverFinished(7));
    // The next season clears cards, jokers, flags and claimed sets. Waiting packs and the stars on
    // orders stay, because the player has still to open or earn them.
    album.StartActivity(8, 1);
    EXPECT_EQ(album.GetCardNumInDictionary(11), 0);
    EXPECT_FALSE(album.HaveJokerCard());
    EXPECT_FALSE(album.GetEverPopFlag(2));
    EXPECT_TRUE(data.groupRewardIsClaimedList.empty());
    EXPECT_EQ(data.waitingCardPackIDList, std::vector<int>{3});
    EXPECT_EQ(data.taskID2StarNumDic[10901], 2) << "on an order's card";
}

TEST_F(Album, IsUpgradedTwice) {
    Hold({11, 12, 21});
    data.totalCardNums = 12;
    data.albumUpgraded = true;  // by an older version of the game
    EXPECT_EQ(album.AlbumUpgradeLevel(), 1);
    EXPECT_TRUE(album.AlbumUpgrade());
    EXPECT_EQ(album.AlbumUpgradeLevel(), 2);
    EXPECT_EQ(album.GetCardNumInDictionary(11), 0);
    EXPECT_EQ(data.totalCardNums, 0);
    Hold({11});
    // A refused upgrade must not touch the cards.
    EXPECT_FALSE(album.AlbumUpgrade());
    EXPECT_EQ(album.GetCardNumInDictionary(11), 1);
}

TEST_F(Album, FollowsItsTableAndForgetsWrongClaims) {
    Hold({11, 12});
    data.groupRewardIsClaimedList = {1, 2};
    // The new table drops card 12 and puts 13 into set 2. Set 1 now consists of 11, which is held,
    // so its claim stands; the claim on set 2 goes because 13 is not held.
    GiveCards({{11, 1, 1, 3}, {13, 1, 2, 4}});
    album.RepairCurrentActivityCardDictionary();
    EXPECT_EQ(album.GetCardNumInDictionary(11), 1);
    EXPECT_FALSE(data.cardIDToInfoDictionary.contains(12));
    EXPECT_TRUE(data.cardIDToInfoDictionary.contains(13));
    EXPECT_EQ(data.groupRewardIsClaimedList, std::vector<int>{1});
}

TEST_F(Album, ASeasonThatTheTableLostIsOver) {
    EXPECT_TRUE(album.CheckActivityEnd());
    EXPECT_EQ(album.GetRecentSuffix(), "");
    DTCardCollectionSchedule seasons;
    seasons.cardCollectionScheduleData.resize(1);
    auto& season = seasons.cardCollectionScheduleData[0];
    season.scheduleID = 7;
    season.previewStartDay = "2026/4/20";
    season.endDay = "2026/5/4";
    season.prefabSuffix = "_Spring";
    GiveTable(std::move(seasons));
    EXPECT_FALSE(album.CheckActivityEnd());
    EXPECT_EQ(album.GetRecentSuffix(), "_Spring");
    game.Sleep(4 * 3600);
    EXPECT_TRUE(album.CheckActivityEnd());
}

TEST_F(Album, JokersStandForMissingCardsUpToTheirStar) {
    EXPECT_FALSE(album.CanExchangeNewCard());
    album.AddJokerCard(4, 100);
    album.AddJokerCard(4, 50);
    // A day of 86,400 seconds is added to the given times, 100 and 50, and the earlier one is
    // stored first.
    EXPECT_EQ(data.star4JokerCardList, (std::vector<std::int64_t>{86450, 86500}));
    EXPECT_TRUE(album.CanExchangeNewCard());
    Hold({11, 12});
    EXPECT_FALSE(album.CanExchangeNewCard()) << "only a card of star 5 is missing";
    EXPECT_TRUE(album.UseJokerCard(4));
    EXPECT_TRUE(album.UseJokerCard(4));
    EXPECT_FALSE(album.UseJokerCard(4));

    // The jokers given as a reward are counted apart. At five stars they can stand for card 21,
    // and once that is held nothing is left to exchange.
    EXPECT_FALSE(album.CanExchangeNewCardV2());
    RewardManager::Instance().AddRewardWithoutAnim(
        MergeItemData(MergeItemDataType::JokerCard, 5, 2), "test");
    EXPECT_EQ(album.GetJokerCardV2Num(), 2);
    EXPECT_TRUE(album.CanExchangeNewCardV2());
    Hold({21});
    EXPECT_FALSE(album.CanExchangeNewCardV2());
}

TEST_F(Album, RecordWithMissingPityCountsIsFilledUp) {
    Hold({21});
    data.starPityProgress = {1, 2};
    album.SaveToLocal(true);
    game.Restart();
    const auto& read = CardCollectionModel::Instance();
    // The two old counts are not kept: the short list is replaced by five zeros, while the card
    // survives.
    EXPECT_EQ(read.Data.starPityProgress, std::vector<int>(5));
    EXPECT_EQ(read.GetCardNumInDictionary(21), 1);
}
}  // namespace
