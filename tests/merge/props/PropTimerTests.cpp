// Uses that come back, and locks that open, with time.
#include "merge/board/BoardEvents.h"
#include "tests/merge/props/PropTest.h"

namespace {
// A test sets what it needs in row first and then calls PutGenerator, which copies the row into
// the table. Changing row afterwards doesn't reach a generator that is already on the board.
struct PropTimers : PropTest {
    MergePropGenerateData row;  // of the generator 301

    PropTimers() {
        row.ID = 301;
        row.RestorePropSeconds = 60;
        row.initialCapacity = 15, row.maxCapacity = 20, row.restorePropNum = 1;
        row.acceleratePrice = 10;
    }
    Ref<PropLogic> PutGenerator(int column = 0) {
        generators.mergePropGenerateData = {row};
        GiveTable(generators);
        return PutReady(301, 0, column);
    }
    // The clock jumps the whole span and a single frame follows, so several waits that ended
    // meanwhile have to be made up in one update.
    void Pass(double seconds) {
        clock->Advance(seconds);
        Frame();
    }
};

TEST_F(PropTimers, UsesComeBackUpToTheCapAndABegunWaitCountsOn) {
    const Ref<PropLogic> prop = PutGenerator();
    // 125 s hold two waits of 60 s, which bring 15 to 17. The 5 s left over count towards the
    // third, so about 55 s remain.
    Pass(125);
    EXPECT_EQ(prop->curManualCapacity, 17);
    EXPECT_NEAR(prop->GetRestRestoreManualPropTime(), 55, 1);
    // Sixteen more waits would fit here, but the cap of 20 ends the refill. No wait runs then: the
    // stamp is 0 and the rest reads as one full period.
    Pass(1000);
    EXPECT_EQ(prop->curManualCapacity, 20);
    EXPECT_EQ(prop->startRestoreManualPropTimeStamp, 0);
    EXPECT_EQ(prop->GetRestRestoreManualPropTime(), 60);
}

TEST_F(PropTimers, ARefillSurvivesAKilledGameAndAClockThatIsSetBack) {
    const Ref<PropLogic> prop = PutGenerator();
    Pass(125);
    Frame();
    // This puts the clock only about 25 s after the start, less than one wait. The two uses can't
    // be worked out from the time again, so they must come from the save.
    clock->SetUtc(clock->Utc().AddSeconds(-100));
    Begin();
    EXPECT_EQ(PropAt(0, 0)->curManualCapacity, 17);
}

TEST_F(PropTimers, WhatTurnsIntoOthersRefillsOnlyWhenEmpty) {
    // With a conversion string a refill needs an empty prop. The 61 s spent with two uses left
    // bring nothing, while 60 s at zero bring one.
    row.ConversionPropString = "2|101|1";
    const Ref<PropLogic> prop = PutGenerator();
    prop->curManualCapacity = 2;
    Pass(61);
    EXPECT_EQ(prop->curManualCapacity, 2);
    prop->curManualCapacity = 0;
    Pass(60);
    EXPECT_EQ(prop->curManualCapacity, 1);
}

TEST_F(PropTimers, AMergedSurplusWaitsForNothing) {
    const Ref<PropLogic> prop = PutGenerator();
    // 15 and 9 make 24. A count above the cap of 20 is neither cut down nor given a wait.
    prop->AddMunualCapacity(9);
    Pass(500);
    EXPECT_EQ(prop->curManualCapacity, 24);
    EXPECT_EQ(prop->startRestoreManualPropTimeStamp, 0);
}

TEST_F(PropTimers, HeldGeneratorDoesNotRefill) {
    const Ref<PropLogic> prop = PutGenerator();
    // Either hold alone must stop the refill, as 120 s would otherwise bring two uses. Each is
    // released before the next is set, so that they are tested apart.
    for (auto hold : {&PropLogic::SetPetrified, &PropLogic::SetImmovable}) {
        (prop.Get()->*hold)(true);
        Pass(120);
        EXPECT_EQ(prop->curManualCapacity, 15);
        (prop.Get()->*hold)(false);
    }
}

// The price falls with the wait that is left and is rounded up: at 450 of 600 s a price of 20
// becomes 5, at 90 of 120 s a price of 10 gives 2.5 and so 3. One second before the end it is
// still 1.
struct SkipPrice {
    int period, price, passed, expected;
};
struct SkipPrices : PropTimers, testing::WithParamInterface<SkipPrice> {};
TEST_P(SkipPrices, IsTheShareOfTheWaitRoundedUp) {
    const auto& with = GetParam();
    row.RestorePropSeconds = static_cast<float>(with.period);
    row.acceleratePrice = with.price;
    const Ref<PropLogic> prop = PutGenerator();
    Pass(with.passed);
    EXPECT_EQ(prop->GetSkipByDiamondPrice(), with.expected);
}
INSTANTIATE_TEST_SUITE_P(All, SkipPrices,
                         testing::Values(SkipPrice{600, 20, 0, 20}, SkipPrice{600, 20, 450, 5},
                                         SkipPrice{600, 20, 599, 1}, SkipPrice{120, 10, 90, 3}));

TEST_F(PropTimers, ABoardUnlocksOnePropAtATime) {
    std::string heard;
    GameManager::Event->Subscribe<PropUnlockStateChangeEventArgs>(
        Always([&heard](const PropUnlockStateChangeEventArgs& event) {
            heard += EnumName(event.UnlockState) + " ";
        }));
    row.UnlockTime = 100;
    const Ref<PropLogic> first = PutGenerator(0), second = PutGenerator(1);
    first->OnDoubleClick();
    second->OnDoubleClick();
    EXPECT_EQ(TakeHint(), "WeakHint.AnItemIsAlreadyOpening");
    EXPECT_FALSE(second->startUnlock);

    // 90 s are longer than one refill of 60 s, yet the count stays 15, because a locked generator
    // gains no uses. Skipping 15 s more passes the 100 s of the lock.
    Pass(90);
    EXPECT_TRUE(first->isLocked);
    EXPECT_EQ(first->curManualCapacity, 15);
    first->SpeedUpTimer(15);
    EXPECT_FALSE(first->isLocked);
    // The board's place for an unlocking prop must be free at once, or the second generator could
    // not start below.
    EXPECT_FALSE(Touches().curUnlockingProp);
    EXPECT_EQ(heard, "StartUnlock UnlockComplete ");

    second->OnDoubleClick();
    EXPECT_TRUE(second->startUnlock);
    Frame();
    Begin();
    EXPECT_EQ(Touches().curUnlockingProp, PropAt(0, 1));
}

TEST_F(PropTimers, AnOpenedLockSurvivesAKilledGameAndAClockThatIsSetBack) {
    row.UnlockTime = 100;
    PutGenerator()->StartUnlock();
    Pass(101);
    Frame();
    // The clock now stands before the unlocking began, so the lock stays open only if its opening
    // was saved.
    clock->SetUtc(clock->Utc().AddSeconds(-3600));
    Begin();
    EXPECT_FALSE(PropAt(0, 0)->isLocked);
}

TEST_F(PropTimers, OneThatWasOpenedLongAgoDoesNotMakeRoomForAThird) {
    row.UnlockTime = 100;
    const Ref<PropLogic> waiting = PutGenerator(0);
    waiting->StartUnlock();
    // This unlocking began and ended long ago. The prop opens as it loads, and must not clear the
    // place that the waiting one holds.
    const PropSavedData opened("SU|1_SUT|5");
    Board().GenerateProp({.propId = 301, .square = &At(1, 1), .savedData = &opened});
    Settle();
    EXPECT_FALSE(PropAt(1, 1)->isLocked);
    EXPECT_EQ(Touches().curUnlockingProp, waiting);
}

TEST_F(PropTimers, ASpeedUpMovesTheWaitThatRuns) {
    const Ref<PropLogic> prop = PutGenerator();
    prop->SpeedUpGeneratorTimer(120);  // it has uses left: nothing to wait for
    EXPECT_EQ(prop->curManualCapacity, 15);
    // Unlike the call above, this one moves the refill even while uses are left: 120 s are two
    // waits, from 15 to 17.
    prop->SpeedUpTimer(120);
    EXPECT_EQ(prop->curManualCapacity, 17);
    prop->curManualCapacity = 0;
    prop->SpeedUpGeneratorTimer(120);
    EXPECT_EQ(prop->curManualCapacity, 2);
}
}  // namespace
