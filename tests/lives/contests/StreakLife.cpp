// The streak contest: two rounds are won in a row, and their reward score unloads two boats.
#include "events/streak/StreakContestManager.h"
#include "tests/lives/Life.h"

namespace {
StreakContestManager& Streak() {
    return StreakContestManager::Instance();
}

int Wins() {
    // The layer index is used as the number of rounds won in a row; it picks the button in
    // StartARound and ends the loop in WinTwice.
    return Streak().Model().Data.streakLayerIndex;
}

void StartARound(Visitor& visitor) {
    visitor.GoToMap();
    // A running round skips the loop. After three tries without success it returns quietly, and
    // the caller goes on to the board.
    for (int tries = 0; tries < 3 && !Streak().IsInProgress(); ++tries) {
        // The menu offers a different button once a round has been won, so the name depends on the
        // wins so far.
        if (visitor.Open("StreakContestEntrance", "StreakContestOpenMenu"))
            visitor.Tap(Wins() == 0 ? "startButton" : "continueButton");
        visitor.Settle();
    }
}

void Sail(Visitor& visitor) {
    StartARound(visitor);
    visitor.GoToBoard();
    // Points on record mean the merge was done on an earlier visit, and it is not repeated.
    if (Streak().Model().Data.playerPoint > 0) return;
    visitor.MergeTwo(101583);
    Require(Streak().Model().Data.playerPoint > 0, "the merge paid no tokens");
    visitor.ServeOrder();
    visitor.Settle();
}

void OpenTheRound(Visitor& visitor) {
    visitor.GoToBoard();
    visitor.Open("StreakContestMergeBarUnit", "StreakContestMainMenu");
}

void WinTwice(Visitor& visitor) {
    // Five passes are allowed for two wins, which leaves room for passes that win nothing.
    for (int tries = 0; tries < 5 && Wins() < 2; ++tries) {
        StartARound(visitor);
        // StartARound settles the screens, and the second win may be recorded only then. Without
        // this check another 120 tokens would go into a third round.
        if (Wins() == 2) break;
        visitor.GoToBoard();
        visitor.Credit({1, MergeItemData::STREAK_CONTEST_TOKEN_ID, 120});
        OpenTheRound(visitor);
        visitor.Settle();
    }
}

Life::Progress GetProgress() {
    const StreakContestModel& model = Streak().Model();
    // With no schedule there is nothing to measure, so an empty progress is returned before the
    // record is read.
    if (!model.HasActiveSchedule()) return {};
    // Progress counts reward stages, not wins, so two won rounds can advance it by another number.
    // The factor 1.0 is needed because braces do not allow an int variable to narrow to a double.
    return {model.Data.scheduleID, 1.0 * model.Data.rewardStage,
            1.0 * model.GetRewardConfigs().size()};
}

// Sail and WinTwice both call StartARound, so neither depends on a round still being open from the
// station before.
const Life::Row streak({
    .feature = "Streak",
    .atlases = {"StreakAtlas", "StreakIconAtlas"},
    .begin = DateTime::Of(2026, 5, 25, 12),
    .end = DateTime::Of(2026, 5, 25, 16),
    .mustShow = {"StreakContestOpenMenu", "StreakContestMainMenu", "StreakContestRewardMenu",
                 "StreakContestEndMenu"},
    .stations = {{"started", StartARound}, {"earned", Sail}, {"won", WinTwice}},
    .openScreen = OpenTheRound,
    .isOver = [] { return !Streak().Model().HasActiveSchedule(); },
    .sources = {"Streak Contest Reward"},
    .schedule = {"DTStreakContest", "StreakContestSchedule"},
    .progress = GetProgress,
});
}  // namespace
