// A player made of chance takes part in each contest while every feature is awake, with kills, long
// pauses and the back key at any moment. Nothing gets stuck, and all that is won is paid once.
#include <gtest/gtest.h>

#include "engine/base/Format.h"
#include "engine/data/Json.h"
#include "engine/frame/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "events/park/AmusementParkManager.h"
#include "events/penguin/PenguinContestManager.h"
#include "events/race/RaceActivityV2Manager.h"
#include "events/streak/StreakContestManager.h"
#include "framework/util/TypeNames.h"
#include "rewards/CreditEffects.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/Screens.h"
#include "tests/harness/ScriptedServices.h"
#include "tests/harness/Visitor.h"
#include "tests/merge/chance/Dice.h"
#include "ui/forms/UIForm.h"

namespace {
using Amounts = std::map<std::string, int>;  // of items, by "type|id"

// Amounts are summed under type and id, so a reward paid in several parts equals the same reward
// paid at once. A new key starts at zero.
void Add(Amounts& amounts, const std::vector<MergeItemData>& items) {
    for (const MergeItemData& item : items)
        amounts[Format("{0}|{1}", item.itemType, item.itemID)] += item.itemNum;
}

// What a contest owes, reckoned from what it reports and from its rows.
struct Account {
    // Filled by the kinds of account below and compared at the end with what the player was really
    // paid.
    Amounts due;
    virtual ~Account() = default;
    virtual void Hear(const std::string& /*event*/, const Json& /*facts*/) {}
    virtual void AfterFrame() {}
    virtual bool IsOver() const = 0;
};

// A fact that is absent or not a whole number counts as zero and so adds nothing to a score.
int Number(const Json& facts, const char* name) {
    const Json* number = facts.Find(name);
    return number ? static_cast<int>(number->AsWhole().value_or(0)) : 0;
}

// The score only grows with the wins reported, and a win owes the stages it passes. From 10 to 35
// these are the stages that need 11 to 35; one at exactly 35 is owed now and not again after the
// next win.
struct PenguinAccount : Account {
    int score = 0;
    void Hear(const std::string& event, const Json& facts) override {
        if (event != "SoloCompetition_Win") return;
        // The exchange stores the new score and hands back the old one, the lower bound for the
        // rows below.
        const int before = std::exchange(score, score + Number(facts, "RewardScore"));
        for (auto* stage : TableOf<DTPenguinContest>()->GetRewardConfigs(1))
            if (stage->NeedScore > before && stage->NeedScore <= score)
                Add(due, stage->RewardList());
    }
    bool IsOver() const override { return !PenguinContestModel::Instance().HasActiveSchedule(); }
};

// The report carries the score held after the win, not the gain, so the gain is the difference
// from the score noted before. If 20 was noted and 50 is reported, the win brought 30.
struct StreakAccount : Account {
    int scoreBefore = 0, score = 0;
    std::size_t stages = 0;
    void Hear(const std::string& event, const Json& facts) override {
        if (event != "Hamburger_Success") return;
        score += Number(facts, "RewardScore") - scoreBefore;
        scoreBefore = Number(facts, "RewardScore");
        const auto rows = TableOf<DTStreakContest>()->GetRewardConfigs(1);
        // One win may pass several stages. Each takes its need from the score: 50 against a need
        // of 40 leaves 10 for the next. The index never goes back, so no stage is owed twice.
        for (; stages < rows.size() && score >= rows[stages]->NeedScore; ++stages) {
            score -= rows[stages]->NeedScore;
            Add(due, rows[stages]->RewardList());
        }
    }
    // A stage that is paid takes its score away.
    void AfterFrame() override { scoreBefore = StreakContestModel::Instance().Data.rewardScore; }
    bool IsOver() const override { return !StreakContestModel::Instance().HasActiveSchedule(); }
};

struct RaceAccount : Account {
    void Hear(const std::string& event, const Json& facts) override {
        if (event != "MotoChallenge_Succeed") return;
        // The reported round is lowered by one before the rows are looked up. The rank counts from
        // one, and a rank outside the list makes at() throw instead of reading a wrong reward.
        const int round = Number(facts, "PlayerRound") - 1;
        const int rank = RaceActivityV2Model::Instance().Data.lastRoundPlayerRank;
        const auto& table = *TableOf<DTRaceActivityV2>();
        const auto* row = table.GetSingleRoundAccordingToPlayerData(round, 0);
        Add(due, row->RewardListList().at(static_cast<std::size_t>(rank - 1)));
        Add(due, table.GetOverallData(1, 0)->RewardListAfter(round));
    }
    bool IsOver() const override { return RaceActivityV2Model::Instance().Data.scheduleID < 1; }
};

// The park is followed by its state instead of its reports. A step from stage 2 to 3 means that
// stage 2 was finished and is owed; any other change, such as a fall to 0, owes nothing.
struct ParkAccount : Account {
    int stage = 0;
    const AmusementParkOverallData* row = nullptr;
    void AfterFrame() override {
        const auto& park = AmusementParkManager::Instance();
        const int now = park.Data().stageID;
        if (row && now == stage + 1) Add(due, row->RewardList());
        stage = now;
        // The row is kept for the next frame, because after the step the park already stands at
        // the following stage. Without a stage there is no row, so entering the first one owes
        // nothing.
        row = now > 0 ? park.StageRow(now) : nullptr;
    }
    bool IsOver() const override { return AmusementParkManager::Instance().Data().scheduleID < 1; }
};

// Gives a plain function for each kind of account, so the table of contests stays copyable and a
// player gets an account of his own.
template <class Kind>
std::unique_ptr<Account> Make() {
    return std::make_unique<Kind>();
}

struct Contest {
    const char* name;
    DateTime begin;  // it lasts less than a week
    const char *entrance, *unit;
    int tokenId;
    // Compared as beginnings of the reported source. No entry may be the beginning of another in
    // the same list, or one payment would be counted twice.
    std::vector<std::string> sources;  // of its rewards
    std::unique_ptr<Account> (*makeAccount)();
};

const Contest Contests[] = {
    {"Penguin",
     DateTime::Of(2026, 5, 5, 12),
     "PenguinContestEntrance",
     "PenguinContestEntranceUnit",
     10901,
     {"PenguinContest_ProgressReward", "Penguin Contest Reward"},
     Make<PenguinAccount>},
    {"Streak",
     DateTime::Of(2026, 5, 19, 12),
     "StreakContestEntrance",
     "StreakContestMergeBarUnit",
     10801,
     {"Streak Contest Reward"},
     Make<StreakAccount>},
    {"Race",
     DateTime::Of(2026, 4, 28, 12),
     "RaceActivityV2Entrance",
     "RaceActivityV2EntranceUnit",
     1301,
     {"RaceActivityV2", "RaceOverallReward"},
     Make<RaceAccount>},
    {"Park",
     DateTime::Of(2026, 5, 12, 12),
     "AmusementParkEntrance",
     "AmusementParkMergeBarUnit",
     1701,
     {"AmusementStage"},
     Make<ParkAccount>},
};

class ContestPlayer {
public:
    ContestPlayer(const Contest& played, int seed)
        : contest(played),
          dice(static_cast<std::uint64_t>(seed)),
          account(played.makeAccount()),
          game(SettingsFor(played)) {
        visitor.BecomePlayer(8, 17);
        // The features wake at the next start, so this must come before the return at the opening.
        // The listener and the frame hook are also set before it, so that no payment or report
        // after the opening is missed.
        game.WakeAtNextStart(Features::Choice::Everything());
        RewardCredited().Add(
            On(listening, [this](const MergeItemData& item, const std::string& source) {
                for (auto& own : contest.sources)
                    if (source.starts_with(own)) Add(paid, {item});
            }));
        game.afterFrame = [this] { AfterFrame(); };
        visitor.ComeBackAt(contest.begin);
    }

    void PlayToTheEnd() {
        while (visitor.Now() < contest.begin.AddDays(7)) Move();
        // What is left is settled on the next visits.
        for (int visit = 0; visit < 4; ++visit) {
            visitor.GoToMap();
            visitor.GoToBoard();
            // Each round visits map and board and then lets a day pass, so that rewards and
            // closing panels still waiting get their turn before the accounts are compared.
            visitor.ComeBackAt(visitor.Now().AddDays(1));
        }
        visitor.GoToMap();
    }

    const Contest& contest;
    Dice dice;
    std::unique_ptr<Account> account;
    Amounts paid;
    std::string story;

private:
    // It is static because it runs while the members are still being built, before there is a
    // game. The start lies two minutes before the opening.
    static GameRun::Settings SettingsFor(const Contest& played) {
        GameRun::Settings settings;
        settings.begin = GameRun::Begin::Map;
        settings.assets = Device::AssetFolder();
        settings.start = played.begin.AddSeconds(-120);
        settings.frame = 1.0 / 30;
        return settings;
    }

    void AfterFrame() {
        const auto& told = game.GetServices().GetEvents();
        // The count of reports already heard starts over away from the map, and also when the list
        // has become shorter than the count, as after a restart. Otherwise the first new reports
        // would be skipped.
        if (!GameRun::IsOnMap() || heard > told.size()) heard = 0;
        if (!GameRun::IsOnMap()) return;
        // An ad on show is finished at once, since chance would hardly find its way out of it.
        for (auto& ads : {game.GetServices().ads, game.GetServices().nativeAds})
            if (ads->IsShowing()) ads->Finish();
        for (; heard < told.size(); ++heard)
            account->Hear(told[heard].name, Json(told[heard].parameters));
        // Reports are heard before the state is read. The streak account needs the score noted in
        // an earlier frame to work out the gain, and this call overwrites it.
        account->AfterFrame();
    }

    void Move() {
        // Out of a hundred, 60 are taps, 8 bring tokens and 19 wait for up to about three seconds.
        // The rest are 3 long sleeps, 2 kills, 2 back keys and 6 walks to board or map.
        const int kind = dice.Below(100);
        if (kind < 60) return TapSomething();
        if (kind < 68) return visitor.Credit({1, contest.tokenId, 5 + dice.Below(70)});
        if (kind < 87) return game.Pass(0.05 + dice.Below(300) / 100.0);
        // The rare moves and the forms tapped are written down, so that a failure can tell how the
        // player got there.
        story += kind < 90 ? "sleep " : kind < 92 ? "kill " : kind < 94 ? "back " : "walk ";
        if (kind < 90) return game.Sleep((1 + dice.Below(6)) * 3600);
        if (kind < 92) return game.KillAndRestart();
        if (kind < 94) return game.Back();
        kind < 97 ? visitor.GoToBoard() : visitor.GoToMap();
    }

    void TapSomething() {
        const UIForm* top = Visitor::TopForm();
        if (!top) return game.Pass(0.3);
        const std::string form = ShortTypeName(typeid(*top));
        story += form + " ";
        // Map and board hold much that has nothing to do with the contest, so there the tap goes
        // straight to its entrance or unit.
        if (form == "MapTopPanelManager") return void(visitor.Tap(contest.entrance));
        if (form == "MergeMainBoard") return void(visitor.Tap(contest.unit));

        std::vector<const SceneObject*> buttons;
        for (const Button* button : top->GetObject().FindAllBeneath<Button>()) {
            const std::string& name = button->GetObject().GetName();
            const bool leads =
                name != "closeButton" && name != "backButton" && name != "infoButton";
            // Buttons that lead out or to the help are considered one time in four, so that play
            // goes deeper but can still leave. The dice are rolled for those alone; another order
            // of these conditions would change the whole run of a seed.
            if ((leads || dice.OneIn(4)) && button->IsActive() &&
                Visitor::CanBeTouched(button->GetObject()))
                buttons.push_back(&button->GetObject());
        }
        // With nothing to press, a tap low on the screen may still move on a form that waits for a
        // touch anywhere.
        if (buttons.empty()) return game.Tap({540, 1500});
        game.TapOn(*dice.AnyOf(buttons));
    }

    // Members are destroyed from the last to the first. The listener, the account and the sums
    // stand before the game, so they outlive it and its callbacks; the visitor holds on to the
    // game and comes after it.
    Living listening;
    GameRun game;
    Visitor visitor{game};
    std::size_t heard = 0;  // of the reports since the start
};

struct ContestChance : testing::TestWithParam<Contest> {};

TEST_P(ContestChance, PaysOnceWhatWasWon) {
    ContestPlayer player(GetParam(), 1);
    ASSERT_NO_THROW(player.PlayToTheEnd()) << player.story;
    // Two empty sums would be equal as well, so the run must have won something for the next check
    // to mean anything.
    EXPECT_FALSE(player.account->due.empty());
    // Equality catches both a reward that was never paid and one that was paid twice.
    EXPECT_EQ(player.paid, player.account->due) << player.story;
    EXPECT_TRUE(player.account->IsOver()) << player.story;
}

INSTANTIATE_TEST_SUITE_P(Of, ContestChance, testing::ValuesIn(Contests),
                         [](auto& info) { return std::string(info.param.name); });
}  // namespace
