// What boxes give, and how props of event boards hand out the rewards that they hold.
#include <set>

#include "merge/board/ActivityBoards.h"
#include "merge/fronts/CurrentOrders.h"
#include "merge/orders/MergeTaskData.h"
#include "tables/fronts/SideBoards.h"
#include "tables/generators/DTDynamicBoxGoods.h"
#include "tests/merge/props/PropTest.h"

namespace {
// A customer wants many of one prop.
struct HungryCustomer : CurrentOrders, Singleton<HungryCustomer> {
    // Hands out the address of its own order, so a later Want changes the very row that callers
    // already know.
    std::vector<const MergeTaskData*> GetRows() const override { return {&order}; }
    // Asks for nine, more than a test's few taps can supply, so the wish stays open throughout.
    void Want(int propId) { order.SetRecipeAndRewardItemDataListForFakeTask({{2, propId, 9}}, {}); }
    MergeTaskData order;
};

struct Boxes : PropTest {
    DTDynamicBoxGoods goods;

    Boxes() {
        // The new rows have to be in the tables before Begin is called below.
        props.mergePropData.push_back(Prop(401, 4, 1, PropType::Box_10));
        props.mergePropData.push_back(Prop(411, 5, 1, PropType::DynamicBox_14));
        MergePropGenerateData box;
        // 201 has a weight of 0, so the box gives nothing but 101.
        box.ID = 401, box.GeneratePropString = "101|1;201|0";
        box.initialCapacity = box.maxCapacity = 2, box.EnergyConsumedForGeneration = 3;
        // Its first two taps give goods of type 1, the third one of type 4.
        MergePropGenerateData dynamic;
        dynamic.ID = 411, dynamic.GeneratePropString = "1|2;4|1";
        dynamic.initialCapacity = dynamic.maxCapacity = 3;
        generators.mergePropGenerateData = {box, dynamic};
        // The third number is the prop and the fourth its type: 101 and 102 are of type 1, 201 is
        // of type 3, and 103 and 202 are of type 4.
        goods.dynamicBoxGoods = {{1, 2, 101, 1, 5, 1},
                                 {2, 2, 102, 1, 5, 1},
                                 {3, 2, 103, 4, 5, 1},
                                 {4, 2, 201, 3, 5, 1},
                                 {5, 2, 202, 4, 5, 1}};
        Begin();
        GiveTable(goods);
        CurrentOrders::Install<HungryCustomer>();
        // 103 and 202 are left out on purpose, so nothing of type 4 can be given.
        for (int known : {101, 102, 201}) MergeModel::Instance().SetPropHasGenerated(known);
    }
    // What lies on the board, wherever.
    static std::multiset<int> Props() {
        // A multiset, since two props of one kind must count as two, while their squares are up to
        // chance.
        std::multiset<int> ids;
        for (auto& prop : Board().GetAllProps()) ids.insert(prop->propId);
        return ids;
    }
    void FillBoard() {
        // Fills the free squares with 105, which neither box gives, and leaves what already stands
        // there.
        for (Square* square : Board().GetSquares().All())
            if (!square->GetFilledProp()) Put(105, square->row, square->col);
        Settle();
    }
};

TEST_F(Boxes, GiveUntilTheyAreEmptyAndLeave) {
    // Makes sure that there is enough for both taps, which cost 3 each and so 6 together.
    GameManager::PlayerData->AddEnergy(10, PlayerDataComponent::EnergySource::Other);
    const int energy = GameManager::PlayerData->GetEnergy();
    const Ref<PropLogic> box = PutReady(401, 1, 1);
    box->OnClick();
    EXPECT_EQ(box->curManualCapacity, 1);
    box->OnClick();
    // The second tap uses up the last of the two, and the reference turns false once the box is
    // gone.
    EXPECT_FALSE(box);
    EXPECT_EQ(GameManager::PlayerData->GetEnergy(), energy - 6);
    EXPECT_EQ(Props(), (std::multiset{101, 101}));
}

TEST_F(Boxes, FollowTheirSequenceThroughWhatThePlayerKnows) {
    const Ref<PropLogic> box = PutReady(411, 1, 1);
    HungryCustomer::Instance().Want(101);  // an order for 102 would want both
    box->OnClick();
    box->OnClick();
    box->OnClick();  // nothing of type 4 is known yet
    EXPECT_FALSE(box);
    // The wish for 101 decides the two taps of type 1. The third finds no known prop of type 4 and
    // gives 201, which is of type 3, instead of nothing.
    EXPECT_EQ(Props(), (std::multiset{101, 101, 201}));
}

TEST_F(Boxes, RefuseAFullBoardUntilLevel28) {
    const Ref<PropLogic> box = PutReady(411, 1, 1);
    FillBoard();
    // Throws away any hint left from the setup, so that the next one read belongs to the tap.
    TakeHint();
    box->OnClick();
    EXPECT_EQ(TakeHint(), "Merge.BoardFull");
    // A refused tap must not use up any of the box.
    EXPECT_EQ(box->curManualCapacity, 3);

    GameManager::PlayerData->SetAnimLevel(28);
    HungryCustomer::Instance().Want(101);
    box->OnClick();
    // From level 28 on the tap counts even without room, and the prop goes to the front of those
    // waiting outside the board.
    EXPECT_EQ(box->curManualCapacity, 2);
    MergeModel::Instance().SyncAllExtraAdditionalPropIDs();
    EXPECT_EQ(MergeModel::Instance().GetAllAdditionalPropIds().front(), 101);
}

// ---- Rewards on the board of an event

struct ColossalProps : SideBoards, Singleton<ColossalProps> {
    // Whole division keeps 1101300 to 1101399, so the chests belong to the side board and the
    // stones, such as 601101, do not.
    bool IsSideBoardProp(int propId) const override { return propId / 100 == 11013; }
};

// Kept outside the fixture because the event's functions capture nothing and can still reach them
// here.
std::string saved, found;
struct HeldRewards : Boxes {
    HeldRewards() {
        for (auto& row :
             {Prop(601101, 60, 1, PropType::Mineral_27), Prop(601102, 60, 2, PropType::Mineral_27),
              Prop(1101301, 61, 1, PropType::LockedChest_28),
              Prop(1101302, 61, 2, PropType::LockedChest_28)})
            props.mergePropData.push_back(row);
        // The base has already begun once without these rows, so the board begins again with them.
        Begin();
        SideBoards::Install<ColossalProps>();
        // These outlive a test, so each one has to start with both empty.
        saved = found = "";
        ActivityBoardKind event;
        event.type = MergeComponentType::ExcavationBoard_4;
        event.read = [] { return saved; };
        event.write = [](const std::string& text) { saved = text; };
        // No cells to begin with, so the board holds just what a test puts there.
        event.firstCells = [](const SquareGrid&) { return std::vector<ActivityBoardKind::Cell>(); };
        event.propFound = [](int propId) { found += std::to_string(propId) + " "; };
        EventBoards() = {event};
        Open(event.type);
        Touches().mergeType = event.type;
        Touches().isMainBoardPropsManager = false;
        // Comes last, since loading needs the event to be registered and the touches to know its
        // board.
        Board().LoadActivityLevel(MergeComponentType::ExcavationBoard_4);
    }
    static std::vector<MergeItemData> Rewards(std::initializer_list<int> ids) {
        std::vector<MergeItemData> rewards;
        for (const int id : ids) rewards.emplace_back(2, id, 1);
        return rewards;
    }
};

TEST_F(HeldRewards, AChestGivesOneATapAndMakesRoomForTheLast) {
    const Ref<PropLogic> chest = PutReady(1101301, 1, 1);
    FillBoard();
    Board().ReleaseProp(PropAt(0, 0).Get(), false);
    chest->notYetGetRewardList = Rewards({601101, 601102, 1101302});
    chest->OnClick();
    EXPECT_EQ(PropAt(0, 0)->propId, 601101);
    // The only free square was taken by the first reward, so this tap does nothing and two rewards
    // stay in the chest.
    chest->OnClick();
    EXPECT_EQ(chest->notYetGetRewardList.size(), 2u);
    Board().ReleaseProp(PropAt(0, 0).Get(), false);
    chest->OnClick();
    // The board is full again after the third tap. The last reward needs no free square, because
    // the chest leaves and 1101302 takes its place on 1,1.
    chest->OnClick();
    EXPECT_FALSE(chest);
    EXPECT_EQ(PropAt(0, 0)->propId, 601102);
    EXPECT_EQ(PropAt(1, 1)->propId, 1101302);
}

TEST_F(HeldRewards, AStoneGivesWhatFitsAndCrumblesWhenItIsEmpty) {
    const Ref<PropLogic> stone = PutReady(601102, 1, 1);
    FillBoard();
    Board().ReleaseProp(PropAt(2, 2).Get(), false);
    stone->notYetGetRewardList = Rewards({1101301, 1101302});
    // One free square, so one of the two rewards comes out and the other waits in the stone.
    stone->InternalSpawnSmallBoardPropRewardAuto();
    EXPECT_EQ(PropAt(2, 2)->propId, 1101301);
    EXPECT_EQ(stone->notYetGetRewardList, Rewards({1101302}));
    Board().ReleaseProp(PropAt(0, 2).Get(), false);
    stone->InternalSpawnSmallBoardPropRewardAuto();
    EXPECT_FALSE(stone);
    // The emptied stone of level 2 leaves one of level 1 on its square, and that one is selected.
    EXPECT_EQ(PropAt(1, 1)->propId, 601101);
    EXPECT_EQ(Touches().GetSelectedProp(), PropAt(1, 1).Get());
    EXPECT_EQ(found, "1101301 1101302 ");
}

TEST_F(HeldRewards, ARewardThatIsNoPropOfTheBoardComesInABubbleAndStaysThere) {
    const Ref<PropLogic> stone = PutReady(601102, 1, 1);
    const MergeItemData coins = MergeItemData::CointItemData(30);
    ASSERT_TRUE(coins.IsBubbleInSmallBoard());
    stone->notYetGetRewardList = {coins, MergeItemData(2, 1101301, 1)};
    stone->InternalSpawnSmallBoardPropRewardAuto();
    Frame();
    // Loads the board again from what was saved; the bubble must come back once, still with its 30
    // coins.
    Board().LoadActivityLevel(MergeComponentType::ExcavationBoard_4);
    int bubbles = 0;
    for (auto& prop : Board().GetAllProps())
        if (prop->isSmallBoardBubble && prop->smallBoardBubbleContentMID == coins) ++bubbles;
    EXPECT_EQ(bubbles, 1);
}

TEST_F(HeldRewards, TapOnAnEventsChestDoesNothingOnTheMainBoard) {
    // The same chest, but the touches now believe that they serve the main board, where a tap must
    // not release the reward.
    Touches().isMainBoardPropsManager = true;
    const Ref<PropLogic> chest = PutReady(1101301, 1, 1);
    chest->notYetGetRewardList = Rewards({601101});
    chest->OnClick();
    EXPECT_EQ(Text(), "1101301 at 1,1");
}
}  // namespace
