// Who taps quickly goes on for a moment, and must not pay for what comes up there. So every life is
// played once more by a finger that goes on wherever it has tapped: it pays for nothing but what the
// first tap has bought, and is paid the same as one that taps once.
#include "engine/scene/Pointer.h"
#include "minigame/RazizudiModel.h"
#include "minigame/banks/RazizudiCampaignBank.h"
#include "minigame/screens/RazizudiLaunchArgs.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/ScriptedServices.h"
#include "tests/lives/LifeRun.h"

namespace {
// Repeats lives with a finger that taps on after the visitor's taps, and compares what was spent
// and earned with a run that taps once. The link is the visitor's afterTap hook: GoOnTapping sets
// it, and it checks after the further taps that Payments reads as before them. The second suite
// uses the same hook on popups that the lives do not reach. The third goes without it and times
// single taps on buttons for films.
constexpr double Paces[] = {0.1, 0.45};  // seconds between two taps

// Puts the counters into one text, so that a single comparison covers them all and a failure
// prints which kind of payment has grown.
std::string Payments(GameRun& game) {
    const ScriptedServices& told = game.GetServices();
    return Format(
        "offers for {0}, {1} payments in diamonds, {2} in speed cards, {3} in tickets, {4} films",
        GameManager::PlayerData->GetIapValue2(), told.CountOf("Diamond_Spend"),
        told.CountOf("CookingBoost_Spend"), told.CountOf("WheelV2_StoreExchange"),
        told.CountOf("Reward_Ads_Show"));
}

// The hook keeps a reference to the run's game, so it must not be called once the run is gone. The
// pace is copied.
void GoOnTapping(LifeRun& run, double pace) {
    run.visitor.afterTap = [&game = run.game, pace](const std::string& button) {
        constexpr int FurtherTaps = 8;
        constexpr double Rest = 0.8;  // the next tap of the life is meant again
        // Read when the first tap is done, so what that tap has bought is part of the baseline and
        // only later purchases fail the check.
        const std::string paidByTheFirst = Payments(game);
        for (int tap = 0; tap < FurtherTaps; ++tap) {
            game.TapAgain({-10, 0});
            game.Pass(pace);
        }
        EXPECT_EQ(Payments(game), paidByTheFirst) << button << ", tapped every " << pace << " s";
        // Longer than both paces. The film test below lets a tap count after 0.75 seconds without
        // one, so after 0.8 the life's next tap is not taken for one more of the same series.
        game.Pass(Rest);
    };
}

GameRun::Settings Quickly() {
    GameRun::Settings with;
    // At this rate the quicker pace of 0.1 seconds spans three frames.
    with.frame = 1.0 / 30;
    return with;
}

// What the life has paid. Without a pace the finger taps once.
Life::Amounts Play(const Life& life, double pace = 0) {
    LifeRun run(life, Quickly());
    for (const Life::Station& station : life.stations) {
        // With a pace the station is played twice: first with the tapping finger, then plainly.
        // The plain round finishes what the finger missed, and since the sums must equal those of
        // a single tap, a station that was already done must not pay again.
        if (pace > 0) {
            GoOnTapping(run, pace);
            try {
                // Losing the way is no failure here. A payment too many still is one, as EXPECT
                // records it without throwing.
                run.Play(station.play);
            } catch (const std::exception&) {  // the finger has led somewhere else
                run.game.Restart();
            }
            // Without this the plain round below would tap on, too.
            run.visitor.afterTap = nullptr;
        }
        run.Play(station.play);
    }
    run.PlayEnd();
    return run.Paid();
}

struct TappingOn : testing::TestWithParam<std::string> {};

TEST_P(TappingOn, BuysNothingMoreAndIsPaidTheSame) {
    // Dereferenced without a check, which relies on the parameters coming from Life::Names().
    const Life& life = *Life::Find(GetParam());
    const Life::Amounts once = Play(life);
    for (const double pace : Paces) EXPECT_EQ(Play(life, pace), once) << pace;
}

// The life's name becomes the test's name, so it may hold only letters, digits and underscores,
// and no two may be alike.
INSTANTIATE_TEST_SUITE_P(Of, TappingOn, testing::ValuesIn(Life::Names()),
                         [](auto& info) { return info.param; });

// ---- What no life taps

void Cook(Visitor& visitor) {
    constexpr int Oven = 101654, Flatbread = 101581, Herbs = 100061;
    // Gives the player something to speed the cooking up with, so that tapping on has something it
    // could spend.
    visitor.Credit(MergeItemData::AccelerateItemData(20));
    MainBoard::Put(visitor.game, Oven, 4, 3);
    // Both materials pass through the same square, 4, 4, so the first must have gone into the oven
    // before the second is put there.
    for (const int material : {Flatbread, Herbs}) {
        MainBoard::Put(visitor.game, material, 4, 4);
        visitor.game.Drag(MainBoard::PointOf(4, 4), MainBoard::PointOf(4, 3));
        visitor.game.Pass(1);
    }
    EXPECT_TRUE(visitor.Tap("startCookButton"));
}

void OpenAChest(Visitor& visitor) {
    constexpr int Chest = 100750;
    MainBoard::Put(visitor.game, Chest, 4, 3);
    visitor.game.Tap(MainBoard::PointOf(4, 3));
    EXPECT_TRUE(visitor.Tap("unlockButton"));
}

// "Watch" comes up over the upper half of the square.
void TapAGeneratorDry(Visitor& visitor) {
    constexpr int Bucket = 101555, Row = 1, Column = 5;
    MainBoard::Clear(visitor.game);
    MainBoard::Put(visitor.game, Bucket, Row, Column);
    visitor.game.Pass(12);  // an ad loads
    // Leaves two units: of 100, 98 are used. The tapping is to run out of energy, so that the menu
    // comes up beneath the finger.
    GameManager::PlayerData->UseEnergy(GameManager::PlayerData->GetEnergy() - 2);
    visitor.game.Tap(MainBoard::PointOf(Row, Column) - Vector2(0, 45));
    // The bucket is tapped through the game and not through the visitor, so the hook has to be
    // called by hand.
    visitor.afterTap("bucket");
    // Shows that the menu did come up. Otherwise the taps would have met nothing to buy and proved
    // nothing.
    EXPECT_TRUE(GameManager::UI->IsShown("MergeNoEnergyMenu"));
}

void GetThePassForItsEnergy(Visitor& visitor) {
    GameManager::UI->ShowNoEnergyMenu(true, false);
    visitor.game.Pass(1);
    EXPECT_TRUE(visitor.Tap("jumpToTaskPassButton"));
}

// With two more entrances above it, this one lies beside the price in its popup.
void LookAtTheChallenge(Visitor& visitor) {
    visitor.GoToMap();
    visitor.GoToBoard();
    visitor.GoToMap();
    EXPECT_TRUE(visitor.Tap("PackChallengeEntrance"));
}

TEST(TappingOnElsewhere, BuysNothingMore) {
    const Life player{.feature = "PackChallenge",
                      .needs = {"Cards", "EnergyChallenge", "TaskPass"},
                      .begin = DateTime::Of(2026, 5, 21, 12),
                      .level = 20};
    for (const auto tap :
         {Cook, OpenAChest, TapAGeneratorDry, GetThePassForItsEnergy, LookAtTheChallenge})
        for (const double pace : Paces) {
            // Five scenes at two paces make ten runs, each with a game of its own, so no popup or
            // prop is left over for the next.
            LifeRun run(player, Quickly());
            run.visitor.GoToBoard();
            // Set only after the way to the board, so that just the taps of the scene itself are
            // repeated. The check for payments sits in this hook.
            GoOnTapping(run, pace);
            tap(run.visitor);
        }
}

// ---- Films

void Present(Visitor& visitor, RewardPanelType panel) {
    visitor.Settle();
    RewardManager::Instance().AddNeedGetReward(MergeItemData::EnergyItemData(5), "Test");
    RewardManager::Instance().ShowNeedGetRewards(panel, false);
}

void PlayThePuzzleWithoutTools(Visitor&) {
    // With no tools left, a tap on a tool's button is a case for a film instead of using one up.
    RazizudiModel::Instance().Data.hintToolCount = 0;
    RazizudiModel::Instance().Data.revealCatToolCount = 0;
    RazizudiCampaignBank::Instance().EnsureLoaded();
    GameManager::UI->ShowUIForm("RazizudiMenu", {}, {}, RazizudiMenuLaunchArgs::Campaign(6));
}

struct Film {
    const char* name;
    const char* feature;
    const char* button;
    // A plain function pointer, so the lambdas in the list below cannot capture anything.
    void (*comeThere)(Visitor&);
};
struct TappingOnFilms : testing::TestWithParam<Film> {};

TEST_P(TappingOnFilms, BeginsNoneBeforeARest) {
    const Life player{.feature = GetParam().feature};
    LifeRun run(player, Quickly());
    GameRun& game = run.game;
    GetParam().comeThere(run.visitor);
    game.Pass(12);  // an ad loads

    // Has to come right before the taps: by then 12 seconds have passed without one, and still the
    // first tap must not begin a film.
    Pointer::Interrupt();
    const auto tap = [&] {
        game.TapOn(GetParam().button);
        game.Pass(0.45);
        return game.GetRunningAd() != nullptr;
    };
    // Taps 0.45 seconds apart begin no film, however many came before. The 0.3 seconds after them
    // stretch the last gap to 0.75, and then one tap is enough. The rest that the game asks for
    // must lie between these two.
    for (int taps = 0; taps < 4; ++taps) ASSERT_FALSE(tap());
    game.Pass(0.3);
    EXPECT_TRUE(tap());
}

// Several entries share a feature or a button, so the first field tells them apart and serves as
// the test's name.
INSTANTIATE_TEST_SUITE_P(
    At, TappingOnFilms,
    testing::Values(
        Film{"SignIn", "SignIn", "watchAdsButton",
             [](Visitor& visitor) { visitor.SettleUntil("DailySignInMenu"); }},
        Film{"SignInPanel", "SignIn", "watchAdsButton",
             [](Visitor& visitor) { Present(visitor, RewardPanelType::DailySignInRewardPanel); }},
        Film{"StarBox", "Board", "watchAdsButton",
             [](Visitor& visitor) {
                 Present(visitor, RewardPanelType::MergeDecorationChestRewardPanel);
             }},
        Film{"AdPass", "AdPass", "watchAdsButton",
             [](Visitor& visitor) { visitor.Open("AdsActivityEntrance", "AdsActivityPopUp"); }},
        Film{"PuzzleHint", "Puzzle", "hintTool", PlayThePuzzleWithoutTools},
        Film{"PuzzleReveal", "Puzzle", "revealCatTool", PlayThePuzzleWithoutTools}),
    [](auto& info) { return std::string(info.param.name); });
}  // namespace
