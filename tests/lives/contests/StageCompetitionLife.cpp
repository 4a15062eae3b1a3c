// The stage competition: a round is begun and its three waves are done, for the first rank; a week
// later another one runs out of time.
#include "events/kit/contest/Contests.h"
#include "events/stagecompetition/StageCompActivityManager.h"
#include "merge/orders/OrderWaveTables.h"
#include "merge/orders/OrderWaves.h"
#include "player/PlayerDataComponent.h"
#include "tests/lives/Life.h"

namespace {
constexpr int FirstWave = 14;
// The later half of the story starts here; WinAndBeginAnother compares the clock with it to tell
// which round it is in.
const DateTime SecondRound = DateTime::Of(2026, 5, 12, 12);

StageCompActivityManager& Competition() {
    return StageCompActivityManager::Instance();
}

void LastWaveWasYesterday() {
    // A reference into the record, so the assignment below changes the model itself.
    std::int64_t& lastWave = Competition().Model().Data.lastFinishSingleWaveTimeStamp;
    // Only an empty stamp is filled, and with the time one day (86,400 seconds) ago. A stamp left
    // by a wave that was really finished is kept.
    if (GameRun::IsOnMap() && lastWave == 0) lastWave = Contests::Now() - 86'400;
}

void Begin(Visitor& visitor) {
    visitor.GoToBoard();
    Require(Competition().IsRoundRunning(), "no round began");
}

// Of each wave only the last order is served.
void FinishWaves(Visitor& visitor, int count) {
    visitor.GoToBoard();
    // The count runs from FirstWave and not from the current wave. A count of 1 stops at wave 15
    // and a count of 3 at wave 17, so after Walk has done one wave the next station does only two
    // more.
    while (Contests::Wave() < FirstWave + count) {
        const int orders = OrderWaves::FindWave(Contests::Wave())->orderNum;
        // Progress is raised to one below the wave's number of orders: with five orders it stops
        // at 4, and the order served by touch is the fifth.
        while (GameManager::PlayerData->GetOrderSingleWaveRewardProgress() < orders - 1)
            OrderWaves::Instance().AddOrderSingleWaveRewardProgress();
        visitor.ServeOrder();
        visitor.Settle();
    }
}

void OpenTheWaves(Visitor& visitor) {
    visitor.GoToBoard();
    visitor.Open("OrderSingleWaveRewardUnit", "OrderSingleWaveV2Panel");
}

void OpenTheTracks(Visitor& visitor) {
    // The info button belongs to the wave panel, so that panel has to be opened first.
    OpenTheWaves(visitor);
    visitor.Open("infoButton", "StageCompActivityMainMenu");
}

void Walk(Visitor& visitor) {
    FinishWaves(visitor, 1);
    // Exactly one point is expected, which also fails if a wave is counted twice.
    Require(Competition().Data().playerPoint == 1, "the wave did not count");
    OpenTheTracks(visitor);
    visitor.Settle();
}

void WinAndBeginAnother(Visitor& visitor) {
    // From the second date on, the first round is history: the waves and the rank check are
    // skipped, and only the new round is looked for.
    if (visitor.Now() < SecondRound) {
        FinishWaves(visitor, 3);
        // Going to the map and back gives the manager up to three occasions to close the round
        // before the rank is checked.
        for (int tries = 0; tries < 3 && Competition().IsRoundRunning(); ++tries) {
            visitor.GoToMap();
            visitor.GoToBoard();
        }
        Require(Competition().Data().playerRankWhenFinished == 1, "the round was not won");
        visitor.ComeBackAt(SecondRound);
    }
    Begin(visitor);
}

// The end lies four days after SecondRound, so the second round begins inside the schedule. Begin
// serves twice, as the first station and as the last step of the third.
const Life::Row competition({
    .feature = "StageCompetition",
    .begin = DateTime::Of(2026, 5, 4, 12),
    .end = DateTime::Of(2026, 5, 16, 13),
    .level = 12,
    .wave = FirstWave,
    .arrange = LastWaveWasYesterday,
    .mustShow = {"StageCompActivityStartMenu", "StageCompActivityMainMenu",
                 "StageCompActivityJumpStageMenu", "StageCompActivityEndMenu"},
    .stations = {{"started", Begin}, {"earned", Walk}, {"won", WinAndBeginAnother}},
    .openScreen = OpenTheTracks,
    .isOver = [] { return !Competition().IsRoundRunning(); },
    .sources = {StageCompActivityManager::Source},
});
}  // namespace
