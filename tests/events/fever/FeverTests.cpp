// The fever: its states, and what it does to cooking times.
#include "engine/base/Lists.h"
#include "events/fever/FeverModeEntrance.h"
#include "events/fever/FeverModeManager.h"
#include "merge/board/SavedData.h"
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/storage/MergeStorageMenu.h"
#include "merge/inventory/storage/board/MergeStorageChessBoard.h"
#include "merge/inventory/storage/board/StoredInstrument.h"
#include "merge/orders/MergeTaskData.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tests/events/kit/MapEventTest.h"
#include "tests/harness/Visitor.h"
#include "ui/forms/FormFaults.h"
#include "ui/widgets/countdown/CountdownTimer.h"

using enum FeverModeEnum;

namespace {
// Each test begins on the merge board at noon of Monday, 4 May 2026, and moves the fever on either
// by serving orders or by calling the manager directly. A wave goes from challenge to fever when
// one order is left, and the next wave starts in the relay.
struct Fever : MapEventTest {
    // Dough on the oven gives a dish of 60 seconds at normal speed. Tests compare real time with
    // this to show that a finished dish owes it to the fever.
    static constexpr int Dough = 101580, BunSeconds = 60;
    Visitor visitor{game};

    // The feature switch is set and saved before the visitor becomes a player and enters the
    // board, so that the board is entered with the fever already switched on.
    Fever() : MapEventTest("Fever", DateTime::Of(2026, 5, 4, 12)) {
        ABTestModel::Instance().Data.feverModeAndGeneratorCD_20260803 = 2;
        ABTestModel::Instance().SaveToLocal();
        visitor.BecomePlayer(14, 10);
        visitor.GoToBoard();
    }

    static FeverModeManager& Manager() { return FeverModeManager::Instance(); }
    static FeverModeEnum Mode() { return Manager().RecentFeverMode(); }
    static int OpenOrders() { return GameManager::MergeTask->GetCurrentMergeTaskCount(); }
    // Settles after the order, so the mode read next is the one the order led to. Tests that need
    // the moment in between call visitor.ServeOrder themselves.
    void ServeOne(int orderId = 0) {
        visitor.ServeOrder(orderId);
        visitor.Settle();
    }
    // Kills the game without settling first: whatever was still on its way at that moment has to
    // be made up for from the save when the board comes back.
    void KillAndReturn() {
        game.KillAndRestart();
        visitor.GoToBoard();
        visitor.Settle();
    }
    // A fever that works on the oven, whatever the orders are.
    void LightTheOven() {
        // The list is replaced after the fever is entered, so that the oven is the instrument that
        // counts and not what entering put there.
        Manager().EnterFeverMode();
        FeverModeModel::Instance().Data.relatedCookingInstrumentList = {Oven};
        visitor.Settle();
    }
    // Drops the dough from 4,2 onto the oven at 4,3 and starts the cooking last, after settling,
    // so hardly any of the 60 seconds is gone on return. StoreOven relies on that square.
    Ref<PropLogic> Bake() {
        const Ref<PropLogic> oven = Put(Oven, 4, 3);
        Put(Dough, 4, 2);
        DragSquare(4, 2, 4, 3);
        Settle();
        EXPECT_TRUE(oven->StartCooking(true));
        return oven;
    }
    // Needs the oven where Bake leaves it. The half second that passes is cooking time too, about
    // five seconds of it during a fever.
    void StoreOven() {
        game.Drag(PointOf(4, 3), GameRun::PointOf(Form().storageButton->GetObject()));
        game.Pass(0.5);
    }
    // Reads the first stored prop from the player's save and works out its state anew at each
    // call, so the result follows the clock and needs no board. Something must be in the storage,
    // as front() has no meaning on an empty list.
    static StoredInstrument StoredOven() {
        const PropSavedData saved(Player().GetStorageSaveDataList().front());
        return StoredInstrument::Read(*TableOf<DTMergePropData>()->GetDataRow(Oven), saved);
    }
};

// Walks through a whole wave and into the next: challenge, fever at the last order, relay
// challenge once that is served, and relay fever after one more order.
TEST_F(Fever, WavesLeadFromChallengeToFeverToRelay) {
    Manager().EnterChallengingFeverMode();
    while (OpenOrders() > 2) ServeOne();
    // Two open orders are not yet enough; the next one served leaves a single order, and that
    // lights the fever.
    EXPECT_EQ(Mode(), ChallengingFeverMode);
    ServeOne();
    EXPECT_EQ(Mode(), InFeverMode);
    EXPECT_FALSE(Manager().Record().relatedGeneratorList.empty());
    // This was the wave's last order, so the wave is reported once and the new wave starts with a
    // challenge of the relay kind.
    ServeOne();
    EXPECT_EQ(Mode(), ChallengingFeverRelayMode);
    EXPECT_EQ(Reports("SingleWave_Completed_FeverInfo"), 1);
    ServeOne();
    ASSERT_EQ(Mode(), InFeverRelayMode);

    // In the relay the fever hangs on a single order. Serving another one leaves it there, while
    // serving the burning one passes the fire on.
    const Ids first = Manager().Record().relatedTaskIDList;
    ASSERT_EQ(first.size(), 1u);
    Ids others = GameManager::MergeTask->GetCurrentMergeTaskIds();
    std::erase(others, first[0]);
    ServeOne(others[0]);
    EXPECT_EQ(Manager().Record().relatedTaskIDList, first);
    ServeOne(first[0]);
    EXPECT_NE(Manager().Record().relatedTaskIDList, first);

    // When its time is up, the relay falls back to its own challenge and not to no mode at all.
    SleepUntil(Manager().GetDeadline() + 1);
    game.Frame();
    EXPECT_EQ(Mode(), ChallengingFeverRelayMode);
}

// The wave's last order is served in time and the game killed before anything settles. With 3
// hours away the fever's two hours have run out on return, yet the relay must follow just as with
// 0.
TEST_F(Fever, AWaveThatIsServedWithinItLeadsToTheRelayHoweverLateThePlayerComesBack) {
    for (const int hoursAway : {0, 3}) {
        Manager().EnterFeverMode();
        visitor.Settle();
        while (OpenOrders() > 1) ServeOne();
        visitor.ServeOrder();
        game.KillAndRestart();
        game.Sleep(hoursAway * 3600);
        visitor.GoToBoard();
        visitor.Settle();
        EXPECT_EQ(Mode(), ChallengingFeverRelayMode) << hoursAway;
    }
}

// The reward of the last order stays unopened for three hours, longer than a fever lasts. The new
// wave must still come as a relay, with its seven orders.
TEST_F(Fever, TheNextWaveBeginsAlsoForWhoOpensTheDishAfterTheFever) {
    Manager().EnterFeverMode();
    visitor.Settle();
    while (OpenOrders() > 1) ServeOne();
    visitor.ServeOrder();
    ASSERT_TRUE(game.Until([] { return RewardManager::Instance().CurrentRewardPanel(); }));
    SleepUntil(Now() + 3 * Hour);
    visitor.Settle();
    EXPECT_EQ(Mode(), ChallengingFeverRelayMode);
    EXPECT_EQ(OpenOrders(), 7);
}

// With no fever running, the wave's last order leads to an ordinary challenge. That must hold even
// if an order of the new wave is already gone when the mode is decided.
TEST_F(Fever, AnOrderThatIsServedBeforeTheNextWaveHasSettledLeavesItItsChallenge) {
    Manager().Debug_ExitFeverMode();
    while (OpenOrders() > 1) ServeOne();
    visitor.ServeOrder();
    ASSERT_TRUE(game.Until([] { return RewardManager::Instance().CurrentRewardPanel(); }));
    // Accepts and finishes an order through the task component while the reward panel is still up,
    // which gets ahead of the settling below.
    GameManager::MergeTask->AcceptMergeTasks(GameManager::MergeTask->GetAcceptableMergeTaskIds());
    GameManager::MergeTask->FinishMergeTask(GameManager::MergeTask->GetCurrentMergeTaskIds()[0]);
    visitor.Settle();
    EXPECT_EQ(Mode(), ChallengingFeverMode);
}

TEST_F(Fever, TheFirstChallengeOfAPlayerComesAlsoWhenTheGameWasClosedRightAfterTheWaveBefore) {
    Manager().Debug_ExitFeverMode();
    while (OpenOrders() > 1) ServeOne();
    // A single open order lights nothing here, because no challenge was running. The first
    // challenge begins with the next wave.
    ASSERT_EQ(Mode(), None);
    visitor.ServeOrder();
    KillAndReturn();
    EXPECT_EQ(Mode(), ChallengingFeverMode);
}

// Each order here is the last act before a kill, so the relay has to catch up from the save alone:
// first from challenge to fever, then from one burning order to the next.
TEST_F(Fever, AnOrderThatWasTheLastThingBeforeTheGameWasClosedMovesTheRelayToo) {
    const auto serveAndReturn = [this](int orderId) {
        visitor.ServeOrder(orderId);
        KillAndReturn();
    };
    Manager().EnterChallengingFeverRelayMode();
    serveAndReturn(0);
    ASSERT_EQ(Mode(), InFeverRelayMode);
    const Ids first = Manager().Record().relatedTaskIDList;
    serveAndReturn(first.at(0));
    EXPECT_EQ(Mode(), InFeverRelayMode);
    EXPECT_NE(Manager().Record().relatedTaskIDList, first);

    // After the deadline a plain restart must not light the relay again; it takes another served
    // order to do so.
    SleepUntil(Manager().GetDeadline() + 1);
    game.Frame();
    ASSERT_EQ(Mode(), ChallengingFeverRelayMode);
    KillAndReturn();
    EXPECT_EQ(Mode(), ChallengingFeverRelayMode);
    serveAndReturn(0);
    EXPECT_EQ(Mode(), InFeverRelayMode);
}

TEST_F(Fever, TheBoardMergesAndServesWhileTheRelaysFireFlies) {
    Manager().EnterChallengingFeverRelayMode();
    ServeOne();
    // Asked anew at each use, because the burning order changes when it is served.
    const auto burningOrder = [] { return Manager().Record().relatedTaskIDList.at(0); };
    const auto fireFlies = [] { return Visitor::FindShown("FeverRelayModeKeepPanel"); };
    // Not settled on purpose: the fire must still be in the air for what follows.
    visitor.ServeOrder(burningOrder());
    ASSERT_TRUE(game.Until(fireFlies));

    Put(Dough, 4, 2);
    const Ref<PropLogic> target = Put(Dough, 4, 3);
    game.Drag(PointOf(4, 2), PointOf(4, 3));
    // The reference turns null once the merge has used up the prop, and half a second is allowed
    // for it, so the flight cannot have held the merge back.
    EXPECT_TRUE(game.Until([&] { return !target; }, 0.5));
    const int next = burningOrder();
    ASSERT_TRUE(visitor.ServeOrderAtOnce(next));
    EXPECT_TRUE(game.Until(
        [next] { return !Contains(GameManager::MergeTask->GetCurrentMergeTaskIds(), next); }));
    // The fire is still flying, which proves that both the merge and the order went through during
    // the flight and not after it.
    EXPECT_TRUE(fireFlies());
    visitor.Settle();
    EXPECT_EQ(Mode(), InFeverRelayMode);
    EXPECT_NE(burningOrder(), next);
}

// Opening another form that lies above the board must take the flying fire away, so that it is not
// drawn over a board it does not belong to.
TEST_F(Fever, TheRelaysFireDoesNotFollowOntoTheBoardOfAnEvent) {
    struct EventBoard : CenterAboveForm {};
    missing.Allow("EventBoard");
    Scene::Register<EventBoard>();
    Manager().EnterChallengingFeverRelayMode();
    ServeOne();
    visitor.ServeOrder(Manager().Record().relatedTaskIDList.at(0));
    const auto fireFlies = [] { return Visitor::FindShown("FeverRelayModeKeepPanel"); };
    ASSERT_TRUE(game.Until(fireFlies));
    GameManager::UI->ShowUIForm<EventBoard>();
    // Just a tenth of a second, so the fire has to go because of the form and not because its
    // flight is over.
    game.Pass(0.1);
    EXPECT_FALSE(fireFlies());
}

// A relay that waits has the week's end as its deadline. A minute before it the entrance shows at
// most 60 seconds; a minute after it the countdown has started over, at seven days less about a
// minute, hence more than six days.
TEST_F(Fever, RelayThatWaitsCountsDownToTheNextWeeksEndOnceOneIsOver) {
    Manager().EnterChallengingFeverRelayMode();
    // Looks the entrance up from the board at each call, so it reads the timer of the board that
    // is shown at that moment.
    const auto left = [] {
        return Visitor::FindShown("MergeMainBoard")
            ->GetObject()
            .FindBeneath<FeverModeEntrance>()
            ->countDownTimer->LeftSeconds();
    };
    SleepUntil(Manager().GetDeadline() - 60);
    visitor.GoToBoard();
    visitor.Settle();
    EXPECT_LE(left(), 60);
    SleepUntil(Now() + 120);
    game.Pass(2);
    EXPECT_GT(left(), 6 * 24 * Hour);
}

// The order that leaves one open is served, but the mode has not changed yet when the game is
// killed, as the assertion before the kill makes sure. Coming back must light the fever.
TEST_F(Fever, ItIsLitForAWavesLastOrderAlsoAfterTheGameWasClosed) {
    Manager().EnterChallengingFeverMode();
    while (OpenOrders() > 2) ServeOne();
    visitor.ServeOrder();
    ASSERT_EQ(Mode(), ChallengingFeverMode);
    KillAndReturn();
    EXPECT_EQ(Mode(), InFeverMode);
}

// Energy spent without a challenge counts for nothing. The 3 spent on Monday still count on
// Tuesday, but six days later it is the next Monday, and the sum starts again from zero.
TEST_F(Fever, OnlyEnergyOfThisWeeksChallengeCounts) {
    Manager().Debug_ExitFeverMode();
    Manager().UseEnergy(40);
    EXPECT_EQ(Manager().Record().accumulatedEnergyConsumed, 0);
    Manager().EnterChallengingFeverMode();
    visitor.SpendEnergy(3);
    visitor.ComeBackAt(visitor.Now().AddDays(1));
    EXPECT_EQ(Manager().Record().accumulatedEnergyConsumed, 3);
    visitor.ComeBackAt(visitor.Now().AddDays(6));
    EXPECT_EQ(Manager().Record().accumulatedEnergyConsumed, 0);

    // Goes 50 past the target in one step: the fever is lit and the surplus is dropped, not
    // carried into the next challenge.
    Manager().UseEnergy(Manager().Record().targetEnergyConsumToEnterFeverMode + 50);
    EXPECT_EQ(Mode(), InFeverMode);
    EXPECT_EQ(Manager().Record().accumulatedEnergyConsumed, 0);
}

// Three real seconds count as thirty, so 60 falls to about 30. Ending the fever must leave that
// rest as it is, and from then on three seconds are three again.
TEST_F(Fever, ADishOnTheBoardCooksTenTimesAsFastAndKeepsItsGain) {
    LightTheOven();
    const Ref<PropLogic> oven = Bake();
    game.Pass(3);
    const double left = oven->GetRestCookingTime();
    // A second of doubt about the start is worth ten seconds of cooking, and rounding may add one
    // more, hence the 11.
    EXPECT_NEAR(left, BunSeconds - 30, 11);  // it began somewhere within a second
    Manager().Debug_ExitFeverMode();
    EXPECT_NEAR(oven->GetRestCookingTime(), left, 1);
    game.Pass(3);
    EXPECT_NEAR(oven->GetRestCookingTime(), left - 3, 1.5);
}

// The fever's start lies 28 days in the future, so the time since then is negative. Taken as a
// gain, it would move the start of cooking past the present and make the dish take weeks.
TEST_F(Fever, OneThatAClockWeeksAheadHasLitDelaysNoDish) {
    LightTheOven();
    const auto oven = Bake();
    FeverModeModel::Instance().Data.enterFeverModeTimeStamp = Now() + 28 * Day;
    Manager().Debug_ExitFeverMode();
    EXPECT_LE(oven->startCookingTimeStampInSeconds, Now());
}

// The clock goes back by 28 days after the lighting, which would leave the fever burning for four
// weeks. It must last two hours counted from the corrected clock instead.
TEST_F(Fever, OneThatAClockWeeksAheadHasLitLastsTwoHoursOnceThatIsSetBack) {
    game.Sleep(28 * Day);
    LightTheOven();
    game.Sleep(-28 * Day);
    Settle();
    EXPECT_EQ(Mode(), InFeverMode);
    game.Sleep(2 * Hour + 1);
    Settle();
    EXPECT_EQ(Mode(), None);
}

// A stored dish has no prop on the board to keep its time, so its gain must be written into the
// save when the fever ends, and hold after a restart too.
TEST_F(Fever, AStoredDishThatIsDoneStaysDoneAfterTheFever) {
    LightTheOven();
    Bake();
    StoreOven();
    ASSERT_EQ(StoredOven().state, StoredInstrument::State::Cooking);
    // Six seconds at ten times the speed make the full 60, and the half second spent on storing
    // comes on top.
    game.Pass(6);
    EXPECT_EQ(StoredOven().state, StoredInstrument::State::Finished);
    EXPECT_TRUE(Board().StorageAlreadyCookedOrCookingTarget(*StoredOven().recipe, true));
    Manager().Debug_ExitFeverMode();
    EXPECT_EQ(StoredOven().state, StoredInstrument::State::Finished);
    game.KillAndRestart();
    EXPECT_EQ(StoredOven().state, StoredInstrument::State::Finished);
}

// The storage page is open while the fever ends, so the oven it hands back must carry the gain and
// not the cooking time from before. Twelve seconds of fever are worth up to 120 of cooking, twice
// what the dish needs.
TEST_F(Fever, ADishThatIsTakenFromAnOpenStoragePageKeepsWhatItGainedBeforeTheFeverEnded) {
    LightTheOven();
    SleepUntil(Manager().GetDeadline() - 12);
    // Kept before the fever ends, because the gain may be booked by moving this time stamp back.
    const std::int64_t began = Bake()->startCookingTimeStampInSeconds;
    StoreOven();
    ASSERT_TRUE(visitor.Open("storageButton", "MergeStorageMenu"));
    SleepUntil(Manager().GetDeadline() + 1);
    game.Pass(1);
    ASSERT_EQ(Mode(), None);
    const SceneObject& slot =
        GameManager::UI->GetUIForm<MergeStorageMenu>()->chessBoard->GetSquares()[0]->GetObject();
    for (int taps = 0; taps < 2; ++taps) {
        game.TapOn(slot);
        game.Pass(1);
    }
    visitor.GoToBoard();
    // Guards the test itself: if 60 real seconds had gone by, the dish would be done without any
    // fever.
    ASSERT_LT(Now() - began, BunSeconds);
    const PropList props = Board().GetAllPropOnChessboard(false);
    const auto oven = std::ranges::find(props, Oven, [](auto& prop) { return prop->propId; });
    ASSERT_NE(oven, props.end());
    EXPECT_TRUE((*oven)->CookingIsFinished());
}

// Two windows waiting for the board are joined into one that starts at 1000 and lasts 600 + 300 =
// 900 seconds. The gap from 1600 to 5000 is not counted, and the instruments of both are put
// together without doubles.
TEST_F(Fever, TwoFeversThatEndBeforeTheBoardIsLoadedBothCount) {
    MergeModel& model = MergeModel::Instance();
    model.CacheFeverModeSpeedUp({1000, 1600, {Oven}});
    model.CacheFeverModeSpeedUp({5000, 5300, {Oven, Oven + 1}});
    const auto kept = model.TakeFeverModeSpeedUp();
    ASSERT_TRUE(kept);
    EXPECT_EQ(std::pair(kept->start, kept->end - kept->start),
              std::pair(std::int64_t{1000}, std::int64_t{900}));
    EXPECT_EQ(kept->instrumentIDs, (Ids{Oven, Oven + 1}));
    // Taking hands the window over once; a second call finds nothing, so no dish gains twice.
    EXPECT_FALSE(model.TakeFeverModeSpeedUp());
}

TEST_F(Fever, TheLastOrderLightsItEvenWhenItsPanelFailsToShow) {
    Manager().EnterChallengingFeverMode();
    while (OpenOrders() > 2) ServeOne();
    FormFaults::FailOnce({"FeverModeStartPanel"});
    ServeOne();
    // The fault is gone, so the panel was really asked for and did fail. The mode must not depend
    // on its having been seen.
    EXPECT_FALSE(FormFaults::TakeFault("FeverModeStartPanel"));
    EXPECT_EQ(Mode(), InFeverMode);
    EXPECT_EQ(GameRun::OpenStep(), "");
}

// The ordered item comes from Between, and Between comes from the ordered item or the generator.
// The search for related generators must neither run round this circle for good nor stop before it
// reaches the generator.
TEST_F(Fever, PropsThatComeFromOneAnotherInACircleHideNoGenerator) {
    constexpr int Between = 100060, Generator = 101554;
    const int wanted =
        GameManager::MergeTask->GetRow(GameManager::MergeTask->GetCurrentMergeTaskIds()[0])
            ->RecipeItemDataList()[0]
            .itemID;
    // Gives the table's own rows for writing, so the manager sees the changes. They have to be
    // made before the fever is entered, which is when the sources are followed.
    const auto row = [](int id) -> MergePropData& {
        return const_cast<MergePropData&>(*TableOf<DTMergePropData>()->GetDataRow(id));
    };
    row(wanted).ProductionType = row(Between).ProductionType = 0;
    row(wanted).Source = std::to_string(Between);
    row(Between).propType = PropType::ChangeToOtherProp_3;
    row(Between).Source = Format("{0};{1}", wanted, Generator);
    row(wanted).propType = PropType::ChangeToOtherProp_3;
    Manager().EnterFeverMode();
    EXPECT_TRUE(Manager().TargetGeneratorIsRelated(Generator));
    visitor.Settle();
}

// The fever runs out while the game is closed, and the game is killed once more before the test
// goes to the board. The gain must therefore survive in the save until the oven is loaded.
TEST_F(Fever, AFeverThatEndsWhileTheGameIsClosedStillCountsForItsDishes) {
    LightTheOven();
    SleepUntil(Manager().GetDeadline() - 10);
    // With at most ten seconds of fever left, the dish can gain up to 100 seconds of cooking, more
    // than the 60 it needs.
    const std::int64_t began = Bake()->startCookingTimeStampInSeconds;
    game.RestartAfter(10);
    game.Pass(1);
    ASSERT_EQ(Mode(), None);
    game.KillAndRestart();
    visitor.GoToBoard();
    ASSERT_LT(Now() - began, BunSeconds);
    EXPECT_TRUE(PropAt(4, 3)->CookingIsFinished());
}
}  // namespace
