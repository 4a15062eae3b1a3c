// Takes every feature through its life, undisturbed and with each kind of mishap.
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "engine/scene/SceneObject.h"
#include "player/saves/LivingModels.h"
#include "player/saves/SaveDataUtil.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardPanel.h"
#include "tests/harness/Belongings.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/MissingContent.h"
#include "tests/harness/Screens.h"
#include "tests/lives/LifeRun.h"
#include "ui/forms/FormFaults.h"

namespace {
constexpr int Day = 86'400;

// A second finger that closes popups while rewards still fly, as if nothing kept touches away then.
class HastyFinger {
public:
    explicit HastyFinger(GameRun& game) : game(game), formerWatcher(game.afterFrame) {
        game.afterFrame = [this] {
            formerWatcher();
            if (std::exchange(isDown, false)) return Input::FeedRelease(Finger, at);
            const SceneObject* close = FindCloseButton();
            if (!close) return;
            isDown = true;
            at = Screen::FromWorld(close->GetTransform().GetPosition());
            Input::FeedPress(Finger, at);
        };
    }
    ~HastyFinger() { game.afterFrame = formerWatcher; }

private:
    static constexpr int Finger = 1;  // the player's own is 0

    static const SceneObject* FindCloseButton() {
        if (!GameRun::IsOnMap() || RewardManager::Instance().GettingRewardCount() == 0)
            return nullptr;
        if (auto* panel = RewardManager::Instance().CurrentRewardPanel())
            panel->SetClearBgActive(false);
        const UIForm* top = Visitor::TopForm();
        if (!top || top->UIType != UIFormType::PopupUI) return nullptr;
        const SceneObject* button = top->GetObject().FindNamed("closeButton");
        return button && button->IsActive() && Visitor::CanBeTouched(*button) ? button : nullptr;
    }

    GameRun& game;
    std::function<void()> formerWatcher;
    bool isDown = false;
    Vector2 at;
};

struct Lives : testing::TestWithParam<std::string> {
    const Life& life = *Life::Find(GetParam());
    MissingContent missing;
    Life::Amounts undisturbed, paidToWhoWaits, paidToWhoLeft;

    void Run(const char* mishap, void (Lives::*play)(LifeRun&)) {
        SCOPED_TRACE(mishap);
        try {
            LifeRun run(life, settings);
            (this->*play)(run);
            ExpectNothingIsLeftOpen(run);
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what() << " (at the station \"" << station << "\")";
        }
    }

    void Play(LifeRun& run, const Life::Station& next) {
        station = next.name;
        run.Play(next.play);
    }
    void PlayAllButTheLast(LifeRun& run) {
        for (std::size_t i = 0; i + 1 < life.stations.size(); ++i) Play(run, life.stations[i]);
    }
    void PlayEnd(LifeRun& run, const std::vector<int>& secondsLater = {60, 2 * Day}) {
        station = "end";
        run.PlayEnd(secondsLater);
    }

    void Undisturbed(LifeRun& run) {
        run.atTap = [this](int tap) { lastTap = tap; };
        for (auto& each : life.stations) Play(run, each);
        run.atTap = nullptr;
        isOverBeforeItsEnd = life.isOver && life.isOver();
        PlayEnd(run);
        for (auto& form : life.mustShow) EXPECT_TRUE(run.HasShown(form)) << form << " was not met";
        ExpectAllTravelsWithTheSave();
        undisturbed = run.Paid();
        EXPECT_FALSE(undisturbed.empty()) << "it paid nothing";
        EXPECT_THAT(missing.Lines(), testing::IsEmpty());
    }

    // When each of its forms first stands, after each first tap in one, after each station, and when
    // records are saved that have not changed together before: between a price and what it buys.
    void WithKills(LifeRun& run) {
        run.atNewMoment = [&](const std::string& moment) {
            if (!moment.starts_with("MapTopPanelManager") && moment != "MergeMainBoard") run.Kill();
        };
        for (auto& each : life.stations) {
            Play(run, each);
            run.Play([](Visitor& visitor) { visitor.game.KillAndRestart(); });
        }
        PlayEnd(run);
        EXPECT_EQ(run.Paid(), undisturbed);
    }

    // What comes after a reward comes all the same, at the latest when the player is back.
    void ClosingWhileRewardsFly(LifeRun& run) {
        for (auto& each : life.stations) {
            {
                const HastyFinger finger(run.game);
                Play(run, each);
                run.visitor.Settle();
            }
            Play(run, each);
        }
        run.visitor.Settle();
        if (isOverBeforeItsEnd) EXPECT_TRUE(life.isOver());
        PlayEnd(run);
        EXPECT_EQ(run.Paid(), undisturbed);
    }

    // Finds the taps after which something is still on its way to the player.
    void Unhurried(LifeRun& run) {
        run.atTap = [&](int tap) {
            run.game.Pass(1);
            const Belongings before = Belongings::Now();
            run.game.Pass(8);
            if (!Belongings::Now().ChangesSince(before).empty()) tapsWithMoreToCome.push_back(tap);
        };
        for (auto& each : life.stations) Play(run, each);
        run.atTap = nullptr;
        PlayEnd(run);
    }

    // Breaks the stations off a second after a tap, and comes back only after the end. What was on
    // its way to the player then is owned all the same.
    Life::Amounts PaidWithoutMoreTaps(LifeRun& run, void (*leave)(LifeRun&)) {
        struct BrokenOff {};
        run.atTap = [this](int tap) {
            if (tap == lastTap) throw BrokenOff();
        };
        try {
            for (auto& each : life.stations) Play(run, each);
        } catch (const BrokenOff&) {
            run.game.Pass(1);
        }
        run.atTap = nullptr;
        leave(run);
        PlayEnd(run);
        return run.Paid();
    }

    void LeavingAfterTheLastTap(LifeRun& run) {
        paidToWhoWaits = PaidWithoutMoreTaps(run, [](LifeRun& played) { played.visitor.Settle(); });
    }

    void KilledAfterTheLastTap(LifeRun& run) {
        const Life::Amounts paid =
            PaidWithoutMoreTaps(run, [](LifeRun& played) { played.game.KillAndRestart(); });
        EXPECT_EQ(paid, paidToWhoWaits);
    }

    void WaitingAfterATap(LifeRun& run) {
        paidToWhoWaits = PaidWithoutMoreTaps(run, [](LifeRun& played) {
            played.game.Pass(12);
            played.game.KillAndRestart();
        });
    }

    // Each of its forms fails to load once.
    void WithFailingForms(LifeRun& run) {
        FormFaults::FailOnce(LifeRun::FormsOf({life.feature, "EventKit"}));
        for (auto& each : life.stations) {
            for (int visit = 0; visit < 2; ++visit) {
                Play(run, each);
                run.visitor.Settle();
            }
        }
        PlayEnd(run);
        EXPECT_EQ(run.Paid(), undisturbed);
    }

    void LeavingBeforeItsEnd(LifeRun& run) {
        PlayAllButTheLast(run);
        PlayEnd(run);
        paidToWhoLeft = run.Paid();
    }

    // By then the next run has begun, where there is one.
    void LeavingForWeeks(LifeRun& run) {
        PlayAllButTheLast(run);
        PlayEnd(run, {52 * Day});
        // The tombola's tokens and the piggy's diamonds wait for three days.
        ExpectWhoLeftIsPaid(run, {"Wheel", "PiggyBank"});
    }

    void EndingWhileItsScreenIsOpen(LifeRun& run) {
        PlayAllButTheLast(run);
        Play(run, {"open screen", life.openScreen});
        run.game.Sleep(life.end->SecondsSince(run.visitor.Now()) - 2);
        run.game.Pass(5);  // also through the very second of the end
        run.visitor.Settle();
        ExpectTheBoardTakesTouches(run);
        PlayEnd(run);
        // The chores pay for the days of the week on which the player was there.
        if (life.feature == "SevenDay") return ExpectWhoLeftIsPaid(run, {});
        EXPECT_EQ(run.Paid(), paidToWhoLeft);
    }

    // For one visit the device believes that it is some weeks earlier, as after an empty battery.
    void WithTheClockBehind(LifeRun& run) {
        constexpr double Behind = 28 * Day;
        PlayAllButTheLast(run);
        run.game.RestartAfter(-Behind);
        ExpectTheBoardTakesTouches(run);
        run.visitor.GoToMap();
        run.game.RestartAfter(Behind);
        Play(run, life.stations.back());
        PlayEnd(run);
        EXPECT_EQ(run.Paid(), undisturbed);
    }

    void WithItsScheduleGone(LifeRun& run) {
        for (auto& words : life.errorsWithoutSchedule) AllowErrors(words);
        PlayAllButTheLast(run);
        run.DropScheduleRows();
        run.game.Restart();
        ExpectTheBoardTakesTouches(run);
        PlayEnd(run);
        ExpectNoMoreWasPaid(run);
        // The lost row itself told what these still owed.
        ExpectWhoLeftIsPaid(run, {"Excavation", "GateBoard", "EndlessTreasureType2", "Wheel"});
    }

    void ExpectWhoLeftIsPaid(const LifeRun& run, const std::set<std::string>& butIn) {
        if (butIn.contains(life.feature)) return;
        Life::Amounts paid = run.Paid();
        for (auto& [item, amount] : paidToWhoLeft) EXPECT_GE(paid[item], amount) << item;
    }

    void ExpectNoMoreWasPaid(const LifeRun& run) {
        for (auto& [item, amount] : run.Paid()) EXPECT_LE(amount, undisturbed[item]) << item;
    }

    static void ExpectTheBoardTakesTouches(LifeRun& run) {
        run.visitor.GoToBoard();
        EXPECT_TRUE(MainBoard::TakesDrags(run.game));
    }

    void ExpectNothingIsLeftOpen(LifeRun& run) {
        run.atNewMoment = nullptr;
        const bool mayHaveBegunAgain =
            life.end && run.visitor.Now() > life.end->AddSeconds(7 * Day);
        if (life.isOver && !mayHaveBegunAgain) EXPECT_TRUE(life.isOver());
        EXPECT_FALSE(Screens::IsMasked());
        EXPECT_EQ(GameRun::OpenStep(), "");
        ExpectTheBoardTakesTouches(run);
    }

    // What a device keeps to itself is lost on the next one.
    static void ExpectAllTravelsWithTheSave() {
        std::set<const ILocalDebounceSave*> travelling;
        for (const ModelKind& kind : AllModels()) travelling.insert(&kind.instance());
        for (const SavedModel* model : LivingModels())
            EXPECT_TRUE(travelling.contains(model))
                << "hand " << model->TypeName() << "'s model in with Feature::Model";
    }

    GameRun::Settings settings;
    std::string station;
    int lastTap = 0;
    bool isOverBeforeItsEnd = false;
    std::vector<int> tapsWithMoreToCome;
};

TEST_P(Lives, PaysOnceAndLeavesAPlayableGameWhateverHappens) {
    Run("undisturbed", &Lives::Undisturbed);
    if (HasFailure()) return;
    Run("closing while rewards fly", &Lives::ClosingWhileRewardsFly);
    Run("with kills", &Lives::WithKills);
    if (life.end && lastTap > 0) {
        Run("leaving after the last tap", &Lives::LeavingAfterTheLastTap);
        Run("killed after the last tap", &Lives::KilledAfterTheLastTap);
        settings.frame = 1.0 / 20;
        Run("unhurried", &Lives::Unhurried);
        for (const int tap : tapsWithMoreToCome) {
            SCOPED_TRACE(lastTap = tap);
            Run("waiting after a tap", &Lives::WaitingAfterATap);
            Run("killed after a tap", &Lives::KilledAfterTheLastTap);
        }
        settings = {};
    }
    Run("with failing forms", &Lives::WithFailingForms);
    if (life.end && life.openScreen) {
        Run("leaving before its end", &Lives::LeavingBeforeItsEnd);
        Run("leaving for weeks", &Lives::LeavingForWeeks);
        Run("ending while its screen is open", &Lives::EndingWhileItsScreenIsOpen);
    }
    if (life.schedule.table.empty()) return;
    Run("with the clock behind", &Lives::WithTheClockBehind);
    Run("with its schedule gone", &Lives::WithItsScheduleGone);
}

INSTANTIATE_TEST_SUITE_P(Of, Lives, testing::ValuesIn(Life::Names()),
                         [](auto& info) { return info.param; });

TEST(Features, EachOneHasALife) {
    // Kits, and what every other life meets.
    const std::set<std::string> withoutOne{"Story",   "StoryCoins", "Guide",  "EventKit",
                                           "DrawKit", "ContestKit", "Console"};
    for (const std::string& feature : Features::Names()) {
        const bool hasLife = std::ranges::any_of(
            Life::All(), [&](const Life& life) { return life.feature == feature; });
        EXPECT_TRUE(hasLife || withoutOne.contains(feature))
            << "tell how a player meets, plays and ends " << feature << " in tests/lives/*/"
            << feature << "Life.cpp (see Life.h)";
    }
}
}  // namespace
