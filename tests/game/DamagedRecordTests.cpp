// Saves with absurd numbers, lost pieces and wrong clocks: the real game starts and plays on.
#include "engine/data/Base64.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Device.h"
#include "engine/services/Preferences.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/props/PropLogic.h"
#include "player/PlayerDataComponent.h"
#include "player/level/PlayerLevelModel.h"
#include "tests/harness/EagerPlayer.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Visitor.h"

namespace {
// The ids go onto the board as props. Wave is both what the player starts with and what the first
// test expects to find again after the load.
constexpr int Boat = 100104, Oven = 101654, Wave = 3;

// Each test starts as a player of level 7 on the map, spoils the live model data or the stored
// text, and then restarts so that the ordinary loading code meets the damage.
struct DamagedRecord : testing::Test {
    static GameRun::Settings OnTheMap() {
        GameRun::Settings with;
        with.begin = GameRun::Begin::Map;
        with.assets = Device::AssetFolder();
        return with;
    }
    // Stands before the visitor, which takes a reference to it: members are built in the order of
    // their declaration.
    GameRun game{OnTheMap()};
    Visitor visitor{game};

    DamagedRecord() { visitor.BecomePlayer(7, Wave); }
    static MergeModelData& Board() { return MergeModel::Instance().Data; }
    static PlayerLevelModelData& Levels() { return PlayerLevelModel::Instance().Data; }
    static std::vector<int> Waiting() { return MergeModel::Instance().GetAllAdditionalPropIds(); }

    // Changes made through Board() and Levels() live in memory only, so both models are written
    // out before the restart reads them back. It ends on the board, where ExpectPlayable goes on.
    void SaveAndRestart() {
        MergeModel::Instance().SaveToLocal();
        PlayerLevelModel::Instance().SaveToLocal();
        game.Restart();
        visitor.GoToBoard();
    }
    // Being playable means that energy can be spent and one more order be finished. The count is
    // taken before the serving, since earlier orders may be in the list already.
    void ExpectPlayable() {
        visitor.SpendEnergy(1);
        const std::size_t finished = GameManager::MergeTask->GetFinishedMergeTaskIds().size();
        visitor.ServeOrder();
        visitor.Settle();
        EXPECT_EQ(GameManager::MergeTask->GetFinishedMergeTaskIds().size(), finished + 1);
    }
};

TEST_F(DamagedRecord, AbsurdNumbersAreBoundedAtLoad) {
    // Both ends of int, and 65536, the first number that no longer fits into 16 unsigned bits.
    for (const int absurd : {INT_MAX, INT_MIN, 0x10000}) {
        SCOPED_TRACE(absurd);
        Levels().AnimLevel = Levels().observedBoxBreakLv = absurd;
        Board().lastAutoRecycleIndex = Board().energyMultiplier = absurd;
        Board().orderSingleWaveRewardIndex = absurd;
        SaveAndRestart();
        // The wave has to return to exactly 3, while for the animated level it is enough not to
        // lie above the real one.
        EXPECT_EQ(GameManager::PlayerData->GetOrderSingleWaveRewardIndex(), Wave);
        EXPECT_LE(GameManager::PlayerData->GetAnimLevel(), GameManager::PlayerData->GetLevel());
        ExpectPlayable();
    }
}

TEST_F(DamagedRecord, UnknownDoubledAndFinishedOrdersAreNotOpen) {
    const std::vector<int> open = GameManager::MergeTask->GetCurrentMergeTaskIds();
    // With the open orders A and B the text becomes A,B,777777,A,10301. The load has to drop the
    // last three and keep the order of the rest, since vectors are compared place by place.
    Board().CurrentMergeTaskIds += Format(",777777,{0},10301", open.front());
    SaveAndRestart();
    EXPECT_EQ(GameManager::MergeTask->GetCurrentMergeTaskIds(), open);
}

TEST_F(DamagedRecord, AGeneratorThatIsLostWithItsSquareComesBackOnce) {
    AllowErrors("is left out");
    visitor.GoToBoard();
    MainBoard::Put(game, Boat, 4, 3);
    MainBoard::Put(game, Oven, 4, 4);
    visitor.GoToMap();
    std::string& text = Board().savedPropDistributedMap;
    // Eight characters are the id with both its separators. If the boat were not in the text, find
    // would give npos and replace would throw, so the test cannot pass without having done its
    // damage.
    text.replace(text.find("#100104#"), 8, "#x#");

    SaveAndRestart();
    // The second restart loads what the first one mended and saved. A boat that was handed back at
    // each load would now be waiting twice.
    SaveAndRestart();
    EXPECT_THAT(Waiting(), testing::Contains(Boat).Times(1));
    // The oven's square was left readable, so the oven must not be handed out a second time.
    EXPECT_THAT(Waiting(), testing::Not(testing::Contains(Oven)));
}

// The board of this save has never had the juicer that the next orders need.
TEST_F(DamagedRecord, AGeneratorThatIsLackingComesWithTheOrderThatNeedsIt) {
    constexpr int Juicer = 100293, WaveBefore = 60;
    visitor.BecomePlayer(34, WaveBefore);
    Preferences::SetText("Damaged." + MergeModel::Instance().MemoryPackPrefName(), "kept aside");
    visitor.GoToBoard();
    const auto wave = [] { return GameManager::PlayerData->GetOrderSingleWaveRewardIndex(); };
    // The juicer must not be waiting before any order of wave 60 is served. The loop ends only
    // when serving has moved the wave on, and the check after it then looks for exactly one.
    while (wave() == WaveBefore) {
        EXPECT_THAT(Waiting(), testing::Not(testing::Contains(Juicer)));
        visitor.ServeOrder();
        visitor.Settle();
    }
    EXPECT_THAT(Waiting(), testing::Contains(Juicer).Times(1));
}

TEST_F(DamagedRecord, ACutRecordKeepsWhatPrecedesTheCutAndGetsANewBoard) {
    ExpectError("cannot be read and is kept aside");
    visitor.GoToBoard();
    MainBoard::Put(game, Boat, 4, 3);
    visitor.GoToMap();
    // A value to recognise: finding 12 after the cut shows that the members before it were read
    // and not replaced by a new record.
    Board().storageCapacity = 12;
    SaveAndRestart();
    const std::string whole = Preferences::GetText("MP.MergeModelData");
    Preferences::SetText("MP.MergeModelData",
                         whole.substr(0, whole.size() / 2));  // within the board
    // The next start has to read the halved text, which a save on the way out would overwrite.
    game.KillAndRestart();

    visitor.GoToBoard();
    EXPECT_EQ(Board().storageCapacity, 12);
    EXPECT_GT(GameManager::Merge->GetAllProps().size(), 30u);
    // The boat stood on the board that was cut, so it has to come back through the waiting props.
    EXPECT_THAT(Waiting(), testing::Contains(Boat));
    ExpectPlayable();
}

TEST_F(DamagedRecord, ALostOrHalvedBoardTextCostsNoGenerator) {
    visitor.GoToBoard();
    MainBoard::Put(game, Boat, 8, 5);
    MainBoard::Put(game, Oven, 8, 6);
    visitor.GoToMap();
    const std::string whole = Board().savedPropDistributedMap;
    // The board text is either gone or ends before the first dollar sign at or after position 700.
    // Both cases come from the copy made before the loop, not from the board that the first pass
    // rebuilt.
    for (const std::string& rest : {std::string(), whole.substr(0, whole.find('$', 700))}) {
        SCOPED_TRACE(rest);
        Board().savedPropDistributedMap = rest;
        // Otherwise generators handed back in the first pass could still be waiting in the second
        // and spoil the count of one.
        Board().waitingPropIdList.clear();
        SaveAndRestart();
        EXPECT_GT(GameManager::Merge->GetAllProps().size(), 15u);
        for (const int id : {Boat, Oven}) EXPECT_THAT(Waiting(), testing::Contains(id).Times(1));
        ExpectPlayable();
        visitor.GoToMap();
    }
}

TEST_F(DamagedRecord, ARecordThatEndsEarlyLeavesNoOrderThatCannotBeServed) {
    AllowErrors("cannot be read and is kept aside");
    SaveAndRestart();
    const std::string key = MergeModel::Instance().GetPrefName(SaveVersion::Binary);
    // The cut is made in the decoded bytes, which are then encoded again. So the stored text stays
    // valid Base64 and only the record within it ends early.
    const std::string bytes = *Base64::Read(Preferences::GetText(key));
    for (const double part : {0.21, 0.43, 0.53}) {
        SCOPED_TRACE(part);
        // The cast drops the fraction: of 1010 bytes, the part 0.21 keeps 212. Each pass shortens
        // the whole record, not what the previous pass left.
        const auto end = static_cast<std::size_t>(part * static_cast<double>(bytes.size()));
        Preferences::SetText(key, Base64::Write(bytes.substr(0, end)));
        game.KillAndRestart();
        constexpr int FirstOfTheSecondChain = 10402;
        // This pass has no expectation of its own; it relies on the player getting as far as this
        // order.
        EagerPlayer(game).PlayThrough(FirstOfTheSecondChain);
        visitor.GoToMap();
    }
}

TEST_F(DamagedRecord, ALevelOutOfRangeIsTakenFromTheOtherMembers) {
    using Member = int PlayerLevelModelData::*;
    // Pointers to members let one body spoil each of the four in turn. Only one is absurd at a
    // time, so the other three still tell that the level is 7.
    for (const Member member :
         {&PlayerLevelModelData::Exp, &PlayerLevelModelData::Level,
          &PlayerLevelModelData::AnimLevel, &PlayerLevelModelData::observedBoxBreakLv}) {
        for (const int absurd : {INT_MIN, INT_MAX}) {
            Levels().*member = absurd;
            SaveAndRestart();
            EXPECT_EQ(Levels().Level, 7);
            EXPECT_EQ(Levels().AnimLevel, 7);
            // One more point of experience shows whether the mended Exp agrees with the level: if
            // it were far off, the level would not stay at 7.
            GameManager::PlayerData->AddAdditionalExp(1);
            GameManager::PlayerData->SyncAllItemData(false, false);
            EXPECT_EQ(Levels().Level, 7);
        }
    }
}

TEST_F(DamagedRecord, AClockThatIsSetBackStallsNeitherRefillsNorCooking) {
    visitor.GoToBoard();
    const Ref<PropLogic> boat = MainBoard::Put(game, Boat, 4, 3);
    const Ref<PropLogic> oven = MainBoard::Put(game, Oven, 4, 4);
    // Starts from nothing, so that any refill shows as a number above 0.
    boat->curManualCapacity = 0;
    oven->Load(PropSavedData(Format("CML|101580_SCTS|{0}", visitor.Now().UnixSeconds())));
    game.Pass(1);

    // If cooking began at 12:00, the clock now says 07:00, and 08:00 after the hour of sleep. The
    // stored start still lies four hours ahead, so a plain difference would be negative although
    // an hour has passed.
    game.GetClock().SetUtc(visitor.Now().AddSeconds(-5 * 3600));
    game.Pass(1);
    game.Sleep(3600);
    game.Pass(1);
    EXPECT_GT(boat->curManualCapacity, 0);
    EXPECT_TRUE(oven->CookingIsFinished());
}

TEST_F(DamagedRecord, EnergyComesWhileAwayAfterAClockThatWasAhead) {
    // Energy is emptied so that what is found at the end was gained afterwards.
    GameManager::PlayerData->UseEnergy(GameManager::PlayerData->GetEnergy());
    game.Pass(1);
    game.GetClock().SetUtc(visitor.Now().AddDays(-30));
    // This start meets times that lie 30 days ahead of the clock. Only the next one comes after an
    // hour away, and 20 energy in 3600 seconds means at least one every 180 seconds.
    game.Restart();
    game.RestartAfter(3600);
    EXPECT_GE(GameManager::PlayerData->GetEnergy(), 20);
}
}  // namespace
