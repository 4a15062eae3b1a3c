// The race: the fourth round is won, which pays its chest and the first of the big ones.
#include "events/race/RaceActivityV2Manager.h"
#include "tests/lives/Life.h"

namespace {
constexpr int Round = 4;

// The round, its state and the points are asked of the manager, while the record behind them is
// reached through its Model().
RaceActivityV2Manager& Race() {
    return RaceActivityV2Manager::Instance();
}

void SkipToTheFourthRound() {
    // The jump is made only on the map and only from round one. Once the record says four, further
    // calls change nothing, so a round won later is not set back.
    if (!GameRun::IsOnMap() || Race().Round() != 1) return;
    RaceActivityV2ModelData& record = Race().Model().Data;
    record.round = record.observerdRound = Round;
    // One rank for each of the three skipped rounds; the list has to grow or shrink with Round.
    record.historicRankList = {1, 3, 2};
    Race().Model().SaveToLocal();
}

void StartTheRound(Visitor& visitor) {
    visitor.GoToMap();
    // A round that is already running is left alone, and only the settling is done.
    if (Race().RoundState() == RaceRoundState::NotStarted)
        visitor.Open("RaceActivityV2Entrance", "RaceActivityV2OverallMenu");
    visitor.Settle();
}

void OpenTheRound(Visitor& visitor) {
    visitor.GoToBoard();
    visitor.Open("RaceActivityV2EntranceUnit", "RaceActivityV2PopUp");
}

void Ride(Visitor& visitor) {
    StartTheRound(visitor);
    visitor.GoToBoard();
    // An order is served only while the rider has no points, so coming back does not add more.
    if (Race().PlayerPoint() == 0) visitor.ServeOrder();
    Require(Race().PlayerPoint() > 0, "the order paid no race tokens");
    OpenTheRound(visitor);
    visitor.Settle();
}

void Win(Visitor& visitor) {
    visitor.GoToBoard();
    // The winning points are paid only in round four. After the win the round has moved on, and a
    // second visit does not win the next one as well.
    if (Race().Round() == Round) visitor.Credit({1, MergeItemData::RACE_ACTIVITY_TOKEN_ID, 100});
    OpenTheRound(visitor);
    visitor.Settle();
    // The next round is begun and outlives the schedule. Rivals wait for a rider without letters.
    if (Race().PlayerPoint() == 0) visitor.Credit({1, MergeItemData::RACE_ACTIVITY_TOKEN_ID, 5});
}

Life::Progress GetProgress() {
    const auto& data = Race().Model().Data;
    // Rounds count from one, so the finished ones are one fewer: round 4 reports 3 of 12, and
    // round 5, after the win, reports 4.
    return {data.scheduleID, data.round - 1.0, 12};
}

// The stations build on each other: Ride calls StartTheRound itself, and Win expects the fourth
// round to be running already.
const Life::Row race({
    .feature = "Race",
    .atlases = {"RaceAtlas", "RaceIconAtlas", "UIRaceActivityV2"},
    .begin = DateTime::Of(2026, 5, 4, 12),
    .end = DateTime::Of(2026, 5, 4, 16),
    .arrange = SkipToTheFourthRound,
    .mustShow = {"RaceActivityV2OverallMenu", "RaceActivityV2PopUp", "RaceActivityV2EndMenu"},
    .stations = {{"started", StartTheRound}, {"earned", Ride}, {"won", Win}},
    .openScreen = OpenTheRound,
    .isOver = [] { return Race().RoundState() == RaceRoundState::ActivityFinished; },
    .sources = {"RaceActivityV2", "RaceOverallReward"},
    .schedule = {"DTRaceActivityV2", "raceActivityV2ScheduleData"},
    .progress = GetProgress,
});
}  // namespace
