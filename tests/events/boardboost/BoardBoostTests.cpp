/*
 * Tests a timed boost that a merge can trigger on a board and that pays when a target level is
 * reached. A host registered by the fixture answers the model's questions about the board, the end
 * of the event and what the player holds. MergeTo performs a real merge, which starts the boost or
 * moves it forward. The tests then let time pass to check the limit, the rest periods and the
 * daily number of starts, and open the panel and the progress bar over the same model.
 */
#include "engine/assets/Assets.h"
#include "engine/scene/Scene.h"
#include "events/boardboost/SmallBoardBoostV2Attachments.h"
#include "events/boardboost/SmallBoardBoostV2CommonBehaviour.h"
#include "events/boardboost/SmallBoardBoostV2MainPanel.h"
#include "events/boardboost/SmallBoardBoostV2Model.h"
#include "framework/core/TimeUtil.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "tables/props/DTMergePropData.h"
#include "tests/harness/GiveTable.h"
#include "tests/harness/Screens.h"
#include "tests/harness/Visitor.h"
#include "tests/merge/PlayTest.h"

namespace {
constexpr int Level1 = 101580;  // of a chain of the main board, which hosts the boost here
constexpr int Group = 9;

int Series() {
    return TableOf<DTMergePropData>()->GetDataRow(Level1)->Series;
}

struct Host : SmallBoardBoostV2CommonBehaviour {
    int spareLevel1 = 0;
    // Far enough away not to hinder a start, unless a test sets it nearer.
    std::int64_t endTime = std::numeric_limits<std::int64_t>::max();

    ::MergeComponentType MergeComponentType() const override {
        return ::MergeComponentType::MainBoard_1;
    }
    int MainSeriesID() const override { return Series(); }
    int ConfigGroupID() const override { return Group; }
    std::int64_t EndTime() const override { return endTime; }
    bool GetPropsEverGot(int) const override { return false; }
    // Counts the spare props of level 1 and the two that are about to merge. When those are of
    // level 1 too, they add to the same entry: 2 spare + 2 = 4.
    ByProp CalculatePropPotentialBeforeMerge(int propID) const override {
        ByProp held{{Level1, spareLevel1}};
        held[propID] += 2;
        return PotentialsOf(held, propID);
    }
};

struct BoardBoost : PlayTest {
    static GameRun::Settings Awake() {
        auto settings = OnTheMap();
        settings.features.names = {"BoardBoost"};
        return settings;
    }
    BoardBoost() : PlayTest(Awake()) {
        SmallBoardBoostV2Config config;
        // A merge to level 2 starts the boost and level 4 completes it, within 600 seconds. A
        // success is followed by a longer rest than a failure: 3600 seconds against 100.
        config.configID = 1, config.groupID = Group, config.mainSeriesID = Series();
        config.triggerLevel = 2, config.targetLevel = 4;
        config.triggerPropValueMin = 4, config.triggerPropValueMax = 6;
        config.timeLimitInSeconds = 600;
        config.successCoolDownInSeconds = 3600, config.failCoolDownInSeconds = 100;
        config.reward = "1|1003|7";
        GiveTable(DTSmallBoardBoostV2{{config}});
        Boost().Reset();
        // Gives a holding of 4, the lower bound of the range, so a merge to level 2 starts the
        // boost unless a test changes this.
        host.spareLevel1 = 2;
    }
    static SmallBoardBoostV2Model& Boost() { return SmallBoardBoostV2Model::Instance(); }
    // Clears the board, lays two props of the level below on neighbouring squares and drags one
    // onto the other. For level 2 both are Level1 itself. The level must be 2 or more to stay
    // within the chain.
    void MergeTo(int level) {
        ClearBoard();
        Put(Level1 + level - 2, 4, 2);
        Put(Level1 + level - 2, 4, 3);
        DragSquare(4, 2, 4, 3);
    }

    // Registered while the members are initialised, so it exists before the constructor's body
    // uses it. The collection holds the host, and this is a reference to it.
    Host& host = CustomContentBehaviourCollection::Instance().Add<Host>();
    Visitor visitor{game};
};

TEST_F(BoardBoost, StartsOnlyWhileWhatThePlayerHoldsIsInRange) {
    // The new prop of level 2 is worth two of level 1.
    for (const auto& [spare, starts] : {std::pair{1, false}, {5, false}, {2, true}, {4, true}}) {
        Boost().Reset();
        host.spareLevel1 = spare;
        MergeTo(2);
        EXPECT_EQ(Boost().IsInBoost(), starts) << spare;
        EXPECT_EQ(GameRun::OpenStep(), "");
    }
}

TEST_F(BoardBoost, StartsOnlyIfTheEventLastsAsLongAsIt) {
    // The boost needs 600 seconds, so an event with 590 left is too short and one with 610 is long
    // enough. The refused start leaves nothing that would have to be reset.
    for (const auto& [secondsLeft, starts] : {std::pair{590, false}, {610, true}}) {
        host.endTime = TimeUtil::GetRecentTimeStampInSeconds() + secondsLeft;
        MergeTo(2);
        EXPECT_EQ(Boost().IsInBoost(), starts) << secondsLeft;
    }
}

TEST_F(BoardBoost, SuccessPaysOnceAndRestsFromTheScheduledEnd) {
    const int diamonds = Player().GetDiamondNum();
    MergeTo(2);
    MergeTo(5);
    EXPECT_EQ(Boost().GetCurrStep(), 0) << "a merge beyond the target counts for nothing";
    MergeTo(3);
    // A second merge to the trigger level neither restarts the boost nor takes back the step
    // already made.
    MergeTo(2);
    EXPECT_EQ(Boost().GetCurrStep(), 1);
    MergeTo(4);
    EXPECT_FALSE(Boost().IsInBoost());

    SmallBoardBoostV2MainPanel::Open(&Form().GetTransform());
    ASSERT_TRUE(game.Until([] { return Boost().GetLastStepShown() == 2; }));
    EXPECT_FALSE(Visitor::FindShown<SmallBoardBoostV2MainPanel>()->timeLeftRoot->IsActive());
    visitor.Settle();
    EXPECT_EQ(Player().GetDiamondNum(), diamonds + 7);
    EXPECT_FALSE(Screens::IsMasked());

    // The rest ends 600 + 3600 = 4200 seconds after the start, even though the target was reached
    // early. At about 3700 it still lasts, and at about 4300 it is over.
    game.Sleep(3700);
    EXPECT_TRUE(Boost().IsCoolingDown(1));
    game.Sleep(600);
    EXPECT_FALSE(Boost().IsCoolingDown(1));
}

TEST_F(BoardBoost, AHiddenBarRecordsTheFailureAndTwoStartsExhaustTheDay) {
    auto& bar = *Assets::InstantiateNow("SmallBoardBoostV2ProgressBarAttachment", &Scene::Root())
                     .GetObject()
                     ->Find<SmallBoardBoostV2ProgressBarAttachment>();
    for (int start = 0; start < 2; ++start) {
        MergeTo(2);
        ASSERT_TRUE(Boost().IsInBoost());
        // Ten seconds past the limit. The bar's update then records the failure, and the further
        // 100 seconds outlast the rest of 100 that follows it.
        game.Sleep(610);
        bar.OnInit();
        bar.OnUpdate(1, 1);
        EXPECT_TRUE(Boost().IsCoolingDown(1));
        game.Sleep(100);
    }
    // The rest is over, so it is the two starts already made that prevent a third until the new
    // day.
    MergeTo(2);
    EXPECT_FALSE(Boost().IsInBoost());
    Player().NewDayEvent();
    MergeTo(2);
    EXPECT_TRUE(Boost().IsInBoost());
}

TEST_F(BoardBoost, TheBackKeyFliesTheTargetToTheBarAndTellsTheHost) {
    MergeTo(2);
    // Static so that the lambda can set it without a capture. It is cleared on its own line
    // because a static keeps its value if the test is repeated.
    static bool isClosed;
    isClosed = false;
    SmallBoardBoostV2MainPanel::Open(&Form().GetTransform(), [] { isClosed = true; });
    Settle();
    game.Back();
    // The flight to the bar is still under way at this point, and the callback has to wait until
    // it is over.
    game.Pass(0.8);
    EXPECT_FALSE(isClosed);
    Settle();
    EXPECT_TRUE(isClosed);
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(BoardBoost, ThePanelClosesWhenTheTimeRunsOut) {
    MergeTo(2);
    SmallBoardBoostV2MainPanel::Open(&Form().GetTransform());
    Settle();
    ASSERT_TRUE(Visitor::FindShown<SmallBoardBoostV2MainPanel>());
    game.Sleep(610);
    Settle();
    EXPECT_FALSE(Visitor::FindShown<SmallBoardBoostV2MainPanel>());
    EXPECT_FALSE(Screens::IsMasked());
}
}  // namespace
