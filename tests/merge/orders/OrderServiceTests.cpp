// Which orders the player has, and how their rows are loaded.
#include <filesystem>
#include <fstream>
#include <numeric>

#include "engine/assets/Assets.h"
#include "engine/data/RecordBinary.h"
#include "merge/fronts/CurrentOrders.h"
#include "merge/fronts/MergeMastersFront.h"
#include "merge/orders/DTMergeLevelRecipe.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskDataManager.h"
#include "merge/orders/OrderWaveTables.h"
#include "merge/orders/OrderWaves.h"
#include "player/fronts/TutorialFront.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/BoardTest.h"

namespace {
using Ids = std::vector<int>;
using Chunks = MergeTaskDataManager::Chunks;

Ids Range(int first, int count) {
    Ids ids(count);
    std::iota(ids.begin(), ids.end(), first);
    return ids;
}

// 10301, then 10302 and 10303, then 10702, then 18 orders at once, then two groups of seven. Each
// asks for two of prop 101; a chunk holds ten.
struct OrderService : BoardTest {
    std::filesystem::path folder;
    DTMergeTaskGraph line;

    OrderService() {
        // A writable array, because mkdtemp replaces the six X in place; each test gets a folder
        // of its own, which the destructor removes.
        char name[] = "/tmp/ordersXXXXXX";
        folder = mkdtemp(name);
        Add({10301}, {});
        Add({10302, 10303}, {10301});
        Add({10702}, {10302, 10303});
        Add(Range(10801, 17), {10702});
        // Group 111 needs this entry: the orders before it are 17, not a full group of seven, so
        // the rule for groups gives it nothing to wait for.
        Add(Range(11101, 7), {10817});
        // No needs are listed here, so group 112 falls under the rule for groups and waits for all
        // of 11101 to 11107.
        Add(Range(11201, 7), {});
        line.tasksPerChunk = 10;
        Write(MergeTaskDataManager::GraphAddress, RecordBinary::Write(line));
        // 1 + 2 + 1 + 17 + 7 + 7 = 35 orders fill three chunks of ten and a last one of five.
        for (int chunk = 0; chunk < 4; ++chunk) WriteChunk(chunk);
        Prepare();
    }
    ~OrderService() override { std::filesystem::remove_all(folder); }

    void Add(const Ids& ids, const Ids& after) {
        for (const int id : ids) {
            line.orderedTaskIds.push_back(id);
            line.explicitPreposes.push_back({id, after});
            ++line.totalTaskCount;
        }
    }
    void Write(const std::string& address, const std::string& bytes) const {
        const auto file = folder / (address + ".bytes");
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file, std::ios::binary) << bytes;
    }
    void WriteChunk(int index) const {
        DTMergeTaskDataChunk chunk;
        for (int i = index * 10; i < std::min(index * 10 + 10, line.totalTaskCount); ++i) {
            chunk.mergeTaskData.emplace_back().ID = line.orderedTaskIds[i];
            chunk.mergeTaskData.back().RecipeIDString = "1|2";
        }
        Write(MergeTaskDataManager::ChunkAddress(index), RecordBinary::Write(chunk));
    }
    // Sets up the assets, the component and the tables that Initialize works with. It is called
    // again after Restart, while the files in the folder stay as they were written.
    void Prepare() {
        Assets::Open(folder, folder / "cache");
        SceneObject::Create("orders").Add<MergeTaskComponent>().TakeSlot();
        DTMergeLevelRecipe recipes;
        recipes.mergeLevelRecipeData = {{1, "101|1", "1|1002|10"}};
        GiveTable(recipes);
        DTOrderSingleWaveReward table;
        table.waves = {{.id = 1, .orderNum = 7}, {.id = 2, .orderNum = 8}};
        GiveTable(table);
    }
    // The save has to be in place before Initialize, which takes the current and finished orders
    // from it.
    static void Resume(const std::string& current, const std::string& finished) {
        GameManager::PlayerData->SetCurrentMergeTaskIds(current);
        GameManager::PlayerData->SetFinishedMergeTaskIds(finished);
        Orders().Initialize();
    }
    // Finishes first and accepts afterwards, because finishing is what makes the following orders
    // acceptable.
    static void Serve(int id) {
        Orders().FinishMergeTask(id);
        Orders().AcceptMergeTasks(Orders().GetAcceptableMergeTaskIds());
    }
    static MergeTaskComponent& Orders() { return *GameManager::MergeTask; }
    static MergeTaskDataManager& Loader() { return MergeTaskDataManager::Instance(); }
    static const Ids& Current() { return Orders().GetCurrentMergeTaskIds(); }
};
using OrderChunks = OrderService;
}  // namespace

TEST_F(OrderService, ANewPlayerGetsTheFirstOrderAndWhatFollowsOutlivesARestart) {
    Orders().Initialize();
    EXPECT_EQ(Current(), Ids{10301});
    // The first order is already current, so it is no longer offered; those behind it appear in
    // the preview alone.
    EXPECT_EQ(Orders().GetAcceptableMergeTaskIds(), Ids());
    EXPECT_EQ(Orders().GetPreviewMergeTaskIDList(), (Ids{10302, 10303}));
    Serve(10301);
    Serve(10302);
    EXPECT_EQ(Current(), Ids{10303}) << "10702 waits for both";
    Serve(10303);
    Frame();

    Restart();
    Prepare();
    Orders().Initialize();
    EXPECT_EQ(Current(), Ids{10702});
    EXPECT_EQ(GameManager::PlayerData->GetFinishedMergeTaskIds(), "10301,10302,10303");
}

TEST_F(OrderService, TheFirstOrderWaitsForTheTutorial) {
    struct Beginner : TutorialFront, Singleton<Beginner> {
        int openStep = 0;
        bool GetTargetGuideIsFinished(int step) const override { return step != openStep; }
    };
    Beginner::Instance().openStep = 30020;
    TutorialFront::Install<Beginner>();
    Orders().Initialize();
    // The order is held back, not lost: nothing is current, yet 10301 stays acceptable.
    EXPECT_EQ(Current(), Ids());
    EXPECT_EQ(Orders().GetAcceptableMergeTaskIds(), Ids{10301});
}

TEST_F(OrderService, AtMostTenAreCurrentAndTheRestWait) {
    // Entries that are no number, empty or too large for an int are passed over, and the valid
    // ones around them still count. With 10702 finished, all 17 orders from 10801 on are open.
    Resume("", "10301,x,10302,,10303,99999999999,10702");
    EXPECT_EQ(GameManager::PlayerData->GetCurrentMergeTaskIds(),
              "10810,10809,10808,10807,10806,10805,10804,10803,10802,10801");
    Orders().AcceptMergeTasks({10811});
    // Ten are current, so 10811 was not taken in. The sequence is the reverse of the saved text
    // above, which begins with 10810.
    EXPECT_EQ(Current(), Range(10801, 10));
    Serve(10805);
    EXPECT_EQ(Current().front(), 10811);
    // 10811 took the place of 10805, at the front; 10812 to 10817 still wait.
    EXPECT_EQ(Orders().GetAcceptableMergeTaskIds(), Range(10812, 6));
}

TEST_F(OrderService, AcceptingPassesOverWhatIsCurrentOrFinishedAndDropsAnEndedRound) {
    ExpectError("AcceptMergeTasks Fail - Task id");
    // 1001 belongs to a round of the masters, and none is open here, so it is dropped from the
    // current orders.
    Resume("10302,1001,10303", "10301");
    // 10301 is finished and 10303 is current, so just 10702 is added. Accepting does not ask what
    // an order needs: 10302 and 10303 are still unfinished.
    Orders().AcceptMergeTasks({10301, 10303, 10702});
    EXPECT_EQ(Current(), (Ids{10702, 10303, 10302}));
}

TEST_F(OrderService, AGroupIsOfferedInItsSequenceAlsoAfterAnotherWasTaken) {
    Orders().Initialize();
    Orders().DEBUG_SetMergeTaskIdToBeginingOfTargetSingleWaveIndex(1);
    // Finished without accepting: Serve would take group 112 in at once, and nothing would be left
    // to be offered.
    for (const int id : Range(11101, 7)) Orders().FinishMergeTask(id);
    EXPECT_EQ(Orders().GetAcceptableMergeTaskIds(), Range(11201, 7));
}

TEST_F(OrderService, ARoundOfTheMastersStandsInForTheMainLine) {
    // Holds the orders of the round that are still to be served. No value means that there is no
    // round; the front itself takes a finished order out, so the next accept sees what is left.
    struct Round : MergeMastersFront, Singleton<Round> {
        std::optional<Ids> open;
        std::optional<Ids> MergeMastersRound() const override { return open; }
        void OnMergeMastersOrderFinished(int id) override {
            if (open) std::erase(*open, id);
        }
    };
    Orders().Initialize();
    Round::Instance().open = {1001, 1002};
    MergeMastersFront::Install<Round>();
    // While a round is open the ids passed in do not matter: 10302 is not taken, 10301 gives way,
    // and the two orders of the round become current.
    Orders().AcceptMergeTasks({10302});
    EXPECT_EQ(Current(), (Ids{1001, 1002}));
    Serve(1001);
    EXPECT_EQ(Current(), Ids{1002});
    // Orders of a round stay out of the finished list, which belongs to the main line.
    EXPECT_TRUE(Orders().GetFinishedMergeTaskIds().empty());
}

TEST_F(OrderService, AnOrderCanBeFinishedWhenAllIsThere) {
    Orders().Initialize();
    Open();
    // One of the two that 10301 asks for: the prop counts as asked for, but the order cannot be
    // finished yet.
    Put(101, 0, 0);
    EXPECT_TRUE(CurrentOrders::Get().IsAskedFor(101));
    EXPECT_FALSE(CurrentOrders::Get().IsAskedFor(102));
    EXPECT_FALSE(Orders().CheckMergeTaskCanFinish(10301));
    Put(101, 0, 1);
    Frame();
    EXPECT_TRUE(Orders().CheckMergeTaskCanFinish(10301));
    // An id without an order answers false.
    EXPECT_FALSE(Orders().CheckMergeTaskCanFinish(5));
}

TEST_F(OrderService, WavesAreCountedFromOrder10702On) {
    Orders().Initialize();
    const PlayerDataComponent& player = *GameManager::PlayerData;
    Serve(10301);
    EXPECT_EQ(player.GetOrderSingleWaveRewardIndex(), 0);
    Serve(10702);
    Serve(10801);
    EXPECT_EQ(player.GetOrderSingleWaveRewardIndex(), 1);
    // 10702 itself opens wave 1 and 10801 is the first order counted in it, so two orders served
    // give a progress of 1.
    EXPECT_EQ(player.GetOrderSingleWaveRewardProgress(), 1);
    EXPECT_EQ(Orders().GetCurrentSingleWaveTasks(), Range(11101, 7));
    // The table gives wave 2 eight orders, but the line ends with 11207, so the eighth place is
    // filled with 0.
    EXPECT_EQ(Orders().GetTargetSingleWaveTasks(2),
              (Ids{11201, 11202, 11203, 11204, 11205, 11206, 11207, 0}));
    EXPECT_EQ(Orders().GetTargetSingleWaveTasks(3), Ids());
}

TEST_F(OrderService, RowsThatWereReadEarlyFollowTheOtherMainLine) {
    Orders().Initialize();
    // This first reading matters: the row builds its list from the first text, and the switch has
    // to discard that list for the second reading to come out empty.
    ASSERT_EQ(Orders().GetRow(10301)->RecipeItemDataList().size(), 1u);
    MergeModel::Instance().SetRemoteConfigValue_MainlineTask20250625(2);
    Board().InitRemoteConfig();
    EXPECT_TRUE(Orders().GetRow(10301)->RecipeItemDataList().empty()) << "its other text is empty";
}

TEST_F(OrderChunks, OnlyThoseInUseAndTheNextAreLoaded) {
    Orders().Initialize();
    // 10301 has index 0 and so lies in chunk 0, and chunk 1 is the next.
    EXPECT_TRUE(Loader().AreAllChunksLoaded({0, 1}));
    EXPECT_FALSE(Loader().AreAllChunksLoaded({2}));
    // 11207 is the last of 35 orders, index 34, and 34 / 10 gives chunk 3. The unknown id 5 adds
    // no chunk.
    EXPECT_EQ(Loader().CollectChunkIndexesForTaskIds({11207, 5}), Chunks{3});
    // The row is there at once, without a frame in between, and chunk 2 is not loaded on the way.
    ASSERT_NE(Orders().GetRow(11207), nullptr);
    EXPECT_EQ(Orders().GetRow(11207)->PreposeIDList(), Range(11101, 7));
    EXPECT_FALSE(Loader().AreAllChunksLoaded({2}));
}

TEST_F(OrderChunks, ADamagedGraphStopsNothingAndIsTriedAgain) {
    ExpectError("[MergeTask] graph deserialize failed");
    // Cuts the file off after 30 bytes, so that reading it fails in the middle.
    Write(MergeTaskDataManager::GraphAddress, RecordBinary::Write(line).substr(0, 30));
    Resume("10302", "10301");
    EXPECT_EQ(Orders().GetRow(10302), nullptr);
    EXPECT_EQ(Current(), Ids{10302}) << "the save is left as it is";

    Write(MergeTaskDataManager::GraphAddress, RecordBinary::Write(line));
    // A failed graph is not remembered as done: a second Initialize reads the file again and finds
    // the row of the order that the save kept.
    Orders().Initialize();
    EXPECT_NE(Orders().GetRow(10302), nullptr);
    EXPECT_EQ(Orders().GetAcceptableMergeTaskIds(), Ids{10303});
}

TEST_F(OrderChunks, ThoseWhoWaitHearOnceHowItWent) {
    ExpectError("[MergeTask] chunk deserialize failed");
    Write(MergeTaskDataManager::ChunkAddress(2), "damaged");
    std::string heard;
    const auto say = [&](const char* word) -> Action<> {
        return Always([&heard, word] { heard += word; });
    };
    // Each request takes a word for success and one for failure, so heard shows which callback
    // ran, how often and in which sequence.
    Loader().EnsureGraphReady(say("graph "), say("no graph "));
    Frame();
    Loader().EnsureChunksReady({1, 2, 3}, say("all "), say("failed "));
    Loader().EnsureChunksReady({1}, say("one "), say("not one "));
    // Reads a row of chunk 1 (index 13) before the frame in which the requests for that chunk are
    // answered.
    const MergeTaskData* early = Loader().GetDataRow(10810);
    Frame();
    // The later request is answered first, since it waits for chunk 1 alone. The earlier one needs
    // chunk 2 as well and fails as a whole, once, though chunks 1 and 3 are sound.
    EXPECT_EQ(heard, "graph one failed ");
    EXPECT_EQ(Loader().GetDataRow(10810), early) << "a row that was handed out stays";

    WriteChunk(2);
    // 10810 lies in chunk 1, so the next one, chunk 2, is loaded along with it. Its earlier
    // failure must not stick, or the mended file would go unread.
    Loader().PreloadChunksForCurrentTasks({10810}, say("mended"), say("failed again"));
    Frame();
    EXPECT_EQ(heard, "graph one failed mended");
}
