// Props that hold coins, energy or points, and how they are collected.
#include "merge/board/ActivityBoards.h"
#include "merge/props/views/collecting/CollectFlights.h"
#include "merge/props/views/collecting/CollectableProp.h"
#include "player/items/PendingItemPool.h"
#include "tables/props/DTMergeLevelGoodsCollect.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/props/PropTest.h"
#include "ui/GameUIComponent.h"
#include "ui/widgets/prompts/InfoPromptBox.h"

namespace {
// Score callbacks and landing events both write here, so one string shows their order as well as
// how often they came. It outlives a test, so the Collectables constructor has to empty it.
std::string heard;

// Layouts bring it under this name.
struct PromptBox_Info : InfoPromptBox {};

struct Collectables : PropTest {
    enum { Coins = 701, Energy, Nothing, Cherry = 711, Cherries, Token = 721, Butter = 731, Bowl };

    Collectables() {
        using enum PropType;
        // Cherry and Cherries share series 3107 at levels 1 and 2, so the first can still be
        // merged into the second; the other props have a series to themselves.
        for (auto& row :
             {Prop(Coins, 70, 1, CollectaleProp_9), Prop(Energy, 71, 1, CollectaleProp_9),
              Prop(Nothing, 72, 1, CollectaleProp_9), Prop(Cherry, 3107, 1, CollectaleProp_9),
              Prop(Cherries, 3107, 2, CollectaleProp_9), Prop(Token, 73, 1, CollectaleProp_9),
              Prop(Butter, 74, 1, Convertable_33), Prop(Bowl, 75, 1, Converter_32)})
            props.mergePropData.push_back(row);
        // back() is the Bowl row only as long as Bowl is pushed last. Its text becomes 731, the id
        // of Butter, which ties the converter to what it takes in.
        props.mergePropData.back().customString = std::to_string(Butter);
        Begin();
        Scene::Register<PromptBox_Info>();
        DTMergeLevelGoodsCollect contents;
        // A row is a prop, the item it holds and the amount. Nothing, 703, has no row, and the
        // test of a collectable without contents depends on that.
        contents.levelGoodsCollectData = {{Coins, 1002, 21}, {Energy, 1004, 3},
                                          {Cherry, 1002, 5}, {Cherries, 1002, 9},
                                          {Token, 6201, 10}, {Butter, 6201, 2}};
        GiveTable(contents);
        heard = "";
    }
    static int CoinNum() { return GameManager::PlayerData->GetCoinNum(); }
};

TEST_F(Collectables, AreOwnedAtOnceAndCountedAsTheyLand) {
    const int coins = CoinNum(), shown = GameManager::PlayerData->GetCurCoin();
    const int energy = GameManager::PlayerData->GetEnergy();
    PutReady(Coins, 0, 0)->OnClick();
    PutReady(Energy, 0, 1)->OnClick();
    EXPECT_EQ(Text(), "");
    EXPECT_EQ(CoinNum(), coins + 21);
    EXPECT_EQ(GameManager::PlayerData->GetEnergy(), energy + 3);
    // GetCoinNum already has the 21 coins, while GetCurCoin lags behind and reaches the full sum
    // only after the coins have landed.
    EXPECT_LT(GameManager::PlayerData->GetCurCoin(), shown + 21);
    for (int i = 0; i < 5; ++i) Settle();
    EXPECT_EQ(GameManager::PlayerData->GetCurCoin(), shown + 21);
    EXPECT_EQ(PendingItemPool::Instance().CoinOffset(), 0);
}

TEST_F(Collectables, TapOnACollectableWithoutContentsLeavesItOnTheBoard) {
    ExpectError("CollectableProp OnClick itemToCollect == null");
    ExpectError("Not Found In DTMergeLevelGoodsCollect");
    PutReady(Nothing, 0, 0)->OnClick();
    EXPECT_EQ(Text(), "703 at 0,0");
}

TEST_F(Collectables, AskFirstWhenMergingWouldBringMore) {
    const int coins = CoinNum();
    const Ref<PropLogic> cherry = PutReady(Cherry, 0, 0);
    cherry->OnClick();
    for (int i = 0; i < 4; ++i) Frame();
    EXPECT_TRUE(GameManager::UI->GetUIForm("ActivityPreCollectConfirmMenu"));
    GameManager::UI->HideUIForm("ActivityPreCollectConfirmMenu");
    EXPECT_EQ(CoinNum(), coins);
    dynamic_cast<CollectableProp&>(*cherry->GetProp()).ConfirmCollectFromPreCollectMenu();
    EXPECT_EQ(CoinNum(), coins + 5);
    // Cherries is the highest of its series, so this tap collects without asking: 5 + 9 = 14.
    PutReady(Cherries, 0, 1)->OnClick();
    EXPECT_EQ(CoinNum(), coins + 14);
}

TEST_F(Collectables, OfTheSameSeriesSayWhatTheyHoldWhileTheyAreSelected) {
    // A missing box and an inactive one both count as not shown. The search begins at the parent
    // of the props manager, if there is one, because the box need not lie beneath the manager
    // itself.
    const auto isShown = [] {
        const SceneObject& input = PropsManager::Instance->GetObject();
        const SceneObject* layer = input.GetParent() ? input.GetParent() : &input;
        const auto* box = layer->FindBeneath<InfoPromptBox>(true);
        return box && box->GetObject().IsActive();
    };
    PutReady(Cherry, 0, 0);
    PutReady(101, 2, 2);
    Tap(PointOf(0, 0));
    for (int i = 0; i < 3; ++i) Frame();
    EXPECT_TRUE(isShown());
    Press(PointOf(0, 0));
    Move(PointOf(1, 1));
    Move(PointOf(1, 1));
    EXPECT_FALSE(isShown());
    // The cherry lands on an empty square and stays selected, so the box that hid during the drag
    // returns. Selecting 101, which is no cherry, hides it again.
    LetGo(PointOf(1, 1));
    Settle();
    EXPECT_TRUE(isShown());
    Tap(PointOf(2, 2));
    Frame();
    EXPECT_FALSE(isShown());
}

// ---- On the board of an event

bool isOver;
struct EventCollectables : Collectables {
    EventCollectables() {
        isOver = false;
        ActivityBoardKind wish;
        wish.type = MergeComponentType::WishBoard_6;
        // With nothing to read and no first cells the event's board starts empty, so Text() lists
        // only what a test puts there.
        wish.read = [] { return std::string(); };
        wish.write = [](const std::string&) {};
        wish.firstCells = [](const SquareGrid&) { return std::vector<ActivityBoardKind::Cell>(); };
        wish.score = {
            .isScore = &MergeItemData::IsWishBoardScore,
            .collect = [](int propId,
                          int points) { heard += Format("{0} gives {1} ", propId, points); },
            .landed = CommonEventType::WishBoardFlyObjectHit};
        wish.isOver = [] { return isOver; };
        EventBoards() = {wish};
        Open(wish.type);
        Touches().mergeType = wish.type;
        Touches().isMainBoardPropsManager = false;
        Board().LoadActivityLevel(MergeComponentType::WishBoard_6);
        GameManager::Event->Subscribe<CommonEventArgs>(Always([](const CommonEventArgs& event) {
            if (event.Type == CommonEventType::WishBoardFlyObjectHit) heard += "hit ";
        }));
    }
};

TEST_F(EventCollectables, GiveTheirPointsOnce) {
    PutReady(Token, 0, 0)->OnClick();
    Settle();
    EXPECT_EQ(heard, "721 gives 10 hit ");
    EXPECT_EQ(Text(), "");
}

TEST_F(EventCollectables, GoIntoTheConverterWhenThePointsNoLongerCount) {
    PutReady(Butter, 0, 0)->OnClick();
    EXPECT_EQ(heard, "731 gives 2 ");
    isOver = true;
    const Ref<PropLogic> butter = PutReady(Butter, 0, 0);
    butter->OnClick();
    // With the event over the tap gives no points, and as no Bowl is on the board yet it only
    // leaves a hint. Once Bowl lies there, the same Butter goes into it and its Ref reads as
    // empty.
    EXPECT_EQ(TakeHint(), "UI.WishActivity.Convertable");
    PutReady(Bowl, 2, 2);
    butter->isMaxLevel = true;
    butter->OnClick();
    Settle();
    EXPECT_FALSE(butter);
    EXPECT_FALSE(GameManager::UI->GlobalMaskPanelIsShown());
}

TEST(CollectFlights, ShareAnAmountAmongTheIcons) {
    using CollectFlights::Shares;
    // 21 flies as eight icons: 21 / 8 rounds down to 2, seven icons carry 2 and the last takes the
    // remaining 7. An amount of 3 gives three icons of 1, with no empty ones to fill up.
    EXPECT_EQ(Shares(21), (std::vector{2, 2, 2, 2, 2, 2, 2, 7}));
    EXPECT_EQ(Shares(3), (std::vector{1, 1, 1}));
    EXPECT_TRUE(Shares(0).empty());
    // These points lie on both sides of the steps: 1 and 2 give one icon, 3 to 6 two, 7 to 12
    // three, and 13 a fourth.
    const std::vector<int> points{0, 1, 2, 3, 6, 7, 10, 12, 13};
    std::vector<int> icons;
    for (const int each : points) icons.push_back(CollectFlights::ScoreIconCount(each));
    EXPECT_EQ(icons, (std::vector{0, 1, 1, 2, 2, 3, 3, 3, 4}));
}
}  // namespace
