// A new player's first evening with the real game, from the splash on and by touch alone. What a
// player would get only days later comes as a present, the way all rewards do.
#include <sstream>

#include "engine/draw/Text.h"
#include "guide/hints/WeakHintMenu.h"
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/storage/MergeStorageMenu.h"
#include "merge/inventory/storage/board/MergeStorageChessBoard.h"
#include "merge/inventory/storage/board/MergeStoragePropsManager.h"
#include "merge/orders/MergeTaskComponent.h"
#include "rewards/RewardManager.h"
#include "rewards/popups/MergeNoEnergyMenu.h"
#include "tests/harness/EagerPlayer.h"
#include "tests/merge/PlayTest.h"
#include "ui/bars/PlayerLevelBarManager.h"
#include "ui/buttons/DelayButton.h"

namespace {
// A plain enum, so the names pass as the int IDs that Find and Win take.
enum Id {
    Wheat = 101580,
    OvenPart = 101653,
    Bun = 200036,
    ExtraTaps = 102201,
    Stopwatch = 102255,
    Hourglass = 102258,
    Camera = 102261,
    Wand = 102271,
    Scissors = 102354,
    Potion = 102451,
    Joker = 100777,
    Battery = 100774
};

struct Place {
    int row, column;
    bool operator==(const Place&) const = default;
};
// Rows count from the top and columns from the left, both from zero, as in the pictures below:
// nine rows of seven squares.
constexpr Place FirstBasket{5, 4}, SecondBasket{4, 1}, Oven{4, 2};
// A square for each level of bread, away from all boxes.
constexpr Place Shelf[] = {{4, 3}, {4, 4}, {3, 4}, {3, 3}, {5, 3}, {6, 3}, {6, 4}};

// Listens from before the game starts.
struct WithoutErrors : Living {
    WithoutErrors() {
        EngineLog::Heard().Add(On(this, [](LogLevel level, std::string line) {
            // Marks the test as failed without stopping it. The story then ends after the running
            // chapter.
            if (level == LogLevel::Error) ADD_FAILURE() << "logged: " << line;
        }));
    }
};

// The order of the bases matters: the listener is built first and so hears the errors of the start
// that PlayTest makes. The player comes last, as it needs the game.
struct NewPlayer : WithoutErrors, PlayTest {
    EagerPlayer player{game};
};

// The helpers act through the finger and read the outcome from the board. The chapters build on
// one another: each relies on the exact board, energy and coins that the chapters before it have
// left.
struct FirstEvening : NewPlayer {
    void Tap(Place square) {
        game.Tap(PointOf(square.row, square.column));
        game.Pass(0.7);
    }
    void Tap(const std::string& button) {
        game.TapOn(button);
        Settle();
    }
    // The first tap on a prop selects it and the next one sets it to work. A prop that is already
    // selected gets just one tap, or a basket would give twice.
    void Use(Place square) {
        if (!On(square).IsSelected()) Tap(square);
        Tap(square);
    }
    void Drag(Place from, Place to) {
        // A bread may already lie where it should go. Then there is no drag, but the time passes
        // all the same.
        if (from != to) game.Drag(PointOf(from.row, from.column), PointOf(to.row, to.column), 0.1);
        game.Pass(0.5);
    }
    // Does not check whether the storage took the prop. When it is full the prop comes back to the
    // board, which a later chapter counts on.
    void PutAway(Place square) {
        game.Drag(PointOf(square.row, square.column),
                  GameRun::PointOf(Form().storageButton->GetObject()));
        Settle();
    }
    void Serve(int orderId) {
        player.Serve(orderId);
        player.GetBackToTheBoard();
    }

    // Taps the basket and answers where the wheat has landed.
    Place Harvest(Place basket) {
        // Other wheat may already lie on the board, so the new one is found by comparing the
        // places before and after the tap.
        const std::vector<Place> before = Find(Wheat);
        Use(basket);
        for (const Place wheat : Find(Wheat))
            if (!std::ranges::count(before, wheat)) return wheat;
        throw std::runtime_error("the basket gives nothing" + MainBoard::Picture());
    }
    // Wheat goes onto the shelf, and whatever finds its twin there moves up. So the shelf counts
    // the wheat in binary.
    void Bake(Place basket, int taps) {
        // On an empty shelf the first wheat stays on the first square. The second merges with it
        // there and the Bread_2 moves on to the second square. The third fills the first square
        // again, and the fourth climbs through both merges to the third. Seven squares hold up to
        // 127 wheat.
        while (taps-- > 0) {
            Place bread = Harvest(basket);
            for (const Place board : Shelf) {
                // Has to be asked before the drag, because afterwards the square is filled in
                // either case. If the bread landed on this very square it does not count as its
                // own twin.
                const bool merges = board != bread && PropAt(board.row, board.column);
                // Drags from the old place while bread already takes the new one, from where the
                // next round goes on.
                Drag(std::exchange(bread, board), board);
                if (!merges) break;
            }
        }
    }
    // Returns where it lies after a tap on the reward area.
    Place Win(int propId) {
        RewardManager& rewards = RewardManager::Instance();
        rewards.AddNeedGetReward(MergeItemData::FromSinglePropID(propId), "Present");
        rewards.ShowNeedGetRewards(RewardPanelType::None, true);
        game.Pass(3);
        // The present now waits in the reward area and not on the board, so this list holds only
        // older props of the same kind.
        const std::vector<Place> before = Find(propId);
        player.TakeWaitingProp();
        player.GetBackToTheBoard();
        for (const Place square : Find(propId))
            if (!std::ranges::count(before, square)) return square;
        throw std::runtime_error("the present does not come" + MainBoard::Picture());
    }

    // Gives a reference that a restart makes stale, so the chapters ask again each time. An empty
    // square throws with a picture of the board, which also ends the story.
    static PropLogic& On(Place square) {
        if (PropLogic* prop = At(square.row, square.column).GetFilledProp()) return *prop;
        throw std::runtime_error("the square is empty" + MainBoard::Picture());
    }
    static std::vector<Place> Find(int propId) {
        std::vector<Place> found;
        for (auto& prop : Board().GetPropListOnChessboard(propId, true))
            found.push_back({prop->GetSquare()->row, prop->GetSquare()->col});
        return found;
    }
    // Splits at any white space, so the columns of a picture can be aligned freely and line breaks
    // do not matter.
    static std::vector<std::string> Words(const std::string& picture) {
        std::istringstream words(picture);
        return {std::istream_iterator<std::string>(words), {}};
    }
    static testing::AssertionResult BoardIs(const std::string& picture) {
        if (Words(picture) == Words(MainBoard::Picture())) return testing::AssertionSuccess();
        return testing::AssertionFailure() << "the board is" << MainBoard::Picture();
    }
    void QuitAndComeBack() {
        const std::string picture = MainBoard::Picture();
        Restart();
        EXPECT_TRUE(BoardIs(picture)) << "but was" << picture;
    }

    // ---- The chapters

    void TheFirstBoard() {
        player.TakeWaitingProp();
        player.TakeWaitingProp();
        // A box or a cloud closes its square, a dot is an empty one, and # marks a prop still held
        // in a web.
        EXPECT_TRUE(BoardIs(R"(
            cloud cloud box   box           box           cloud          cloud
            cloud cloud cloud cloud         cloud         cloud          cloud
            box   box   cloud cloud         cloud         box            box
            box   box   .     BreadMaker_1  .             #FlowerMaker_1 #FlowerMaker_2
            box   cloud .     BreadMaker_1  .             box            #FlowerMaker_3
            box   box   .     #BreadMaker_2 #BreadMaker_3 box            box
            box   box   box   box           box           box            box
            box   box   box   box           box           box            box
            box   cloud cloud box           cloud         cloud          cloud)"));
    }

    // Each merge frees the twin from its web and opens the boxes beside it.
    void ThreeMergesMakeABasket() {
        // BreadMaker_1 meets its twin one square below and becomes a 2. That goes onto the webbed
        // 2 at {5, 3} and becomes a 3, and the webbed 3 beside it makes the BreadMaker_4, the
        // first basket.
        Drag({3, 3}, {4, 3});
        Drag({4, 3}, {5, 3});
        Drag({5, 3}, FirstBasket);
        player.GetBackToTheBoard();
        EXPECT_TRUE(BoardIs(R"(
            cloud cloud box   box      box          cloud          cloud
            cloud cloud cloud cloud    cloud        cloud          cloud
            box   box   cloud cloud    cloud        box            box
            box   box   .     .        .            #FlowerMaker_1 #FlowerMaker_2
            box   cloud .     .        .            box            #FlowerMaker_3
            box   box   .     .        BreadMaker_4 #Bread_2       box
            box   box   box   #Bread_1 #Bread_1     box            box
            box   box   box   box      box          box            box
            box   cloud cloud box      cloud        cloud          cloud)"));
    }

    void ThreeOrdersBringTheSecondLevel() {
        // The wheat lands on the webbed Bread_1 and makes the Bread_2 for the first order.
        Drag(Harvest(FirstBasket), {6, 3});
        Serve(10301);
        Drag(Harvest(FirstBasket), {6, 4});
        // Two merges in a row: the wheat and the other webbed Bread_1 make a Bread_2, which then
        // meets the webbed Bread_2 at {5, 5}.
        Drag({6, 4}, {5, 5});
        Serve(10302);
        Bake(FirstBasket, 2);
        // Two wheat made a Bread_2 on the second shelf square. It merges at {6, 2} and again at
        // {6, 5}, and so grows to a Bread_4 for the third order. These merges also open the boxes
        // in the row below.
        Drag(Shelf[1], {6, 2});
        Drag({6, 2}, {6, 5});
        // The storage is still hidden here and appears with the second level, which the next order
        // brings.
        EXPECT_FALSE(Form().storageButton->IsActive());
        Serve(10303);

        EXPECT_EQ(Form().playerLevelBar->playerLevelText->GetText(), "2");
        EXPECT_TRUE(Form().storageButton->IsActive());
        // One sum for each of the three orders.
        EXPECT_EQ(Player().GetCurCoin(), 9 + 16 + 27);
        // The basket was tapped four times, once for each of the first two orders and twice for
        // the third, at one energy a tap. 20 have come on top.
        EXPECT_EQ(Player().GetCurEnergy(), 100 - 4 + 20);
        EXPECT_TRUE(BoardIs(R"(
            cloud cloud        box      box     box          cloud          cloud
            cloud cloud        cloud    cloud   cloud        cloud          cloud
            box   box          cloud    cloud   cloud        box            box
            box   box          .        .       .            #FlowerMaker_1 #FlowerMaker_2
            box   BreadMaker_4 .        .       .            #Flower_2      #FlowerMaker_3
            box   box          .        .       BreadMaker_4 .              #Drink_3
            box   #Bread_4     .        .       .            .              #Flower_3
            box   box          #Bread_4 #Farm_2 #Bread_4     #Flower_3      box
            box   cloud        cloud    box     cloud        cloud          cloud)"));
        QuitAndComeBack();
    }

    // It held 60, and 56 are left: 8 + 16 + 32.
    void TheBasketRunsDryAndFillsAgain() {
        Bake(FirstBasket, 56);
        // One tap more than the basket holds. The picture shows that it gives nothing.
        Use(FirstBasket);
        // Bread of level n is worth 2 to the power of n - 1 wheat, so 8, 16 and 32 are a Bread_4,
        // a Bread_5 and a Bread_6.
        EXPECT_TRUE(BoardIs(R"(
            cloud cloud        box      box     box          cloud          cloud
            cloud cloud        cloud    cloud   cloud        cloud          cloud
            box   box          cloud    cloud   cloud        box            box
            box   box          .        Bread_4 .            #FlowerMaker_1 #FlowerMaker_2
            box   BreadMaker_4 .        .       .            #Flower_2      #FlowerMaker_3
            box   box          .        Bread_5 BreadMaker_4 .              #Drink_3
            box   #Bread_4     .        Bread_6 .            .              #Flower_3
            box   box          #Bread_4 #Farm_2 #Bread_4     #Flower_3      box
            box   cloud        cloud    box     cloud        cloud          cloud)"));
        QuitAndComeBack();
        EXPECT_FALSE(On(FirstBasket).CanGenerate());
        // Waits as long as the basket itself says, and a second more. It fills up to 40, not to
        // the 60 it held at first.
        game.Pass(On(FirstBasket).GetRestRestoreManualPropTime() + 1);
        EXPECT_EQ(On(FirstBasket).curManualCapacity, 40);
    }

    // 56 + 60 + 1 wheat are 1 + 4 + 16 + 32 + 64.
    void ToolsHurryTheSecondBasket() {
        // Empties the second basket completely, so that the stopwatch has something to do. The
        // shelf then holds 116 wheat: 4 + 16 + 32 + 64.
        Bake(SecondBasket, 60);
        EXPECT_FALSE(On(SecondBasket).CanGenerate());
        Drag(Win(Stopwatch), SecondBasket);
        player.GetBackToTheBoard();
        EXPECT_EQ(On(SecondBasket).curManualCapacity, 40);

        // Takes one from the full basket. Without this tap the 40 below would hold even if the
        // hourglass did nothing. It also puts the single Bread_1 on the shelf.
        Bake(SecondBasket, 1);
        Use(Win(Hourglass));
        player.GetBackToTheBoard();
        EXPECT_EQ(On(SecondBasket).curManualCapacity, 40);
        EXPECT_TRUE(BoardIs(R"(
            cloud cloud        box      box     box          cloud          cloud
            cloud cloud        cloud    cloud   cloud        cloud          cloud
            box   box          cloud    cloud   cloud        box            box
            box   box          .        .       Bread_3      #FlowerMaker_1 #FlowerMaker_2
            box   BreadMaker_4 .        Bread_1 .            #Flower_2      #FlowerMaker_3
            box   box          .        Bread_5 BreadMaker_4 .              #Drink_3
            box   #Bread_4     .        Bread_6 Bread_7      .              #Flower_3
            box   box          #Bread_4 #Farm_2 #Bread_4     #Flower_3      box
            box   cloud        cloud    box     cloud        cloud          cloud)"));
    }

    void EnergyRunsOutAndABatteryHelps() {
        game.Pass(2);  // so that no energy comes back just as the last is spent
        while (Player().GetEnergy() > 0) {
            // The wheat is selected and deleted at once, so the board stays as it was and does not
            // fill up while the energy is spent.
            Tap(Harvest(FirstBasket));
            Tap("deleteButton");
        }
        const std::string picture = MainBoard::Picture();
        // Without energy the basket gives nothing and a menu comes up instead. The picture taken
        // before proves that the board is unchanged.
        Use(FirstBasket);
        EXPECT_TRUE(GameManager::UI->IsShown<MergeNoEnergyMenu>());
        player.GetBackToTheBoard();
        EXPECT_TRUE(BoardIs(picture));

        // Moved to a fixed square, because the later pictures show it there wherever the present
        // has landed.
        Drag(Win(Battery), {5, 5});
        Use({5, 5});
        game.Pass(3);
        Tap("claimBtn");
        EXPECT_NEAR(Player().GetEnergy(), 50, 1);  // one may have come back by itself
    }

    void ToolsAddTaps() {
        // This tool is dropped on the basket it should help, and adds 8 taps.
        Drag(Win(ExtraTaps), FirstBasket);
        player.GetBackToTheBoard();
        EXPECT_EQ(On(FirstBasket).extraManualCapacity, 8);
        Use(Win(Wand));
        player.GetBackToTheBoard();
        QuitAndComeBack();
        // Asked after a restart, so the taps are saved too. The wand adds 12, and the sum leaves
        // open which basket got them.
        EXPECT_EQ(On(FirstBasket).extraManualCapacity + On(SecondBasket).extraManualCapacity,
                  8 + 12);
    }

    // The oven's merge opens no box: it has none above, below or beside it.
    void ABunBakesWhileTheGameIsGone() {
        // The first part is laid on the empty oven square and the second merges with it there,
        // which gives the Oven_4 of the picture.
        Drag(Win(OvenPart), Oven);
        Drag(Win(OvenPart), Oven);
        player.GetBackToTheBoard();
        // The Bread_1 from the first shelf square goes into the oven as what is baked, so that
        // square is empty in the picture.
        Drag(Shelf[0], Oven);
        Settle();
        Tap("startCookButton");
        EXPECT_TRUE(On(Oven).IsCookingOrCookingFinished());

        // This way of ending the game leads around the helper, so the board has to be opened by
        // hand. The bun is not done yet, which shows that the restart did not finish it.
        game.KillAndRestart();
        OpenBoard();
        EXPECT_FALSE(On(Oven).CookingIsFinished());
        // The minute passes while the game sleeps, and must count for the oven.
        game.Sleep(60);
        Use(Oven);
        Settle();
        // The bun comes out on some free square and is moved to a known one. If none came, at()
        // throws.
        Drag(Find(Bun).at(0), {5, 2});
        EXPECT_TRUE(BoardIs(R"(
            cloud cloud        box      box     box          cloud          cloud
            cloud cloud        cloud    cloud   cloud        cloud          cloud
            box   box          cloud    cloud   cloud        box            box
            box   box          .        .       Bread_3      #FlowerMaker_1 #FlowerMaker_2
            box   BreadMaker_4 Oven_4   .       .            #Flower_2      #FlowerMaker_3
            box   box          Dish_Bun Bread_5 BreadMaker_4 Battery_2      #Drink_3
            box   #Bread_4     .        Bread_6 Bread_7      .              #Flower_3
            box   box          #Bread_4 #Farm_2 #Bread_4     #Flower_3      box
            box   cloud        cloud    box     cloud        cloud          cloud)"));
    }

    // The scissors cut the two breads of the next order. The bun is wheat again, the copy of the
    // Bread_5 lands above it, and the joker makes a Bread_6 of the original.
    void ToolsChangeProps() {
        const auto useOn = [this](int tool, Place target) {
            Drag(Win(tool), target);
            Settle();
            // The camera works as soon as it is dropped. The other tools used here ask first.
            if (tool != Camera) Tap("confirmButton");
            player.GetBackToTheBoard();
        };
        useOn(Scissors, Shelf[2]);
        Serve(10401);
        useOn(Potion, {5, 2});
        useOn(Camera, Shelf[4]);
        useOn(Joker, Shelf[4]);
        EXPECT_TRUE(BoardIs(R"(
            cloud cloud        box      box     box          cloud          cloud
            cloud cloud        cloud    cloud   cloud        cloud          cloud
            box   box          cloud    cloud   cloud        box            box
            box   box          .        .       .            #FlowerMaker_1 #FlowerMaker_2
            box   BreadMaker_4 Oven_4   Bread_5 .            #Flower_2      #FlowerMaker_3
            box   box          Bread_1  Bread_6 BreadMaker_4 Battery_2      #Drink_3
            box   #Bread_4     .        Bread_6 Bread_7      .              #Flower_3
            box   box          #Bread_4 #Farm_2 #Bread_4     #Flower_3      box
            box   cloud        cloud    box     cloud        cloud          cloud)"));
    }

    // Seven fit in; the eighth, the Bread_7, comes back.
    void TheStorageIsFilled() {
        // The order matters: the second basket goes in first and so takes the first slot, from
        // which the next chapter gets it back. The Bread_7 is last and finds the storage full.
        for (const Place square :
             {SecondBasket, Oven, {4, 3}, {5, 2}, {5, 3}, {5, 5}, {6, 3}, {6, 4}})
            PutAway(square);
        EXPECT_EQ(Form().storageText->GetText(), "7/7");
        EXPECT_TRUE(BoardIs(R"(
            cloud cloud    box      box     box          cloud          cloud
            cloud cloud    cloud    cloud   cloud        cloud          cloud
            box   box      cloud    cloud   cloud        box            box
            box   box      .        .       .            #FlowerMaker_1 #FlowerMaker_2
            box   .        .        .       .            #Flower_2      #FlowerMaker_3
            box   box      .        .       BreadMaker_4 .              #Drink_3
            box   #Bread_4 .        .       Bread_7      .              #Flower_3
            box   box      #Bread_4 #Farm_2 #Bread_4     #Flower_3      box
            box   cloud    cloud    box     cloud        cloud          cloud)"));
        QuitAndComeBack();
    }

    // The basket comes out on the first free square, and two make a better one. Its merge opens the
    // box to its left. The Bread_7 is sold, taken back, and sold for good.
    void TheBasketsBecomeOne() {
        Tap("storageButton");
        const auto& storage = *GameManager::UI->GetUIForm<MergeStorageMenu>();
        // As on the board, the first tap selects and the second acts, here by taking the basket
        // out.
        for (int tap = 0; tap < 2; ++tap) {
            game.TapOn(storage.chessBoard->GetSquares().at(0)->GetObject());
            Settle();
        }
        game.Back();
        player.GetBackToTheBoard();
        // The basket from the storage lies at {3, 2}, the first empty square when the picture is
        // read row by row. Two BreadMaker_4 make a BreadMaker_5.
        Drag(FirstBasket, {3, 2});
        player.GetBackToTheBoard();

        const int coins = Player().GetCurCoin();
        // The Bread_7 has to be selected before the buttons below can sell it.
        Tap(Shelf[6]);
        for (const char* button : {"sellButton", "cancelSoldButton", "sellButton"}) Tap(button);
        QuitAndComeBack();
        // The price of 20 is counted once although the bread was sold twice, so taking it back
        // also took back the coins. The restart before shows that the second sale was saved.
        EXPECT_EQ(Player().GetCurCoin(), coins + 20);
        EXPECT_EQ(Form().storageText->GetText(), "6/7");
        EXPECT_TRUE(BoardIs(R"(
            cloud cloud    box          box     box      cloud          cloud
            cloud cloud    cloud        cloud   cloud    cloud          cloud
            box   box      cloud        cloud   cloud    box            box
            box   #Bread_4 BreadMaker_5 .       .        #FlowerMaker_1 #FlowerMaker_2
            box   .        .            .       .        #Flower_2      #FlowerMaker_3
            box   box      .            .       .        .              #Drink_3
            box   #Bread_4 .            .       .        .              #Flower_3
            box   box      #Bread_4     #Farm_2 #Bread_4 #Flower_3      box
            box   cloud    cloud        box     cloud    cloud          cloud)"));
    }
};

// One test for the whole story, since a chapter cannot run without the board of the one before it.
TEST_F(FirstEvening, FromTheFirstBoardToAFullStorage) {
    using Story = FirstEvening;
    for (const auto chapter :
         {&Story::TheFirstBoard, &Story::ThreeMergesMakeABasket,
          &Story::ThreeOrdersBringTheSecondLevel, &Story::TheBasketRunsDryAndFillsAgain,
          &Story::ToolsHurryTheSecondBasket, &Story::EnergyRunsOutAndABatteryHelps,
          &Story::ToolsAddTaps, &Story::ABunBakesWhileTheGameIsGone, &Story::ToolsChangeProps,
          &Story::TheStorageIsFilled, &Story::TheBasketsBecomeOne}) {
        (this->*chapter)();
        if (HasFailure()) return;  // each one begins where the last one ended
    }
}

TEST_F(NewPlayer, BoxesAndCloudsAnswerATapWithoutWords) {
    // In the picture of the first board {0, 2} is a box and {2, 2} is a cloud.
    for (const auto& [row, column] : {std::pair{0, 2}, {2, 2}}) {
        game.Tap(PointOf(row, column));
        game.Pass(0.3);
        EXPECT_FALSE(GameManager::UI->GetUIForm<WeakHintMenu>());
    }
}

// Without a present, a diamond or an ad.
TEST_F(NewPlayer, CanPlayTheMainLineAndWaitsLittleAtFirst) {
    player.PlayThrough(10806);
    EXPECT_LE(player.GetMinutesWaited(), 1) << "for the first dishes";
    // The second half goes on from the save, so the way to the later orders also has to survive a
    // restart.
    Restart();
    player.PlayThrough(11007);
    EXPECT_LE(player.GetMinutesWaited(), 4 * 60);
    EXPECT_EQ(Form().playerLevelBar->playerLevelText->GetText(), "8");
    EXPECT_EQ(Player().GetOrderSingleWaveRewardIndex(), 5) << "four waves are paid";
}
}  // namespace
