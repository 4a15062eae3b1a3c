// Every tool and bubble of the game's own content, by touch on the real board.
#include "ads/limits/AdsStateManager.h"
#include "engine/frame/Clock.h"
#include "merge/board/model/MergeModel.h"
#include "merge/ui/tools/BatteryActivatePanel.h"
#include "tests/harness/LoggedErrors.h"
#include "tests/merge/PlayTest.h"

namespace {
enum Id {
    Card = 102201,
    Stopwatch = 102257,
    Hourglass = 102259,
    Camera = 102263,
    Wand = 102271,
    Scissors = 102354,
    Potion = 102451,
    Joker = 100777,
    Battery = 100774,
    Generator = 101555
};

struct ToolsOnTheBoard : PlayTest {
    ToolsOnTheBoard() { ClearBoard(); }
    // Runs after each test, so a tool that puts the mask up has to take it down again by the time
    // the test ends.
    void TearDown() override { EXPECT_FALSE(GameManager::UI->GlobalMaskPanelIsShown()); }
    // A tool takes two taps on its square. Settle then lets its effect finish, so a test that
    // needs a moment in between can't use this.
    void Use(int row, int column) {
        TapSquare(row, column);
        TapSquare(row, column);
        Settle();
    }
    Ref<PropLogic> PutEmptyGenerator() {
        MergeModel::Instance().SetPropHasGenerated(Generator);  // it is not presented
        const Ref<PropLogic> generator = Put(Generator, 4, 3);
        // With no uses left, CanGenerate can turn true only through the tool under test.
        generator->curManualCapacity = 0;
        return generator;
    }
};

TEST_F(ToolsOnTheBoard, ACameraIsLetGoWhileAnotherPropStillLoads) {
    // Must exist before the camera is touched, as it gathers the errors that are logged from here
    // on.
    const LoggedErrors errors;
    const Ref<PropLogic> camera = Put(Camera, 6, 1);
    camera->OnDragStart();
    // The prop has its logic but no view yet. Nothing may settle between this line and the end of
    // the drag, or the case is gone.
    ASSERT_FALSE(Board().GenerateProp({.propId = 101582, .square = &At(4, 3)})->GetProp());
    camera->OnDragEnd(nullptr);
    EXPECT_EQ(errors.text, "");
}

TEST_F(ToolsOnTheBoard, ABatteryGoesOnChargingWhenTheGameIsKilledRightAfterItsUse) {
    constexpr int Emptied = 100775;
    Put(Battery, 4, 3);
    Use(4, 3);
    ASSERT_EQ(PropAt(4, 3)->propId, Emptied);
    EXPECT_FALSE(PropAt(4, 3)->CanGenerate());
    // The hours pass while the game is off. The battery is charged afterwards only if the start of
    // its charging was saved with its use.
    game.GetClock().Advance(5 * 3600);
    game.KillAndRestart();
    OpenBoard();
    game.Pass(1);
    ASSERT_EQ(PropAt(4, 3)->propId, Emptied);
    EXPECT_TRUE(PropAt(4, 3)->CanGenerate());
}

TEST_F(ToolsOnTheBoard, ChangeThePropThatTheyAreDroppedOn) {
    // asks tells whether the tool wants a confirmation before it works, and after is the whole
    // board once it has. The scissors turn one 101582 into two 101581, the second of which goes to
    // 3,3.
    constexpr struct {
        int tool, target;
        bool asks;
        const char* after;
    } Cases[] = {{Scissors, 101582, true, "101581 at 3,3; 101581 at 4,3"},
                 {Joker, 101581, true, "101582 at 4,3"},
                 {Potion, 200037, true, "100061 at 3,3; 101581 at 4,3"},
                 {Camera, 101582, false, "101582 at 3,3; 101582 at 4,3"}};
    for (auto& with : Cases) {
        // The board is emptied for each case, because the results of the last one would take
        // squares and show in the text.
        ClearBoard();
        Put(with.tool, 6, 1);
        Put(with.target, 4, 3);
        DragSquare(6, 1, 4, 3);
        if (with.asks) game.TapOn("confirmButton");
        Settle();
        EXPECT_EQ(Text(), with.after) << with.tool;
    }
    const std::string board = Text();
    // Only the board of the last case, the camera's, is compared after the restart.
    Restart();
    EXPECT_EQ(Text(), board);
}

TEST_F(ToolsOnTheBoard, LetAnEmptyGeneratorGiveAgain) {
    for (const int tool : {Card, Stopwatch, Hourglass, Wand}) {
        const Ref<PropLogic> generator = PutEmptyGenerator();
        const Ref<PropLogic> used = Put(tool, 6, 1);
        // The card and the stopwatch are dropped on the generator. The hourglass and the wand work
        // from their own square and find it themselves.
        if (tool == Card || tool == Stopwatch) {
            DragSquare(6, 1, 4, 3);
        } else {
            Use(6, 1);
        }
        Settle();
        // The reference is empty once the prop is gone, which shows that the tool was spent.
        EXPECT_FALSE(used) << tool;
        EXPECT_TRUE(generator->CanGenerate()) << tool;
    }
}

TEST_F(ToolsOnTheBoard, AnHourglassIsKeptWhereNoGeneratorRests) {
    MergeModel::Instance().SetPropHasGenerated(Generator);
    Put(Generator, 4, 3);
    const Ref<PropLogic> hourglass = Put(Hourglass, 6, 1);
    // The generator still has its uses, so there is no wait to shorten and the hourglass must not
    // be spent.
    Use(6, 1);
    EXPECT_TRUE(hourglass);
}

TEST_F(ToolsOnTheBoard, WhoeverQuitsMeanwhileHasTheToolOrWhatItGave) {
    for (const int tool : {Hourglass, Wand}) {
        std::set<bool> outcomes;
        // The game is quit at several moments of the tool's effect. Either the tool is gone and
        // the generator gives, or neither has happened; a mix would mean a loss or a gain for the
        // player.
        for (const double seconds : {0.4, 0.9, 1.1, 1.4}) {
            PutEmptyGenerator();
            Put(tool, 6, 1);
            TapSquare(6, 1);
            game.Tap(PointOf(6, 1));
            game.Pass(seconds);
            Restart();
            const bool isSpent = !PropAt(6, 1);
            EXPECT_EQ(PropAt(4, 3)->CanGenerate(), isSpent) << tool << " after " << seconds;
            outcomes.insert(isSpent);
        }
        // Both outcomes must occur, so the moments have to lie on both sides of the point where
        // the tool is spent. If the length of the effect changes, they must change too.
        EXPECT_EQ(outcomes.size(), 2u) << tool;
    }
}

TEST_F(ToolsOnTheBoard, ToolsWithoutLevelsHaveNoCrown) {
    for (const int tool : {Scissors, Potion, Joker}) EXPECT_FALSE(Put(tool, 4, 3)->isMaxLevel);
    EXPECT_TRUE(Put(Camera, 4, 3)->isMaxLevel);
}

TEST_F(ToolsOnTheBoard, TwoSaucersMakeABowlThatBecomesItsSalad) {
    constexpr int Saucer = 100050, Herbs = 100061, Cherries = 100037;
    int column = 0;
    // The saucers land in columns 0 and 1, the herbs in 2 and the cherries in 3, where the drags
    // below look for them.
    for (const int prop : {Saucer, Saucer, Herbs, Cherries}) Put(prop, 4, column++);
    DragSquare(4, 1, 4, 0);
    // The presentation has to be closed first, or the drags that fill the bowl would not reach the
    // board.
    game.TapOn("confirmBtn");  // the new bowl is presented
    Settle();
    for (const int from : {2, 3}) DragSquare(4, from, 4, 0);
    ASSERT_EQ(Text(), "100051 at 4,0");
    PropAt(4, 0)->StartCooking();
    game.Sleep(60);
    // The dish is done after the sleep, and using the bowl leaves the salad in its place.
    Use(4, 0);
    EXPECT_EQ(Text(), "200041 at 4,0");
}

TEST_F(ToolsOnTheBoard, ABatterysEnergyReachesItsCounter) {
    const int energy = Player().GetCurEnergy();
    Put(Battery, 4, 3);
    Use(4, 3);
    game.TapOn("claimBtn");
    game.Pass(0.3);
    EXPECT_FALSE(GameManager::UI->IsShown<BatteryActivatePanel>());
    // The panel is already closed but the counter hasn't moved: the 50 arrive only after the
    // flight, within the next two seconds.
    EXPECT_EQ(Player().GetCurEnergy(), energy);
    game.Pass(2);
    EXPECT_EQ(Player().GetCurEnergy(), energy + 50);
    EXPECT_EQ(Text(), "100775 at 4,3");
}

TEST_F(ToolsOnTheBoard, ABubbleIsBoughtBrokenOrLeftToBurst) {
    // The loop below uses up the free bubbles, so that the first one has to be bought with
    // diamonds.
    constexpr int Baguette = 101584, Price = 3;
    while (AdsStateManager::CanGetFreeBubble()) AdsStateManager::RecordGetFreeBubbleOne();
    for (const int column : {1, 3, 5})
        Board().GenerateBubbleProp({.propId = Baguette, .square = &At(4, column)}, false, Price);
    Settle();
    const int diamonds = Player().GetDiamondNum();
    Use(4, 1);
    game.TapOn("buyTheBubbleButton_Discount");
    Settle();
    EXPECT_EQ(Player().GetDiamondNum(), diamonds - Price);

    TapSquare(4, 3);
    // The first button only asks, and the second one breaks the bubble.
    game.TapOn("breakBubbleButton");
    Settle();
    game.TapOn("breakTheBubbleButton");
    Settle();
    // The text doesn't tell a bubble from a free prop: 101584 at 4,1 is bought, the one at 4,5 is
    // still in its bubble. After a minute only the latter has become 100500.
    EXPECT_EQ(Text(), "101584 at 4,1; 100500 at 4,3; 101584 at 4,5");
    game.Sleep(60);
    Settle();
    EXPECT_EQ(Text(), "101584 at 4,1; 100500 at 4,3; 100500 at 4,5");
}
}  // namespace
