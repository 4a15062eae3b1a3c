// The team rank's rewards, and its screens where the database is slow or the team has lost.
#include "events/teamrank/screens/WC26RankMainMenu.h"
#include "events/teamrank/screens/WC26RankProp.h"
#include "events/teamrank/screens/WC26RankReadyStartPanel.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "events/teamrank/screens/BingoShortcut.h"
#include "rewards/CreditEffects.h"
#include "tests/events/teamrank/TeamRankTest.h"
#include "tests/harness/Screens.h"
#include "tests/harness/Visitor.h"
#include "ui/buttons/DelayButton.h"

namespace {
using TeamRankRules = TeamRankTest;

// Predicting must agree with claiming and must pay nothing itself. The claim is what pays, and a
// second claim for the same team yields None.
TEST_F(TeamRankRules, OnlyTheFirstTeamIsPaidOnceAndATieGoesToTheLowerId) {
    int energy = 0;
    const Living listening;
    // The handler adds up itemNum of every credited item whatever its kind, so the 200 expected
    // below is the whole payment. energy is declared before listening and therefore outlives it.
    RewardCredited().Add(On(
        listening, [&](const MergeItemData& item, const std::string&) { energy += item.itemNum; }));
    EXPECT_EQ(Rank().ClaimFinalReward(), WC26RankModel::FinalReward::None);
    Put("final_result", FinalResult());
    Sync();

    using enum WC26RankModel::FinalReward;
    // ended is cleared for each team so that it can claim afresh, but energy runs on through the
    // loop. The winning team 4 has to stay last: a losing team after it would still find 200 where
    // 0 is expected.
    for (const auto& [team, outcome] : {std::pair(-1, Lost), {7, Lost}, {0, Lost}, {4, Won}}) {
        Rank().Data.supportGroupID = team;
        Rank().Data.ended = false;
        EXPECT_EQ(Rank().PredictFinalReward(), outcome) << team;
        EXPECT_EQ(Rank().ClaimFinalReward(), outcome) << team;
        EXPECT_EQ(Rank().ClaimFinalReward(), None) << team;
        EXPECT_EQ(energy, outcome == Won ? 200 : 0) << team;
    }
}

TEST_F(TeamRankRules, ThePoolThatWasSeenStartsAtTheDefaultAndNeverExceedsTheFetchedOne) {
    // A pool never seen counts as 6000, and the fetched pool then caps it: 0 seen of 9000 gives
    // 6000, 0 of 300 gives 300, and 7000 seen falls to 6000 when only that much was fetched.
    const struct {
        int seen, fetched, seenAfterwards;
    } cases[] = {{0, 0, 0}, {0, 9000, 6000}, {0, 300, 300}, {7000, 9000, 7000}, {7000, 6000, 6000}};
    for (const auto& each : cases) {
        Rank().Data.localRewardNumber = each.seen;
        Rank().Data.rewardNumber = each.fetched;
        EXPECT_EQ(Rank().InitAndGetLocalRewardNumber(), each.fetched);
        EXPECT_EQ(Rank().LocalRewardNumber(), each.seenAfterwards);
    }
}

TEST_F(TeamRankRules, TheInvitationRestsForThreeHours) {
    Rank().RecordLastReadyPanelPopupTimestamp();
    // Three hours are 10,800 seconds and the limit is inclusive: at 10,799 the panel still rests,
    // one second later it may come.
    game.Sleep(10'799);
    EXPECT_FALSE(Rank().CanPopupReadyPanel());
    game.Sleep(1);
    EXPECT_TRUE(Rank().CanPopupReadyPanel());
    Rank().RecordLastReadyPanelPopupTimestamp();
    // The recorded time now lies 28 days in the future. Were it compared plainly, the invitation
    // would stay away for those 28 days and three hours more.
    game.Sleep(-28 * 86'400);
    EXPECT_TRUE(Rank().CanPopupReadyPanel()) << "the clock had been ahead";
}

struct TeamRankScreens : TeamRankTest {
    TeamRankScreens() : TeamRankTest(true) { visitor.BecomePlayer(7, 3); }
    // An ASSERT in a helper leaves only the helper, so after a failed opening the calling test
    // runs on without its menu.
    void OpenTheMenuAsSupporterOf(int team) {
        Join(team);
        Rank().SyncLocalRewardNumber();
        ASSERT_TRUE(visitor.Open("WC26RankMapTopEntrance", "WC26RankMainMenu"));
        game.Pass(1);
    }
    Visitor visitor{game};
};

TEST_F(TeamRankScreens, GoWithoutDataFetchesItAndSurvivesLostReplies) {
    Rank().Data.countryCodes.clear();
    script->Hold("realtime.Read");
    ASSERT_TRUE(visitor.Open("WC26RankMapTopEntrance", "WC26RankReadyStartPanel"));
    // Replies are held throughout. Six seconds after the first tap four loads are still pending,
    // and six seconds after the second none is. The screen must stay unmasked both times, or the
    // player could not tap again.
    for (const int pending : {4, 0}) {
        ASSERT_TRUE(visitor.Tap("goButton"));
        game.Pass(6);
        EXPECT_EQ(Rank().LoadingCount(), pending);
        EXPECT_FALSE(Screens::IsMasked());
    }
    // Replies that never came must not be taken for the end of the event.
    EXPECT_FALSE(Rank().Ended());

    script->Release("realtime.Read");
    ASSERT_TRUE(visitor.Tap("goButton"));
    game.Pass(2);
    EXPECT_TRUE(Visitor::FindShown("WC26RankCountrySelectionPanel"));
}

TEST_F(TeamRankScreens, TheInvitationPromisesTheFirstPoolUntilOneWasFetched) {
    for (const auto& [fetched, shown] : {std::pair(0, "6000"), {7500, "7500"}}) {
        Rank().Data.rewardNumber = fetched;
        const auto& invitation = Screens::Open<WC26RankReadyStartPanel>(game);
        EXPECT_EQ(invitation.rewardNumberText->GetText(), shown);
        visitor.Settle();
    }
}

TEST_F(TeamRankScreens, APoolThatComesAfterTheInvitationHasNotGrown) {
    Join(3);
    // Asking for the pool while it is 0 leaves 0 as the seen one, since that is capped by the
    // fetched. The 6000 that follows must not pass for growth from 0 to 6000.
    Rank().Data.rewardNumber = 0;
    Rank().InitAndGetLocalRewardNumber();
    Rank().Data.rewardNumber = 6000;
    Screens::Open<WC26RankMainMenu>(game);
    game.Pass(1);
    EXPECT_FALSE(Visitor::FindShown("WC26RankMoreRewardPanel"));
}

TEST_F(TeamRankScreens, ThePlayersRowIsPinnedWhileItIsOutOfSight) {
    OpenTheMenuAsSupporterOf(Rank().Ranking()[15]);
    WC26RankMainMenu& menu = *Visitor::FindShown<WC26RankMainMenu>();
    const Transform& pinned = menu.floatPlayerRankProp->GetTransform();
    // Scroll 1 is the top of the list, where the sixteenth team is still below the view, so its
    // row is pinned to the bottom edge. At 0 it has gone past the top edge, and at 0.5 the real
    // row is visible and the pinned copy hides.
    const std::pair<float, const Transform*> cases[] = {
        {1, menu.propBottomRef.Get()}, {0.5f, nullptr}, {0, menu.propTopRef.Get()}};
    for (const auto& [scroll, edge] : cases) {
        menu.rankList->SetNormalized({0, scroll});
        game.Pass(0.1);
        EXPECT_EQ(pinned.GetObject().IsActive(), edge != nullptr) << scroll;
        if (edge) EXPECT_NEAR(pinned.GetPosition().y, edge->GetPosition().y, 0.001);
    }
}

TEST_F(TeamRankScreens, TheMenuLeadsIntoTheBingoWhileThatRuns) {
    OpenTheMenuAsSupporterOf(7);
    ASSERT_TRUE(visitor.Open("flipEntranceButton", "WC26FlipBingoMenu"));
    // The clock passes the bingo's end while the menu stays open, so the entrance has to vanish
    // without the menu being opened again.
    game.Sleep(7 * 86'400);
    game.Pass(2);
    EXPECT_FALSE(Visitor::FindShown<WC26RankMainMenu>()->flipEntrance->GetObject().IsActiveSelf());
}

TEST_F(TeamRankScreens, RefreshShowsThePointsThatItHasJustUploaded) {
    OpenTheMenuAsSupporterOf(7);
    const std::int64_t before = Rank().GetGroupScore(7);
    Rank().AddScore(300);
    ASSERT_TRUE(visitor.Tap("forceSyncButton"));
    game.Pass(2);
    // Exactly 300 more: points that are both uploaded and still held locally must not count twice.
    EXPECT_EQ(Rank().GetGroupScore(7), before + 300);
}

TEST_F(TeamRankScreens, PlayLeavesTheMenuForTheMainBoard) {
    OpenTheMenuAsSupporterOf(7);
    ASSERT_TRUE(visitor.Tap("gotoMainBoardButton"));
    EXPECT_TRUE(game.Until([] { return GameManager::UI->IsShown("MergeMainBoard"); }));
    EXPECT_FALSE(Visitor::FindShown("WC26RankMainMenu"));
}

TEST_F(TeamRankScreens, RefreshAfterTheEndWaitsUntilTheResultIsAnnounced) {
    OpenTheMenuAsSupporterOf(7);
    // This first result leaves the event open although its time is over. Only the one put further
    // down ends it, and refresh has to work in between.
    Put("final_result", FinalResult(200, 32, 0));
    game.Sleep(7 * 86'400);
    game.Pass(1);
    ASSERT_TRUE(visitor.Tap("forceSyncButton"));
    game.Pass(3);
    EXPECT_FALSE(Rank().Ended());

    Put("final_result", FinalResult());
    ASSERT_TRUE(visitor.Tap("forceSyncButton"));
    game.Pass(4);
    EXPECT_TRUE(Rank().Ended());
    ASSERT_TRUE(visitor.Tap("closeButton2"));
    game.Pass(2);
    EXPECT_FALSE(Visitor::FindShown("WC26RankMainMenu"));
}

TEST_F(TeamRankScreens, TheMenuThatOpensAfterTheEndWaitsForTheResult) {
    Join(7);
    // Offline no result can arrive, so the menu opens in its waiting mode with play disabled, and
    // the event does not count as ended.
    Device::PretendNetwork(false);
    visitor.ComeBackAt(DateTime::Of(2027, 3, 1, 12));
    ASSERT_TRUE(visitor.Open("WC26RankMapTopEntrance", "WC26RankMainMenu"));
    game.Pass(1);
    const WC26RankMainMenu& menu = *Visitor::FindShown<WC26RankMainMenu>();
    EXPECT_TRUE(menu.waitingModeCanvasGroup->GetObject().IsActive());
    EXPECT_FALSE(menu.gotoMainBoardButton->interactable);
    EXPECT_FALSE(Rank().Ended());
}

TEST_F(TeamRankScreens, TheMapTellsALosingTeamsSupporterOfTheEndOnlyAfterIt) {
    Join(7);
    // The result is already synced before the end, so it is the clock alone that holds the panel
    // back at 15:00 and lets it come at 16:00.
    Put("final_result", FinalResult());
    Sync();
    visitor.ComeBackAt(DateTime::Of(2027, 2, 28, 15));
    EXPECT_FALSE(visitor.SettleUntil("WC26RankEndPanel"));
    visitor.ComeBackAt(DateTime::Of(2027, 2, 28, 16));
    EXPECT_TRUE(visitor.SettleUntil("WC26RankEndPanel"));
    visitor.Settle();
    EXPECT_FALSE(visitor.Tap("WC26RankMapTopEntrance"));
}
}  // namespace
