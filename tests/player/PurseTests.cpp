/*
 * Checks the player's coins, diamonds, experience, level rewards, name and portraits. The Purse
 * fixture begins the player's day and notes the change events, which Told returns as text. The
 * tests tell apart what the player owns and what a counter shows, because amounts on their way as
 * icons are held back from the counter. SyncAllItemData brings both together and takes in
 * experience credited on the side.
 */
#include "player/fronts/BoardRecords.h"
#include "player/items/ItemModel.h"
#include "player/items/PendingItemPool.h"
#include "player/level/DTMergePlayerLevel.h"
#include "player/level/PlayerLevelModel.h"
#include "player/profile/DTUserPortrait.h"
#include "tests/harness/GiveTable.h"
#include "tests/player/PlayerTest.h"

namespace {
struct Purse : PlayerTest {
    Purse() {
        Player().Init();
        HearCounters();
    }
};

TEST_F(Purse, SpendsWhatIsOwnedAndNothingElse) {
    Player().AddCoin(30);
    Player().AddAdditionalCoin(20);
    // 30 and 20 make 50, so 60 is refused, and so are zero and negative amounts. None of this may
    // reach the counters.
    EXPECT_FALSE(Player().UseCoin(60));
    EXPECT_FALSE(Player().UseCoin(0));
    EXPECT_FALSE(Player().UseCoin(-5));
    EXPECT_EQ(Told(), "");
    // More than either credit alone, so it has to draw on both. The counters hear of one change of
    // 45.
    EXPECT_TRUE(Player().UseCoin(45));
    EXPECT_EQ(Player().GetCoinNum(), 5);
    EXPECT_EQ(Told(), "coin-45 ");
    EXPECT_FALSE(ItemModel::Instance().UseDiamond(-5));
    // A new player owns 100 diamonds, and the refused negative spend must not add to them.
    EXPECT_EQ(Player().GetDiamondNum(), 100);
}

TEST_F(Purse, NeverOverflows) {
    Player().AddCoin(2'000'000'000);
    Player().AddCoin(2'000'000'000);
    Player().AddAdditionalCoin(5);
    // Two credits of 2 billion exceed an int, so the amount stops at its largest value.
    EXPECT_EQ(Player().GetCoinNum(), 2'147'483'647);
    Player().AddCoin(-5);
    EXPECT_TRUE(Player().UseCoin(7));
    // Exactly 7 below the limit: neither the surplus above it nor the credit of -5 shows.
    EXPECT_EQ(Player().GetCoinNum(), 2'147'483'640);
}

TEST_F(Purse, CountersWaitForIconsInFlight) {
    auto& pool = PendingItemPool::Instance();
    Player().AddAdditionalCoin(20);
    const int landing = pool.AddTask(MergeItemData::CointItemData(20), 5);
    EXPECT_EQ(Player().GetCoinNum(), 20);
    // The 20 coins are owned at once, but the counter leaves them out until the task is executed.
    EXPECT_EQ(Player().GetCurCoin(), 0);
    pool.ExecuteTask(landing);
    // Executing a task twice must count it once, or the counter would pass the owned amount.
    pool.ExecuteTask(landing);
    EXPECT_EQ(Player().GetCurCoin(), 20);
    EXPECT_EQ(Told(), "coin+20 ");

    Player().AddDiamond(3);
    pool.AddTask(MergeItemData::DiamondItemData(3), 5);
    // The task was given 5 seconds. 24 frames of 0.2 make 4.8, so it is still pending; three more
    // make 5.4, and the diamonds are shown although nobody executed it.
    for (int i = 0; i < 24; ++i) Frame(0.2);
    EXPECT_EQ(Player().GetCurDiamond(), 100);
    for (int i = 0; i < 3; ++i) Frame(0.2);
    EXPECT_EQ(Player().GetCurDiamond(), 103) << "lost on its way";

    pool.AddTask(MergeItemData::CointItemData(20), 5);
    // Throws away the notes so far, so the next text holds the sync alone.
    Told();
    Player().SyncAllItemData(true, /*syncExtraAdditionalPropAndSendEvent=*/false);
    EXPECT_EQ(Player().GetCurCoin(), 20);
    // The sync settles the pending coins and tells all four counters, even those with no change.
    EXPECT_EQ(Told(), "coin+20 diamond+0 energy+0 murmel+0 ");
}

// Needs of 10, 20 and 30 put the level starts at 0, 10 and 30, and the end of the table at 60.
DTMergePlayerLevel Levels() {
    DTMergePlayerLevel table;
    table.mergePlayerLevelData.resize(3);
    for (int i = 0; i < 3; ++i) {
        table.mergePlayerLevelData[i].level = i + 1;
        table.mergePlayerLevelData[i].expNeededToLevelUp = 10 * (i + 1);
    }
    return table;
}

TEST(LevelTable, FindsTheLevelOfAnExperience) {
    const DTMergePlayerLevel table = Levels();
    using Progress = DTMergePlayerLevel::Progress;
    // Each result is level, experience within it and experience needed. 29 less the 10 of level 1
    // leaves 19 of 20 at level 2. Past the table the level stays 4 with the last need, so 100
    // gives 40 of 30. A negative value stays in level 1.
    const std::pair<int, Progress> cases[] = {
        {-4, {1, -4, 10}}, {0, {1, 0, 10}},   {9, {1, 9, 10}},
        {10, {2, 0, 20}},  {29, {2, 19, 20}}, {30, {3, 0, 30}},
        {59, {3, 29, 30}}, {60, {4, 0, 30}},  {100, {4, 40, 30}},
    };
    for (auto& [exp, progress] : cases)
        EXPECT_EQ(table.GetPlayerLevelAndThisLevelExp(exp), progress) << exp;
    // An empty table still gives level 1, with a need of 0.
    EXPECT_EQ(DTMergePlayerLevel().GetPlayerLevelAndThisLevelExp(7), (Progress{1, 7, 0}));
}

TEST_F(Purse, LevelRewardsWaitForTheNextLevel) {
    auto& levels = PlayerLevelModel::Instance();
    levels.Data.Level = 4;
    levels.SetTargetLevelRewardIsClaimed(1);
    levels.SetTargetLevelRewardIsClaimed(3);
    levels.SetTargetLevelRewardIsClaimed(3);
    // Claiming level 3 twice leaves one entry for it.
    EXPECT_EQ(levels.Data.claimedLevelRewardList.size(), 2u);
    EXPECT_TRUE(Player().HaveLevelRewardToClaim());
    levels.SetTargetLevelRewardIsClaimed(2);
    // With 1, 2 and 3 claimed nothing is left at level 4: its own reward is not due yet.
    EXPECT_FALSE(Player().HaveLevelRewardToClaim());
}

TEST_F(Purse, ExperienceCreditedDuringAShowingCountsAfterIt) {
    Player().SetExp(5);
    Player().AddAdditionalExp(20);
    EXPECT_EQ(Player().GetExp(), 5);
    Player().SyncAllItemData(false, false);
    // The second sync must not add the 20 again: 5 and 20 stay 25.
    Player().SyncAllItemData(false, false);
    EXPECT_EQ(Player().GetExp(), 25);
}

TEST_F(Purse, NamesAndPortraitsHaveDefaults) {
    const std::string name = Player().GetPlayerName();
    // The default is User and three more characters. It must be the same when asked for again.
    EXPECT_EQ(name.size(), 7u);
    EXPECT_TRUE(name.starts_with("User"));
    EXPECT_EQ(Player().GetPlayerName(), name);
    Player().SetPlayerNameByLogin("Ada");
    Player().SetPlayerNameByLogin("Bea");
    // The first login name replaces the default, but a later one does not replace a name already
    // set.
    EXPECT_EQ(Player().GetPlayerName(), "Ada");

    int changes = 0;
    Living ear;
    GameManager::Event->Subscribe<CommonEventArgs>(On(&ear, [&](const CommonEventArgs& args) {
        changes += args.Type == CommonEventType::ChangeHeadPortrait;
    }));
    EXPECT_EQ(Player().GetHeadPortrait(), 100001);
    EXPECT_EQ(Player().GetHeadPortraitFrame(), 200001);
    Player().SetHeadPortrait(100001);
    Frame();
    // Two changes are expected although three calls came before: two lookups of defaults and the
    // setting of the portrait already in use.
    EXPECT_EQ(changes, 2);
}

TEST_F(Purse, ARedPointGoesAlthoughItsPortraitLeftTheTable) {
    GiveTable(DTUserPortrait{
        {{100001, UserPortraitData::Portrait, "Fox"}, {200001, UserPortraitData::Frame, "Gold"}}});
    Player().SetIsShowSettingRedPoint(false);
    // 100999 has no row in the table. It must go with the portraits, or its red point could not be
    // removed.
    for (const int id : {100001, 200001, 100999}) Player().AddUnlockedPortraitID(id);
    Player().RemoveAllPortraitRedPointIDOfType(UserPortraitData::Portrait);
    EXPECT_TRUE(Player().GetIsShowSettingRedPoint()) << "the frame was not looked at";
    Player().RemoveAllPortraitRedPointIDOfType(UserPortraitData::Frame);
    EXPECT_FALSE(Player().GetIsShowSettingRedPoint());
}
}  // namespace
