// The energy challenge and the pack challenge: what counts, and how they end.
#include "engine/ui/ScrollView.h"
#include "events/challenges/EnergyChallengeManager.h"
#include "events/challenges/PackChallengeManager.h"
#include "events/challenges/screens/ChallengeProp.h"
#include "events/challenges/screens/EnergyChallengeScreens.h"
#include "events/masters/MergeMastersModel.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "tests/events/kit/MapEventTest.h"
#include "tests/harness/Visitor.h"
#include "ui/buttons/DelayButton.h"

namespace {
using Items = std::vector<MergeItemData>;

// Both challenges must be running before a test begins. The checks in the constructor use EXPECT
// because ASSERT returns from its function, which a constructor doesn't allow.
struct Challenges : MapEventTest {
    Visitor visitor{game};

    Challenges()
        : MapEventTest(std::vector<std::string>{"EnergyChallenge", "PackChallenge", "MergeMasters"},
                       DateTime::Of(2026, 5, 21, 12), 9) {
        EXPECT_TRUE(Energy().ShowEntrance());
        EXPECT_TRUE(Packs().ShowEntrance());
    }
    static EnergyChallengeManager& Energy() { return EnergyChallengeManager::Instance(); }
    static PackChallengeManager& Packs() { return PackChallengeManager::Instance(); }
    // Ends on the map, having arrived there twice, so popups that wait for an arrival get two
    // chances.
    void VisitTheMapTwice() {
        for (int i = 0; i < 2; ++i) {
            visitor.GoToBoard();
            visitor.GoToMap();
        }
    }
};

// One way for the energy challenge to end. An energy of 0 means that nothing at all is paid, not a
// payment of zero.
struct Ending {
    const char* name;
    int coins;
    bool isBought;
    int daysLate;
    const char* answer;  // to the last popup
    int energy;
};
struct ChallengeEnding : Challenges, testing::WithParamInterface<Ending> {};

TEST_P(ChallengeEnding, ReachedMilestonesArePaidOnlyWithThePaidTrack) {
    const Ending& ending = GetParam();
    Player().AddCoin(ending.coins);
    if (ending.isBought) visitor.Credit(MergeItemData("5|3012|1"));
    // The answers are laid down before the clock moves, because the popups come up during the
    // visits. The last chance is always declined, so a purchase can come only from the answer of
    // the row.
    visitor.answers["EnergyChallengeRewardUnclaimedMenu"] = ending.answer;
    visitor.answers["EnergyChallengeLastChanceMenu"] = "giveUpButton";
    const std::int64_t end = Energy().EndTime();
    SleepUntil(end + 1 + ending.daysLate * Day);
    VisitTheMapTwice();
    EXPECT_FALSE(Energy().CheckActivityEnd());
    // The pause is counted from the end of the run, at least four days, even if the player comes
    // back nine days late.
    EXPECT_GE(Energy().Record().nextDynamicScheduleCoolDownTimeStamp, end + 4 * Day);
    EXPECT_EQ(paid["EnergyChallenge"],
              ending.energy ? Items{MergeItemData::EnergyItemData(ending.energy)} : Items{});
}
// 900 coins are worth 10 energy and 1600 are worth 20, but only with the track. At 900 without it
// no reminder is due, so its buyButton answer is never used; nine days late, the chance to buy is
// gone, while a track already bought still pays.
INSTANTIATE_TEST_SUITE_P(
    , ChallengeEnding,
    testing::Values(Ending{"ClosedWithTheTrack", 900, true, 0, "closeButton", 10},
                    Ending{"TakenAtLast", 1600, false, 0, "buyButton", 20},
                    Ending{"GivenUp", 1600, false, 0, "closeButton", 0},
                    Ending{"NotWorthAReminder", 900, false, 0, "buyButton", 0},
                    Ending{"LongAgoWithTheTrack", 900, true, 9, "claimButton", 10},
                    Ending{"LongAgo", 1600, false, 9, "buyButton", 0}),
    [](const auto& each) { return each.param.name; });

TEST_F(Challenges, APopupThatTheMapOpenedEndsItsStepWhenTheTimeIsUp) {
    PlayerBehaviorModel::Instance().Data.LoginData.playerReachLv5TimeStamp = Now() - 30 * Day;
    // The list type is written out because the two pointers have different types, from which a
    // braced list can't deduce a common one.
    for (Challenge* challenge : std::initializer_list<Challenge*>{&Energy(), &Packs()}) {
        const std::string popup = challenge->traits.name + "PopUpMenu";
        VisitTheMapTwice();
        // The visits before may have shown the popup already. Clearing the mark lets the map open
        // it by itself on the next arrival.
        challenge->SetOpenMenuEverPoped(false);
        visitor.GoToBoard();
        visitor.Tap("quitButton");
        ASSERT_TRUE(visitor.SettleUntil(popup)) << popup;
        SleepUntil(challenge->EndTime() + 1);
        game.Pass(2);
        EXPECT_FALSE(IsShown(popup));
        // If the step stayed open after its popup had gone, the steps after it would keep waiting.
        EXPECT_NE(GameRun::OpenStep(), challenge->traits.name + "Start");
        visitor.Settle();
    }
}

TEST_F(Challenges, TheOfferIsNotSoldAfterTheChallengeThatItUnlocks) {
    Player().AddCoin(900);
    for (int i = 0; i < 8; ++i) Packs().CountCard(1);
    for (Challenge* challenge : std::initializer_list<Challenge*>{&Energy(), &Packs()}) {
        const std::string name = challenge->traits.name;
        // Leaves enough time to open both menus by hand, with their waits, while the challenge
        // still runs. The next sleep then takes the clock just past the end with the offer on
        // screen.
        SleepUntil(challenge->EndTime() - 600);
        VisitTheMapTwice();
        ASSERT_TRUE(visitor.Open(name + "Entrance", name + "PopUpMenu"));
        game.Pass(3);
        ASSERT_TRUE(visitor.Open("claimButton", name + "BuyMenu"));
        SleepUntil(challenge->EndTime() + 1);
        game.Pass(2);
        EXPECT_FALSE(IsShown(name + "BuyMenu"));
        // The tap must fail because the button is no longer there, and the record must agree that
        // nothing was bought.
        EXPECT_FALSE(visitor.Tap("buyButton"));
        EXPECT_FALSE(challenge->Record().isBought);
        visitor.Settle();
    }
}

TEST_F(Challenges, WhoGoesOnTappingCollectOrTheCrossBuysNothing) {
    Player().AddCoin(1600);
    VisitTheMapTwice();
    ASSERT_TRUE(visitor.Open("EnergyChallengeEntrance", "EnergyChallengePopUpMenu"));
    game.Pass(3);
    const auto& menu = *Visitor::FindShown<EnergyChallengePopUpMenu>();
    // The list is dragged up first so that the third row is on screen and can be tapped.
    const Vector2 list = GameRun::PointOf(menu.scrollRect->GetObject());
    game.Drag(list, list + Vector2(0, 300));
    game.Pass(1);
    // Taps one fixed place ten times over 3.5 seconds, so that the later taps fall on whatever has
    // opened there in the meantime.
    const auto goOnTapping = [&](Vector2 place) {
        for (int i = 0; i < 10; ++i) {
            game.Tap(place);
            game.Pass(0.35);
        }
    };
    const auto rows = menu.GetObject().FindAllBeneath<ChallengeProp>();
    goOnTapping(GameRun::PointOf(rows[2]->claimButton->GetObject()));
    EXPECT_FALSE(Energy().Record().isBought);
    game.Pass(1);
    // The taps on Collect must have opened the offer, which is read here without a check.
    const auto& offer = *Visitor::FindShown<EnergyChallengeBuyMenu>();
    // The place is 41 off the middle of the cross, where a hurried finger may land.
    goOnTapping(GameRun::PointOf(offer.closeButton->GetObject()) + Vector2(0, 41));
    EXPECT_FALSE(Energy().Record().isBought);
}

TEST_F(Challenges, OnesThatAClockWeeksAheadHasBegunGiveWay) {
    // The clock goes eight weeks ahead and back again. Challenges begun in the future would then
    // end weeks from now, so they must be replaced by ones that end within five days.
    for (const int days : {56, -56}) {
        game.Sleep(days * Day);
        VisitTheMapTwice();
        EXPECT_TRUE(Energy().ShowEntrance());
        EXPECT_TRUE(Packs().ShowEntrance());
    }
    EXPECT_LT(Energy().EndTime(), Now() + 5 * Day);
}

TEST_F(Challenges, ASaveWithFewerStarsIsFilledUp) {
    // A record with one count and an empty one are saved, then read back by the restart. Each must
    // come out with five places, keeping the 3 and filling up with zeros.
    PackChallengeModel::Instance().Data.cardNumProgress = {3};
    PackChallengeModel::Instance().Data.cardNumGotAfterEndTime = {};
    PackChallengeModel::Instance().SaveToLocal();
    game.Frame();
    game.KillAndRestart();
    EXPECT_EQ(Packs().Record().cardNumProgress, (Ids{3, 0, 0, 0, 0}));
    EXPECT_EQ(Packs().Record().cardNumGotAfterEndTime, Ids(5));
}

TEST_F(Challenges, CoinsAfterTheEndSeedTheNextChallengeWhoseOfferFollowsTheStreak) {
    EXPECT_EQ(Energy().Record().packID, 3801);
    // Each refusal has its own cause: no coins and no track here, too few coins for the second
    // milestone below, and at the end a reward that was already claimed.
    EXPECT_FALSE(Energy().Claim(1));
    Player().AddCoin(300);
    Energy().OnKeyBought(1);
    EXPECT_FALSE(Energy().Claim(2));
    EXPECT_TRUE(Energy().Claim(1));
    EXPECT_FALSE(Energy().Claim(1));

    Player().SetIsRemoveAds(true);
    SleepUntil(Energy().EndTime() + 1);
    // These coins come after the end, so they must not count for the old run but appear as the 70
    // the next one starts with.
    Player().AddCoin(70);
    Energy().EndActivity();
    EXPECT_FALSE(Energy().ShowEntrance());
    SleepUntil(Energy().Record().nextDynamicScheduleCoolDownTimeStamp + 1);
    ASSERT_TRUE(Energy().ShowEntrance());
    EXPECT_EQ(Energy().Record().coinProgress, 70);
    EXPECT_EQ(Energy().Record().packID, 3803);
}

TEST_F(Challenges, AmongTheMergeMastersPointsCountInPlaceOfCoins) {
    Player().AddCoin(100);
    MergeMastersModel::Instance().StartActivity();
    Player().AddCoin(100);
    // The figures fit a rate of 1.8 coins to a point: 100 coins become 55 points, cut down from
    // 55.5, and the second hundred adds nothing. Five more points make 60, which turn back into
    // 108 coins.
    EXPECT_EQ(Energy().Record().coinProgress, 55);
    MergeMastersModel::Instance().AddScore(5);
    MergeMastersModel::Instance().EndActivity();
    EXPECT_EQ(Energy().Record().coinProgress, 108);
}

TEST_F(Challenges, CardsCountByTheirStarsAndLikeRewardsAreSummed) {
    // Eight cards each of one, two and three stars are counted. The stars 0 and 6 lie outside the
    // five places and must be ignored without harm.
    for (int i = 0; i < 8; ++i)
        for (int star : {1, 2, 3, 0, 6}) Packs().CountCard(star);
    EXPECT_EQ(Packs().GetRewardNotClaimed(), (Items{{20, 1, 2}, {20, 2, 1}}));

    const std::int64_t end = Packs().EndTime();
    SleepUntil(end + 1);
    Packs().CountCard(4);  // between two runs: lost
    // This card falls late enough to count for the next run. It fills the fifth place, while the
    // four-star card from before would have shown as a 1 in the fourth.
    SleepUntil(end + 22 * Day);
    Packs().CountCard(5);
    Packs().EndActivity();
    ASSERT_TRUE(Packs().ShowEntrance());
    EXPECT_EQ(Packs().Record().cardNumProgress, (Ids{0, 0, 0, 0, 1}));
}
}  // namespace
