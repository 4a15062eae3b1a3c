/*
 * Checks how an empty generator is helped by a tool that restores its uses. The choice among tools
 * on the board, in the reward area and in the storage is tested first on its own, then through the
 * bubble over the generator, whose button makes the tool jump there. The screen is masked during
 * the jump, so the tests wait for the mask before they change the board or the storage under it.
 * Whatever happens meanwhile, the mask must be gone at the end.
 */
#include "merge/board/SavedData.h"
#include "merge/ui/PropIcon.h"
#include "merge/ui/bubbles/GeneratorCooldownBubbleIndicator.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "tests/harness/Screens.h"
#include "tests/merge/ui/BarTest.h"

namespace {
struct GeneratorHelp : BarTest {
    static constexpr int EightMore = 102201, SixteenMore = 102202, Hourglass = 102258, Web = 2001;

    // The search includes inactive objects, so the bubble is also found while it is closed.
    static GeneratorCooldownBubbleIndicator& Bubble() {
        return *Form().GetObject().FindBeneath<GeneratorCooldownBubbleIndicator>(true);
    }
    static int Offered() {
        const auto tool = HelperProp::FindPreferred();
        return tool ? tool->propId : 0;
    }
    // The storage takes saved data, so the prop is made on 0,0, saved and then cleared away.
    // Whatever stood on 0,0 is lost.
    void Store(int propId) {
        Player().AddPropToStorage(Put(propId, 0, 0)->Save());
        Put(0, 0, 0);
    }
};

// The kind of tool counts before its place: a stopwatch in storage beats an hourglass on the
// board. Among tools that add uses the place decides, with the board before the reward area and
// the reward area before the storage. With 102203 and 102201 both on the board, the lower id is
// offered. A tool under a web is not offered at all.
TEST_F(GeneratorHelp, OffersTheBestKindOfToolFromTheNearestPlace) {
    Put(EightMore, 8, 6, Web);
    EXPECT_EQ(Offered(), 0);
    Put(Hourglass, 8, 0);
    EXPECT_EQ(Offered(), Hourglass);
    Store(Stopwatch);
    EXPECT_EQ(Offered(), Stopwatch);
    Store(EightMore);
    Player().AddAdditionalPropIdFirst(SixteenMore);
    EXPECT_EQ(Offered(), SixteenMore);
    Put(SixteenMore + 1, 8, 1);
    EXPECT_EQ(Offered(), SixteenMore + 1);
    Put(EightMore, 8, 2);
    EXPECT_EQ(Offered(), EightMore);
}

using Source = HelperProp::Source;
struct EachTool : GeneratorHelp, testing::WithParamInterface<std::tuple<int, Source>> {};

// Runs nine times, for three tools in three places each.
TEST_P(EachTool, JumpsOntoTheGeneratorAndIsUsedUp) {
    const auto [tool, source] = GetParam();
    SetLevel(5);
    if (source == Source::Board) Put(tool, 8, 0);
    if (source == Source::Additional) Player().AddAdditionalPropIdFirst(tool);
    if (source == Source::Storage) Store(tool);
    const Ref<PropLogic> generator = SelectEmptyGenerator();
    EXPECT_EQ(Bubble().imageOnBubble->GetPropId(), tool);

    Press(Bubble().actionButton);
    Settle();
    EXPECT_TRUE(generator->CanGenerate());
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_EQ(Bar().GetMode(), BarMode::Plain);
    // The restart shows that both changes were saved: the tool must not come back, and the
    // generator must keep its new uses.
    Restart();
    EXPECT_EQ(Offered(), 0);
    EXPECT_TRUE(PropAt(4, 3)->CanGenerate());
}
INSTANTIATE_TEST_SUITE_P(
    GeneratorHelp, EachTool,
    testing::Combine(testing::Values(GeneratorHelp::EightMore, GeneratorHelp::Stopwatch,
                                     GeneratorHelp::Hourglass),
                     testing::Values(Source::Board, Source::Additional, Source::Storage)));

TEST_F(GeneratorHelp, TheRewardAreaGoesWithItsLastTool) {
    // Clears out the rewards that the player already has, so that the tool added next is the last
    // one and its use empties the area.
    for (int id : Player().GetAllAdditionalPropIds()) Player().RemoveFirstPropWithID(id);
    Player().AddAdditionalPropIdFirst(EightMore);
    SelectEmptyGenerator();
    ASSERT_TRUE(MergeTopBar::Find()->GetAdditionalPropUnit());
    Press(Bubble().actionButton);
    EXPECT_FALSE(MergeTopBar::Find()->GetAdditionalPropUnit());
}

TEST_F(GeneratorHelp, AToolThatLeftItsSlotDuringTheJumpDoesNothing) {
    Store(EightMore);
    const Ref<PropLogic> generator = SelectEmptyGenerator();
    game.TapOn(Bubble().actionButton->GetObject());
    ASSERT_TRUE(game.Until(Screens::IsMasked));
    // Slot 0 now holds a pretzel instead of the tool. A jump that ended by removing whatever lies
    // in the slot would destroy it.
    Player().RemovePropFromStorage(0);
    Store(Pretzel);
    Settle();
    EXPECT_FALSE(generator->CanGenerate());
    EXPECT_EQ(Player().GetStorageIDList().at(0), Pretzel);
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(GeneratorHelp, AToolWhoseGeneratorIsGoneReturnsToItsSquare) {
    const Ref<PropLogic> tool = Put(EightMore, 8, 0);
    SelectEmptyGenerator();
    game.TapOn(Bubble().actionButton->GetObject());
    ASSERT_TRUE(game.Until(Screens::IsMasked));
    // The generator vanishes while the tool is on its way. The tool must not be used up, and it
    // must come to rest on its own square.
    Put(0, 4, 3);
    Settle();
    EXPECT_EQ(Text(), "102201 at 8,0");
    EXPECT_EQ(tool->GetMovementState(), PropMovementState::Static);
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(GeneratorHelp, PressBesideTheBubbleClosesItOnceItHasSettled) {
    Put(EightMore, 8, 0);
    // The generator is emptied and tapped by hand, without settling, so that the first press
    // beside the bubble comes while it is still opening. That press is ignored. Later a tap on the
    // bubble's picture keeps it open, and one beside it closes it.
    Put(BreadBasket, 4, 3)->Debug_SetManualAndAutoCapacity(0);
    const Vector2 beside = GameRun::PointOf(Bar().propNameText->GetObject());
    game.Tap(PointOf(4, 3));
    game.Tap(beside);
    Settle();
    game.TapOn(Bubble().imageOnBubble->GetObject());
    EXPECT_TRUE(Bubble().IsActive());
    game.Tap(beside);
    EXPECT_FALSE(Bubble().IsActive());
}
}  // namespace
