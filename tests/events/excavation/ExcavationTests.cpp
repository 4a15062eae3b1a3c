// What only the mill cellar has: a shaft that deepens, stages of score, locked chests, dig effects.
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/SkeletonData.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "events/excavation/ExcavationActivityDigEffect.h"
#include "events/excavation/ExcavationEntrances.h"
#include "events/kit/board/EventBoardScreen.h"
#include "events/kit/board/LiveBoard.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessComponent.h"
#include "merge/props/PropLogic.h"
#include "merge/props/views/marks/LockedChestPropGuide.h"
#include "plugins/popups/PopupStep.h"
#include "tables/DataTableComponent.h"
#include "tables/tiers/DTPlayerActivityTier.h"
#include "tests/events/kit/board/SideBoardTest.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GiveTable.h"
#include "ui/forms/FormFaults.h"

namespace {
constexpr int Hammer = 601101, Stone = 601001, Chest = 601111, Key = 601110, CoinPile = 100501;

struct Excavation : testing::Test {
    BoardRun run{Cellar};
    ExcavationActivityModel& dig = Dig();

    // A failure that was ordered but not used up must not reach the next test, so the list is
    // emptied here.
    ~Excavation() override { FormFaults::FailOnce({}); }

    EventBoardScreen& Screen() const {
        return dynamic_cast<EventBoardScreen&>(*Visitor::FindShown(Cellar.screen));
    }
    // The two lists run in parallel, one entry per prop. The size has to be read before the ids
    // are moved away, hence the order of the lines.
    void Queue(std::vector<int> propIDs) {
        dig.Data.pendingItemNotYetClaimedRewardList.assign(propIDs.size(), "");
        dig.Data.pendingItemList = std::move(propIDs);
    }
};

// ---- The run

TEST_F(Excavation, TierWithoutAnInfoStartsNoRun) {
    dig.EndActivity();
    run.game.Sleep(8 * 7 * 86'400);
    // Kept to show that a start without a tier leaves the schedule unused, so that it can still
    // begin once the table is back.
    const int lastRun = dig.Data.recentScheduleID;
    // A copy and not a reference, because the next line replaces the table and the rows are needed
    // again later.
    const DTPlayerActivityTier tiers = *TableOf<DTPlayerActivityTier>();
    GiveTable(DTPlayerActivityTier());
    ExpectError("missing player tier/info");
    dig.StartActivity();
    EXPECT_TRUE(dig.Ended());
    EXPECT_EQ(dig.Data.recentScheduleID, lastRun);

    GiveTable(tiers);
    dig.StartActivity();
    EXPECT_TRUE(dig.ActivityIsNowOpen());
    EXPECT_GT(dig.Data.recentScheduleID, lastRun);
}

TEST_F(Excavation, MapShowsThePickaxesOfARunThatBeginsOnThisVisit) {
    dig.EndActivity();
    run.visitor.ComeBackAt(run.visitor.Now().AddSeconds(8 * 7 * 86'400));
    run.visitor.GoToMap();
    ASSERT_TRUE(Dig().ActivityIsNowOpen());
    const auto* entrance = Scene::Root().FindBeneath<ExcavationActivityMapTopEntrance>();
    ASSERT_TRUE(entrance);
    EXPECT_TRUE(entrance->redPointObj->IsActive());
    EXPECT_EQ(entrance->redPointNumText->GetText(), "3");
}

TEST_F(Excavation, AfterTheLastSecondNeitherItsAnnouncementNorItsBoardOpens) {
    run.game.Sleep(static_cast<double>(dig.EndTime() - TimeUtil::GetRecentTimeStampInSeconds()));
    // Asks for both forms under the global mask. A form that refuses to open must also lift the
    // mask, or the player would be left unable to touch anything. The check runs on the board and
    // again on the map.
    const auto expectNothingOpens = [&] {
        for (const char* form : {"ExcavationActivityReadyPanel", "ExcavationActivityMainMenu"}) {
            GameManager::UI->ShowUIFormWithGlobalMask(form);
            run.game.Pass(1);
            EXPECT_FALSE(Visitor::FindShown(form));
            EXPECT_FALSE(Screens::IsMasked()) << form;
        }
    };
    dig.EndActivity();
    expectNothingOpens();
    run.ExpectTheMainBoardUnharmed();
    run.visitor.GoToMap();
    expectNothingOpens();
}

TEST_F(Excavation, OtherPopupsOfTheMapFollowWhenTheBoardIsClosed) {
    bool hasFollowed = false;
    run.visitor.GoToMap();
    ProcessManager& steps = *GameManager::Process;
    // The panel is registered with 2 and the follower with 1, and the panel comes first. Its step
    // has to last through the board that it opens, so the follower may not run until that board is
    // closed.
    steps.Register(ProcessType::ExcavationStartPopup, 2, [] {
        PopupStep::Show(PopupStep::Begin(ProcessType::ExcavationStartPopup),
                        "ExcavationActivityReadyPanel");
    });
    steps.Register(ProcessType::ExcavationEndPopup, 1, Always([&hasFollowed] {
                       const StepLease step = PopupStep::Begin(ProcessType::ExcavationEndPopup);
                       hasFollowed = true;
                   }));
    steps.ExecuteProcess();
    ASSERT_TRUE(run.visitor.SettleUntil("ExcavationActivityReadyPanel"));
    // The first load of the board fails, which must leave the panel open so that the button can be
    // tapped again. The failure is then used up and the second tap succeeds.
    FormFaults::FailOnce({Cellar.screen});
    run.visitor.Tap("goButton");
    run.game.Pass(1);
    EXPECT_TRUE(Visitor::FindShown("ExcavationActivityReadyPanel")) << "the board failed to load";
    run.visitor.Tap("goButton");
    run.player.WaitForRest();
    EXPECT_FALSE(hasFollowed);
    run.game.Back();
    run.game.Pass(1);
    EXPECT_TRUE(hasFollowed);
}

TEST_F(Excavation, OrderBarCountsNewPickaxesWhenTheyLandAndUsedOnesAtOnce) {
    const auto& unit = *Scene::Root().FindBeneath<ExcavationActivityMergeBarUnit>();
    // The run begins with 3 pickaxes. Raising them to 5 still shows 3 after 0.2 seconds, while
    // they fly, and 5 after 1.7. Going down to 2 shows at once, since nothing has to land.
    const struct {
        int pickaxes;
        const char *atOnce, *later;
    } changes[] = {{5, "3", "5"}, {2, "2", "2"}};
    for (const auto& change : changes) {
        dig.SetPickaxeNum(change.pickaxes);
        run.game.Pass(0.2);
        EXPECT_EQ(unit.redPointText->GetText(), change.atOnce);
        run.game.Pass(1.5);
        EXPECT_EQ(unit.redPointText->GetText(), change.later);
    }
}

// ---- The board

TEST_F(Excavation, StoryThatFailsToLoadLeavesTheBoardPlayableAndIsToldAtTheNextOpening) {
    // Fails the story on the first visit. The board must accept touches all the same, and the
    // story stays marked as untold, so the second visit shows it.
    FormFaults::FailOnce({"MergeStoryPanel"});
    run.player.Enter();
    EXPECT_FALSE(Screen().IsStoryFinished());
    run.ExpectTouchesMove(Hammer);
    run.visitor.GoToBoard();
    run.player.Enter();
    EXPECT_TRUE(Screen().IsStoryFinished());
}

TEST_F(Excavation, StageWonWhileTheBoardIsClosedIsShownAtItsOpening) {
    run.visitor.Credit({MergeItemDataType::Item, 6101, 25});
    // Crediting adds the score but leaves the stage alone; opening the board is what advances it.
    // The first stage takes 20 of the 25, so 5 remain.
    EXPECT_EQ(dig.Data.stage, 0);
    run.player.Enter();
    EXPECT_EQ(dig.Data.stage, 1);
    EXPECT_EQ(dig.Data.score, 5);
    run.ExpectTouchesMove(Hammer);
}

TEST_F(Excavation, ShaftSinksOnlyAsFarAsItHasRowsAndNoStoneLeavesTheBoard) {
    // The board starts with row 8 at the bottom, and the stone in row 6 rises by as many rows as
    // the shaft sinks. A target of 11 lifts it by 3, to row 3. Where the table ends at 10 or 8,
    // the bottom stops there. A target of 30 is held at 14, because 6 rows bring the stone to row
    // 0 and one more would push it off.
    const struct {
        const char* table;
        int targetOfRow6, lastRow, bottomRow;
    } cases[] = {{"has all rows", 11, 44, 11},
                 {"ends early", 11, 10, 10},
                 {"ends below the board", 11, 8, 8},
                 {"names a target beyond the board", 30, 44, 14}};
    // Copied once in full, because the cases cut rows from it and each must begin with the whole
    // table.
    const DTExcavationActivity whole = *TableOf<DTExcavationActivity>();
    for (const auto& each : cases) {
        SCOPED_TRACE(each.table);
        DTExcavationActivity table = whole;
        auto& rows = table.layoutRows;
        std::erase_if(rows, [&](const auto& row) { return row.row > each.lastRow; });
        for (auto& row : rows)
            if (row.row == 6) row.targetRow = each.targetOfRow6;
        GiveTable(std::move(table));
        dig.SetSaveDataString("");
        run.player.Enter();
        // Putting 0 empties a square. The six rows above the stone must be free, or there would be
        // no room for the shaft to sink.
        for (int row = 0; row < 6; ++row)
            for (int column = 0; column < 6; ++column) MainBoard::Put(run.game, 0, row, column);
        MainBoard::Put(run.game, Hammer, 0, 0);
        const Ref<PropLogic> stone = MainBoard::Put(run.game, Stone, 6, 0);
        GameManager::Event->Fire(CommonEventType::ExcavationBoardTryMoveDownGenerate);
        run.game.Pass(1);
        run.player.WaitForRest();
        EXPECT_EQ(dig.Data.currentBottomRow, each.bottomRow);
        ASSERT_TRUE(stone);
        EXPECT_EQ(stone->GetSquare()->row, 6 - (each.bottomRow - 8));

        // Leaving and entering again reads the board back from its saved form, so equal text shows
        // that the sunken rows were saved with their props.
        const std::string board = MainBoard::Text();
        run.visitor.GoToBoard();
        run.player.Enter();
        EXPECT_EQ(MainBoard::Text(), board);
        run.visitor.GoToBoard();
    }
}

TEST_F(Excavation, PickaxesInviteNobodyOnceTheLastStoneAtTheBottomIsGone) {
    DTExcavationActivity table = *TableOf<DTExcavationActivity>();
    // With row 8 as the deepest, the shaft cannot sink further and bring up new stones.
    std::erase_if(table.layoutRows, [](const auto& row) { return row.row > 8; });
    GiveTable(std::move(table));
    dig.Data.pickaxeNum = 5;
    dig.SetSaveDataString("");
    // The first pass leaves one stone on the board, the second puts 0 there and so leaves none.
    // Five pickaxes are owned both times, yet the second pass must count none to use.
    for (const int lastStone : {Stone, 0}) {
        run.player.Enter();
        MainBoard::Clear(run.game);
        MainBoard::Put(run.game, Hammer, 0, 0);
        MainBoard::Put(run.game, lastStone, 6, 0);
        run.visitor.GoToBoard();
        EXPECT_EQ(dig.PickaxesToUse(), lastStone ? 5 : 0);
    }
}

TEST_F(Excavation, ChestThatComesBackShowsItsKeyOnceItHasLanded) {
    Queue({Chest});
    run.player.Enter();
    MainBoard::Clear(run.game);
    MainBoard::Put(run.game, Key, 0, 0);
    // Searches again at each call, since the guide may not exist before the chest is on the board.
    // A missing guide counts as not asking.
    const auto isAsking = [] {
        const auto* guide = Scene::Root().FindBeneath<LockedChestPropGuide>();
        return guide && guide->IsBubbleShowing();
    };
    run.visitor.Tap("bubbleButton");
    // The chest is still flying after 0.2 seconds, so its bubble would hang over an empty place.
    // After 0.7 it has landed beside the key.
    run.game.Pass(0.2);
    EXPECT_FALSE(isAsking());
    run.game.Pass(0.5);
    EXPECT_TRUE(isAsking());
}

TEST_F(Excavation, BubbleThatHoldsNothingDoesNotBlockTheQueue) {
    Queue({CoinPile, DropQueue::Bubble});
    run.player.Enter();
    MainBoard::Clear(run.game);
    // Two entries wait, so two taps are needed. The second entry is a bubble whose reward text was
    // left empty by Queue; it has to leave the queue although it puts nothing on the board.
    for (int taps = 0; taps < 2; ++taps) {
        run.visitor.Tap("bubbleButton");
        run.game.Pass(1);
    }
    EXPECT_TRUE(LiveBoard::FindFree(CoinPile));
    EXPECT_EQ(dig.GetNewPropNum(), 0);
}

TEST_F(Excavation, IdlePlayerWithPickaxesSeesTheFreeStonesGlowUntilTheNextTouch) {
    run.player.Enter();
    MainBoard::Clear(run.game);
    MainBoard::Put(run.game, Stone, 7, 0);
    // This stone is put with an extra 1014 and is not free, so just one of the two may glow.
    MainBoard::Put(run.game, Stone, 7, 1, 1014);
    const auto glowing = [] {
        return std::ranges::count_if(
            Scene::Root().FindAllBeneath<Skeleton>(), [](const Skeleton* figure) {
                return figure->address == "mineral-hint" && figure->GetObject().IsActive();
            });
    };
    run.game.Pass(3.2);
    EXPECT_EQ(glowing(), 1);
    run.game.Tap({20, 20});
    EXPECT_EQ(glowing(), 0);
    // The same idle time passes again, so the missing glow is due to the pickaxes and not to the
    // touch.
    dig.SetPickaxeNum(0);
    run.game.Pass(3.2);
    EXPECT_EQ(glowing(), 0);
}

// ---- The effect of a skin

TEST_F(Excavation, SandFliesAtEachSignOfTheShovelAndABusyShovelSkipsTheDig) {
    SceneObject& object = SceneObject::Create("dig");
    auto& effect = object.Add<BeachDigEffect>();
    auto& shovel = SceneObject::Create("shovel", &object).Add<Skeleton>();
    std::vector<SkeletonData::Fault> faults;
    // The clip lasts 1.5 seconds and throws sand at 0.2 and at 1. The checks follow from that:
    // sand is seen at 0.4, has settled by 0.8, flies again at 1.2, and by 1.7 the clip is over and
    // the shovel hidden. The second dig comes at 0.4, while the shovel is busy, so it stays at 0.1
    // and does not start the clip afresh.
    shovel.SetData(SkeletonData::Read(
        "figure 10x10\nclip idle 1.5\n  event effect 0.2\n  event effect 1\n", faults));
    effect.shovelSkeletons = {&shovel};
    auto& sand = SceneObject::Create("sand", &object).Add<Particles>();
    effect.sandEffects = {&sand};
    // Called after the shovel and sand lists are filled, so that the effect finds its parts when
    // it sets itself up.
    effect.OnInit();

    const auto isSeen = [](const Component& part) { return part.GetObject().IsActiveSelf(); };
    effect.PlayDigAnim({0.1f, 0.1f});
    run.game.Pass(0.4);
    EXPECT_TRUE(isSeen(sand));
    effect.PlayDigAnim({0.3f, 0.3f});
    EXPECT_NEAR(shovel.GetTransform().GetPosition().x, 0.1f, 1e-4f);
    run.game.Pass(0.4);
    EXPECT_FALSE(isSeen(sand));
    run.game.Pass(0.4);
    EXPECT_TRUE(isSeen(sand));
    run.game.Pass(0.5);
    EXPECT_FALSE(isSeen(shovel));
    object.Destroy();
}
}  // namespace
