// The energy multiplier: its button, its periods and what a tap gives.
#include "events/multienergy/MultiEnergyButton.h"
#include "events/multienergy/MultiEnergyManager.h"
#include "merge/board/model/MergeModel.h"
#include "tests/events/kit/MapEventTest.h"
#include "tests/harness/Visitor.h"

namespace {
struct MultiEnergy : MapEventTest {
    MultiEnergy() : MapEventTest("MultiEnergy", DateTime::Of(2026, 5, 4, 12), 9) {}

    static MultiEnergyManager& Manager() { return MultiEnergyManager::Instance(); }
    static MultiEnergyButton& Key() {
        return *Form().GetObject().FindBeneath<MultiEnergyButton>(true);
    }
    // A hidden button is still found by Key(), which dereferences what it finds, so being hidden
    // shows in a scale of zero.
    static bool IsKeyVisible() { return Key().GetTransform().GetScale().x > 0; }
    // The multipliers after so many taps on the board's button.
    std::vector<int> TapKey(int times) {
        std::vector<int> seen;
        for (int i = 0; i < times; ++i) {
            game.TapOn(Key().GetObject());
            game.Pass(0.5);
            seen.push_back(Manager().GetEnergyMultiplier());
        }
        return seen;
    }
    void ReachLevel(int level) {
        SetLevel(level);
        Visitor(game).Settle();
    }
};

TEST_F(MultiEnergy, TheButtonCyclesThroughWhatIsUnlockedOrLent) {
    EXPECT_FALSE(IsKeyVisible());
    ReachLevel(15);
    EXPECT_TRUE(IsKeyVisible());
    // The multiplier starts at 1, so the second tap already wraps round: level 15 offers 1 and 2.
    EXPECT_EQ(TapKey(2), (Ids{2, 1}));
    ReachLevel(34);
    EXPECT_EQ(TapKey(3), (Ids{2, 4, 1}));
    Manager().StartTempMultiEnergy(false);
    // The first tap gives 1, so starting the period had put the multiplier on the lent 8, the top
    // of the cycle.
    EXPECT_EQ(TapKey(4), (Ids{1, 2, 4, 8}));
}

TEST_F(MultiEnergy, AFreePeriodNeedsEnergyAndAPauseAndTakesItsMultiplierBackAtItsEnd) {
    ReachLevel(10);
    Player().AddEnergy(199 - Player().GetEnergy(), PlayerDataComponent::EnergySource::Bubble);
    // The pause of 5400 seconds is over here, so the one missing point of the 200 energy is what
    // still holds the period back.
    SleepUntil(MergeModel::Instance().GetLastFreeTempMultiEnergyStartTimestamp() + 5400);
    EXPECT_FALSE(Manager().TempMultiEnergyShouldOpen());
    Player().AddEnergy(1, PlayerDataComponent::EnergySource::Bubble);
    RevealBoard();
    EXPECT_TRUE(IsShown("MultiEnergyTempStartMenu"));
    Visitor(game).Settle();
    EXPECT_EQ(Manager().GetEnergyMultiplier(), 2);
    EXPECT_TRUE(IsKeyVisible());

    game.Sleep(1800);
    Settle();
    EXPECT_EQ(Manager().GetEnergyMultiplier(), 1);
    // At level 10 the button shows for as long as a multiplier is lent, and 2 was lent for 1800
    // seconds.
    EXPECT_FALSE(IsKeyVisible());
    EXPECT_FALSE(Manager().TempMultiEnergyShouldOpen());
}

TEST_F(MultiEnergy, APeriodThatAClockWeeksAheadHasBegunEndsOnceTheDateIsRight) {
    ReachLevel(15);
    game.Sleep(28 * Day);
    Manager().StartTempMultiEnergy(false);
    // The period now starts four weeks in the future. Judged by its end alone it would run until
    // then.
    game.Sleep(-28 * Day);
    Visitor visitor(game);
    for (int day = 0; day < 4; ++day) visitor.ComeBackAt(visitor.Now().AddDays(1));
    visitor.GoToBoard();
    EXPECT_FALSE(Manager().TempMultiEnergyEnabled());
    // Level 15 unlocks 2 by itself, so the end of the period takes back the lent multiplier and
    // not this one.
    EXPECT_EQ(Manager().GetEnergyMultiplier(), 2);
    EXPECT_LE(MergeModel::Instance().GetLastFreeTempMultiEnergyStartTimestamp(), Now());
}

TEST_F(MultiEnergy, BoughtEnergyExtendsThePeriodUnlessItWouldLendEight) {
    Manager().OnEnergyBought();
    EXPECT_FALSE(Manager().TempMultiEnergyEnabled());
    ReachLevel(15);
    const std::int64_t start = Now();
    Manager().StartTempMultiEnergy(false);
    Manager().OnEnergyBought();
    // The period of 1800 seconds grows by 900. The stored start moves by the same 900, so the next
    // pause is counted from the later time.
    EXPECT_EQ(Manager().GetTempMultiEnergyEndTimestamp(), start + 2700);
    EXPECT_EQ(MergeModel::Instance().GetLastFreeTempMultiEnergyStartTimestamp(), start + 900);
    ReachLevel(34);
    Manager().OnEnergyBought();
    EXPECT_EQ(Manager().GetTempMultiEnergyEndTimestamp(), start + 2700);
}

TEST_F(MultiEnergy, LiftStopsAtANeededPropAtAPairOrAtTheEndOfTheRoute) {
    constexpr int Spare = 100060;  // the first of a route that the first order does not need
    const int last = Board().GetMergeRouteList(Spare).back();
    // Each step up the route doubles what a prop is worth, and the unused part comes back:
    // multiplier minus 2 to the power of the steps. With 4, two steps return 0, and one step to
    // pair with a lone Spare + 1 returns 2. Two of them are a pair already, so the lift passes
    // them. Three Spares leave one single, so 8 stops at once and returns 7.
    const struct {
        int multiplier, drawn;
        Ids onBoard;
        int returned, prop;
    } cases[] = {
        {4, Spare, {}, 0, Spare + 2},
        {4, Spare, {Spare + 1}, 2, Spare + 1},
        {4, Spare, {Spare + 1, Spare + 1}, 0, Spare + 2},
        {8, Spare, {Spare, Spare, Spare}, 7, Spare},
        {4, Spare + 1, {Spare + 2}, 0, Spare + 3},
        {8, Roll - 1, {}, 6, Roll},
        {8, last - 1, {}, 6, last},
    };
    for (const auto& each : cases) {
        ClearBoard();
        int column = 0;
        for (int prop : each.onBoard) Put(prop, 4, column++);
        Manager().SetEnergyMultiplier(each.multiplier);
        const auto result = Manager().GetMultiEnergyPropIDTransformResult(each.drawn);
        EXPECT_EQ(std::pair(result.energyReturn, result.actualGeneratedPropId),
                  std::pair(each.returned, each.prop))
            << "case " << &each - cases;
    }
}
}  // namespace
