// The penguin contest: a duel is lost while the player is away; then two are won by throws, which
// reaches two stages of the track.
#include "engine/scene/SceneObject.h"
#include "events/penguin/PenguinContestManager.h"
#include "events/penguin/screens/PenguinContestMainMenu.h"
#include "tests/lives/Life.h"

namespace {
constexpr const char* MainMenu = "PenguinContestMainMenu";

// The menu opener, the stations and the progress reader all work on this one model, so whatever a
// station writes into its Data is what the later ones read.
PenguinContestModel& Model() {
    return PenguinContestModel::Instance();
}

void OpenTheMenu(Visitor& visitor) {
    visitor.GoToBoard();
    visitor.Open("PenguinContestEntranceUnit", MainMenu);
}

void StartADuel(Visitor& visitor) {
    visitor.GoToMap();
    // A duel already in progress skips the loop. Otherwise the start button is tapped only when
    // the menu has opened, and after four tries the function returns even if no duel began.
    for (int tries = 0; tries < 4 && !Model().IsInProgress(); ++tries) {
        if (visitor.Open("PenguinContestEntrance", MainMenu)) visitor.Tap("startButton");
        visitor.Settle();
    }
}

void CollectApples(Visitor& visitor) {
    StartADuel(visitor);
    visitor.GoToBoard();
    // A positive score means tokens were earned before, so a repeated visit does not merge again.
    if (Model().Data.contestScore > 0) return;
    visitor.MergeTwo(101583);
    Require(Model().Data.contestScore > 0, "the merge paid no tokens");
    visitor.ServeOrder();
    visitor.Settle();
}

void Throw(Visitor& visitor) {
    visitor.GoToBoard();
    if (!Model().HasEnoughAttackScore())
        visitor.Credit({1, MergeItemData::PENGUIN_CONTEST_TOKEN_ID, 60});
    OpenTheMenu(visitor);
    const Ref<PenguinContestMainMenu> menu = Visitor::FindShown<PenguinContestMainMenu>();
    // Without the menu or the button this attempt is given up; WinTwice calls again in its next
    // pass.
    if (!menu || !visitor.Tap("snowBallButton")) return;
    visitor.game.Pass(1.5);
    visitor.Tap("throwButton");
    visitor.game.Pass(0.3);
    visitor.Tap("throwButton");
    visitor.Settle();
}

void WinTwice(Visitor& visitor) {
    // Claiming is the goal, not winning: the loop ends when the claimed index reaches 1, and the
    // bound of 40 stops a run that makes no headway.
    for (int tries = 0; tries < 40 && Model().Data.claimedRewardIndex < 1; ++tries) {
        // From a streak of two on, no new duel is begun. Throw still opens the menu, so the passes
        // go on until the reward is claimed.
        if (Model().Data.winStreakCount < 2) StartADuel(visitor);
        // One throw of any strength is left to do.
        if (Model().IsInProgress())
            Model().Data.opponent.hp = std::min(Model().Data.opponent.hp, 15);
        Throw(visitor);
    }
    visitor.Settle();
}

void LoseAndWin(Visitor& visitor) {
    // The loss is staged only while none is on record; a later visit goes straight on to the wins.
    if (Model().Data.totalFailCount == 0) {
        visitor.GoToMap();
        const auto morning = DateTime::Of(2026, 5, 11, 12, 30);
        // A clock already past the target would give a negative wait, which is cut to zero: at
        // 12:29:30 it sleeps 30 seconds, at 12:31 none. The factor 1.0 makes both arguments of
        // std::max doubles, which the template needs.
        visitor.game.Sleep(std::max(0.0, 1.0 * morning.SecondsSince(visitor.Now())));
        visitor.game.Pass(9);
        OpenTheMenu(visitor);
        visitor.Settle();
        Require(Model().Data.totalFailCount == 1, "the duel was not lost");
    }
    WinTwice(visitor);
}

Life::Progress GetProgress() {
    if (!Model().HasActiveSchedule()) return {};
    // The index starts counting at zero, so one is added to get a number of stages: index 1, where
    // WinTwice stops, is reported as 2.
    return {Model().Data.scheduleID, Model().Data.claimedRewardIndex + 1.0,
            1.0 * Model().GetRewardConfigs().size()};
}

// The model is reached only inside the functions and the lambda, so building this row does not
// touch it. LoseAndWin sleeps until 12:30 on the last day, which leaves three and a half hours
// before the end for both wins.
const Life::Row penguin(
    {.feature = "Penguin",
     .atlases = {"PenguinAtlas", "PenguinIconAtlas"},
     .begin = DateTime::Of(2026, 5, 9, 12),
     .end = DateTime::Of(2026, 5, 11, 16),
     .mustShow = {"PenguinContestOpenMenu", MainMenu, "PenguinContestEndMenu"},
     .stations = {{"started", StartADuel}, {"earned", CollectApples}, {"won", LoseAndWin}},
     .openScreen = OpenTheMenu,
     .isOver = [] { return !Model().HasActiveSchedule(); },
     .sources = {"PenguinContest_ProgressReward", "Penguin Contest Reward"},
     .schedule = {"DTPenguinContest", "PenguinContestSchedule"},
     .progress = GetProgress});
}  // namespace
