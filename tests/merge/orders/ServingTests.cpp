// A player serves orders: what is taken, what is paid, and what an end in the middle leaves.
#include "merge/orders/cards/HandIn.h"
#include "merge/orders/cards/MergeTaskUnitRewardFlyer.h"
#include "merge/ui/orderbar/rewards/MergeTaskRewardStage.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/orders/OrderPlayTest.h"

namespace {
// Plays whole servings on a running game and compares the board, the storage and the player's
// winnings with what they were before. The fixture notes coins and stars when it is built, so a
// test reads its gains as differences from that moment. A test lays out props, serves through
// Serve, or through TapServe where it wants to look or interfere before the claim is over, and
// then reads the cards, the mask and the board's text. InterruptedServing uses the same steps but
// ends the game or closes the board at chosen moments of the claim.
struct Serving : OrderPlayTest {
    int coins = Player().GetCoinNum(), stars = Player().GetExp();

    // Reads the counter, which lags behind GetCoinNum: half a second after the tap on 10301 the
    // player owns coins + 9 while this still gives 0.
    int CoinsWon() const { return Player().GetCurCoin() - coins; }
    int StarsWon() const { return Player().GetExp() - stars; }
    // The roll gets in by a drag from the next column, as a player would do it, so column + 1 has
    // to be a free square of the board.
    Ref<PropLogic> PutOvenWithRoll(int row, int column) {
        const Ref<PropLogic> oven = Put(Oven, row, column);
        Put(Roll, row, column + 1);
        DragSquare(row, column + 1, row, column);
        EXPECT_EQ(oven->containingMaterialList, Ids{Roll});
        return oven;
    }
};
}  // namespace

TEST_F(Serving, AnOrderThatIsReadyIsServedPaidAndFollowedByTheNext) {
    Living listening;
    std::string complaints;
    // Gathers what is logged above Info from here on, so the empty string expected at the end
    // covers the drag, the claim and the payment alike.
    EngineLog::Heard().Add(On(listening, [&](LogLevel level, const std::string& line) {
        if (level != LogLevel::Info) complaints += line + "\n";
    }));
    EXPECT_EQ(Cards(), Ids{10301});
    EXPECT_EQ(Count(10301), "0/1");
    EXPECT_FALSE(CanServe(10301));
    // These two merge into a second roll at 4,3. The order takes one of the two, and the one at
    // 6,6 has to be left.
    Put(Roll - 1, 4, 2);
    Put(Roll - 1, 4, 3);
    Put(Roll, 6, 6);
    DragSquare(4, 2, 4, 3);
    EXPECT_EQ(Count(10301), "1/1") << "more than is asked does not show";
    ASSERT_TRUE(CanServe(10301));

    TapServe(10301);
    game.Pass(0.5);
    EXPECT_TRUE(Screens::IsMasked());
    EXPECT_EQ(Player().GetCoinNum(), coins + 9) << "owned at once";
    EXPECT_EQ(CoinsWon(), 0) << "the counter waits for the icon";
    // Proves that a coin icon really flew; otherwise the right total at the end could also come
    // from a claim without a show.
    EXPECT_TRUE(
        game.Until([] { return Bar().GetObject().FindBeneath<MergeTaskUnitRewardFlyer_Coin>(); }));
    game.Pass(3);
    EXPECT_EQ(Text(), "101581 at 6,6");
    EXPECT_EQ(Board().GetAllProps().size(), 1u);
    EXPECT_EQ(CoinsWon(), 9);
    EXPECT_EQ(StarsWon(), 3);
    EXPECT_EQ(Cards(), Ids{10302});
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_EQ(complaints, "");
}

TEST_F(Serving, PropsAreTakenFromTheBoardTheStorageAndInstrumentsInThatOrder) {
    ComeTo(10401);
    // The instrument is stored before the loose roll, so a search that simply followed the order
    // of the storage would come to the rolls inside it first and fail.
    Store("ID|101654_CML|101581;100061;101581");
    const Ref<PropLogic> oven = PutOvenWithRoll(2, 2);
    Store("ID|101581");
    Put(Roll, 8, 0);
    using enum HandIn::From;
    std::vector<HandIn::From> sources;
    // Asks for 9 where five exist, so that the list ends with the supply: one on the board, one in
    // the storage, one in the oven and two in the stored instrument.
    for (const HandIn& each : HandIn::Find(Roll, 9)) sources.push_back(each.from);
    EXPECT_EQ(sources,
              (std::vector{Board, Storage, Instrument, StoredInstrument, StoredInstrument}));
    EXPECT_EQ(std::ssize(sources), OrderPlayTest::Board().GetPropNumForMergeTask(Roll));

    // This order takes two rolls. The board and the storage cover both, so the oven and the stored
    // instrument must keep theirs.
    Serve(10401);
    EXPECT_EQ(Text(), "101654 at 2,2");
    EXPECT_EQ(oven->containingMaterialList, Ids{Roll});
    EXPECT_EQ(Stored(), "ID|101654_CML|101581;100061;101581");
}

TEST_F(Serving, MaterialsLeaveTheirInstrumentsForGood) {
    ComeTo(10401);
    Store("ID|101654_CML|101581;100061");
    PutOvenWithRoll(2, 2);
    Serve(10401);
    // The restart makes the checks read what was saved; a roll removed from memory alone would be
    // back in its instrument.
    Restart();
    EXPECT_EQ(PropAt(2, 2)->containingMaterialList, Ids());
    EXPECT_EQ(Stored(), "ID|101654_CML|100061");
    EXPECT_EQ(Board().GetPropNumForMergeTask(Roll), 0);
}

TEST_F(Serving, OtherCardsCountAgainAlsoWhenOnlyTheStorageGave) {
    ComeTo(10901);  // 10901 and 10907 ask for the same prop
    // Nothing is put on the board, so no change there can make the bar count again; 10907 must
    // drop from 1/1 to 0/1 all the same.
    Store("ID|100037");
    Store("ID|100022");
    ASSERT_EQ(Count(10907, 1), "1/1");
    Serve(10901);
    EXPECT_EQ(Count(10907, 1), "0/1");
}

TEST_F(Serving, APropThatIsGoneByTheTapIsNotPaidFor) {
    Provide(10301);
    // Takes the prop away behind the card's back, between its being ready and the tap, so the
    // claim itself has to find out.
    Board().ReleaseProp(PropAt(0, 0).Get(), false);
    TapServe(10301);
    Settle();
    EXPECT_FALSE(CanServe(10301));
    EXPECT_EQ(Player().GetCoinNum(), coins);
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(Serving, TappingAgainAndAgainServesOnce) {
    // A spare roll, without which a second serving would fail for want of props and the test would
    // prove nothing.
    Put(Roll, 5, 5);
    Provide(10301);
    // Worked out once, because the card may move or vanish while the taps go on.
    const Vector2 button = GameRun::PointOf(Card(10301).claimButton->GetObject());
    for (int i = 0; i < 40; ++i) game.Tap(button);
    game.Pass(4);
    EXPECT_EQ(CoinsWon(), 9);
    EXPECT_EQ(Text(), "101581 at 5,5");
}

TEST_F(Serving, AnEventThatFailsCostsNoReward) {
    ExpectError("Merge task claim behaviour failed. taskId");
    ExpectError("No activity reward route. itemId");
    struct Broken : MergeTaskUnitTargetExtraBehaviour {
        bool Active() const override { return true; }
        void OnTaskClaimed(const MergeTaskData&) override { throw std::runtime_error("broken"); }
    };
    struct Bonus : MergeTaskRewardBehaviour {
        bool Active() const override { return true; }
        std::optional<MergeItemData> GetExtraMergeItemData(const MergeTaskData&) const override {
            return MergeItemData::CointItemData(100);
        }
    };
    CustomContentBehaviourCollection::Instance().Add<Broken>();
    CustomContentBehaviourCollection::Instance().Add<Bonus>();
    // Fired after both behaviours are in the collection, so that whoever listens finds them there.
    GameManager::Event->Fire(CommonEventType::TaskUnitExtraActivityStateChange);
    Provide(10301);
    Serve(10301);
    // 9 from the order and 100 from Bonus, although Broken threw during the same claim.
    EXPECT_EQ(CoinsWon(), 109);
    EXPECT_EQ(Cards(), Ids{10302});
}

TEST_F(Serving, AShowThatFailsLetsThePlayerGoOn) {
    ExpectError("Merge task claim presentation failed. taskId");
    Provide(10301);
    // Without its template the stage cannot be shown, yet the payment and the next order must not
    // depend on it.
    Bar().rewardStageTemplate->GetObject().Destroy();
    Serve(10301);
    EXPECT_EQ(CoinsWon(), 9);
    EXPECT_EQ(Cards(), Ids{10302});
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(Serving, RewardsThatNeverLandHoldThePlayerUpForFiveSecondsAtMost) {
    Provide(10301);
    TapServe(10301);
    // Waits until the bar holds its layout back for the rewards, so that the cancelling falls into
    // the middle of the show.
    ASSERT_TRUE(game.Until([] { return Bar().GetDelayRefreshLayout(); }));
    Bar().CancelRewardPresentation();
    game.Pass(6);
    EXPECT_EQ(CoinsWon(), 9);
    EXPECT_EQ(Cards(), Ids{10302});
    EXPECT_FALSE(Screens::IsMasked());
}

namespace {
enum class End { Kill, Quit, CloseBoard };
// The second value is how many seconds the claim's presentation has been running when the end
// comes.
struct InterruptedServing : Serving, testing::WithParamInterface<std::tuple<End, double>> {};
}  // namespace

// Order 10403 pays 27 coins, 5 stars and a prop.
TEST_P(InterruptedServing, LosesNothingAndDoublesNothing) {
    const auto [end, seconds] = GetParam();
    ComeTo(10403);
    Provide(10403);
    Player().AddPropToStorage(PropSavedData("ID|101555"));  // a lost generator would come back
    const int asked = PropAt(0, 0)->propId;
    // A second prop of the kind asked for. It must survive, which shows that the order is not
    // charged again after the return.
    Put(asked, 7, 1);
    Ids waiting = Player().GetAllAdditionalPropIds();
    // The prop that the order pays is expected once, ahead of those that were waiting before the
    // tap.
    waiting.insert(waiting.begin(), 100001);
    TapServe(10403);
    ASSERT_TRUE(game.Until([] { return Card(10403).IsClaimPresentationActive(); }));
    game.Pass(seconds);
    if (end == End::Kill) game.KillAndRestart();
    if (end == End::Quit) game.Restart();
    if (end == End::CloseBoard) {
        Form().ExternalQuit();
        ASSERT_TRUE(game.Until([] { return GameRun::IsOnMap() && !Screens::IsMasked(); }));
        Settle();
    }
    OpenBoard();
    Settle();
    EXPECT_EQ(Text(), Format("{0} at 7,1", asked));
    EXPECT_EQ(CoinsWon(), 27);
    EXPECT_EQ(StarsWon(), 5);
    EXPECT_EQ(Player().GetAllAdditionalPropIds(), waiting);
    EXPECT_EQ(Cards(), Ids{10404});
    EXPECT_FALSE(Screens::IsMasked());
}
// Three ends at three moments make nine runs.
INSTANTIATE_TEST_SUITE_P(, InterruptedServing,
                         testing::Combine(testing::Values(End::Kill, End::Quit, End::CloseBoard),
                                          testing::Values(0, 1.2, 1.8)));
