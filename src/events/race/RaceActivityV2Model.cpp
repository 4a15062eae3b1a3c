/*
 * Keeps the progress of one race and decides its rounds. StartRound lines up the racers and stamps
 * the time, and the rivals' points follow from the seconds since that stamp. New points or passing
 * time lead to a new ranking, and CheckRoundState turns a running round into a win or a loss.
 * FinishThisRound closes it and moves on after a rewarded rank. A positive startTimeStamp marks a
 * round as on, decided or not.
 */
#include "events/race/RaceActivityV2Model.h"

#include "engine/base/Lists.h"
#include "events/kit/contest/Contests.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "framework/util/Shuffle.h"
#include "services/experiments/ABTestManager.h"
#include "tables/GameConfig.h"

using GameConfig::RaceActivityCompetitorNum;
using GameConfig::RaceActivityMaxRound;

namespace {
constexpr EasyMode RaceEasyMode{2, 3};

const DTRaceActivityV2& Table() {
    return TableOrEmpty<DTRaceActivityV2>();
}

void TellChange() {
    GameManager::Event->Fire(CommonEventType::RaceActivityPointRankOrRoundStateChange);
}

// The round is passed in because EndActivity has already reset Data.round when it reports.
void ReportRound(const std::string& event, int round, Json::Object parameters = {}) {
    parameters.emplace_back("PlayerRound", round);
    parameters.emplace_back("SingleWave", Contests::Wave());
    parameters.emplace_back("PlayerLevel", Contests::ShownLevel());
    Contests::Report(event, parameters);
}
}  // namespace

void RaceActivityV2Model::Repair(RaceActivityV2ModelData& record) const {
    const int firstRound = record.scheduleID > 0 ? 1 : 0;
    // The round is limited first, as it is the upper bound of the observed one. With a maximum of
    // 13, a saved round 20 and an observed round 15 both become 13.
    record.round = std::clamp(record.round, firstRound, RaceActivityMaxRound);
    record.observerdRound = std::clamp(record.observerdRound, firstRound, record.round);
    record.continuousFailedRoundNum = std::clamp(record.continuousFailedRoundNum, 0, 1000);

    using enum RaceRoundState;
    const bool isInRound =
        Contains(std::array{InRace, RaceWin, RaceLose, RaceSilentLose}, record.roundState);
    // SetPlayerPoint uses the player's entry without a test, so a round stays on only with a start
    // time, a full field and the player in it.
    const bool isWhole = record.startTimeStamp > 0 && record.playerDataList.size() == Lanes &&
                         Racers::Player(record.playerDataList);
    if (isInRound && isWhole) return;
    if (record.roundState != ActivityFinished || record.scheduleID > 0)
        record.roundState = NotStarted;
    // A stamp that is no longer positive agrees with a state outside a round; the -1 from
    // CloseRound stays.
    record.startTimeStamp = std::min<std::int64_t>(record.startTimeStamp, 0);
}

// ---- The event

void RaceActivityV2Model::ResetProgress() {
    // The ranks of the won rounds are not cleared here, so they outlast the end of a race until
    // the next one starts.
    Data.playerPoint = 0;
    Data.openMenuEverPoped = false;
    Data.startTimeStamp = 0;
    Data.playerDataList.clear();
    Data.haveSentFirstJoin = Data.haveSentComplete12 = false;
    Data.continuousFailedRoundNum = 0;
    SaveToLocal();
}

void RaceActivityV2Model::StartActivity(int scheduleID) {
    // Chosen first and saved, since the chest row is looked up in this configuration and the
    // rounds keep to it as well.
    Data.activityRewardConfigIndex = ABTestManager::GetActivityRewardConfigDictionaryIndex();
    const auto* overall =
        Table().GetOverallDataAccordingToPlayerData(Data.activityRewardConfigIndex);
    Data.scheduleID = scheduleID;
    Data.overallDataID = overall ? overall->ID : 0;
    Data.round = Data.observerdRound = 1;
    Data.singleRoundID = -1;
    Data.roundState = RaceRoundState::NotStarted;
    Data.historicRankList.clear();
    ResetProgress();
}

void RaceActivityV2Model::EndActivity() {
    const int round = Data.round;
    AddOnce(Data.everFinishedScheduleIDList, Data.scheduleID);
    Data.scheduleID = -1;
    Data.round = Data.observerdRound = Data.singleRoundID = 0;
    Data.roundState = RaceRoundState::ActivityFinished;
    ResetProgress();
    TellChange();
    ReportRound("MotoChallenge_Finish", round);
}

const ContestScheduleData* RaceActivityV2Model::Schedule() const {
    return Table().GetScheduleData(Data.scheduleID);
}

bool RaceActivityV2Model::CheckActivityEnd() const {
    return Data.scheduleID > 0 && (!Schedule() || SecondsAfterEnd() > 0);
}

std::int64_t RaceActivityV2Model::SecondsAfterEnd() const {
    const ContestScheduleData* schedule = Schedule();
    // The end moment itself still belongs to the race: the result is -1 there and 1 a second
    // later.
    if (!schedule || Contests::Now() <= schedule->EndMomentTimeStamp()) return -1;
    return Contests::Now() - schedule->EndMomentTimeStamp();
}

int RaceActivityV2Model::GetEffectiveActivityRewardConfigIndex() const {
    if (Data.activityRewardConfigIndex >= 0) return Data.activityRewardConfigIndex;
    // A race that began before the index was saved keeps the first configuration.
    return Data.scheduleID < 1 ? ABTestManager::GetActivityRewardConfigDictionaryIndex() : 0;
}

const RaceActivityV2OverallData* RaceActivityV2Model::OverallRow() const {
    return Table().GetOverallData(Data.overallDataID, GetEffectiveActivityRewardConfigIndex());
}

// ---- A round

const RaceActivityV2SingleRoundData* RaceActivityV2Model::RoundRow() const {
    return Table().GetSingleRoundFromID(Data.singleRoundID,
                                        GetEffectiveActivityRewardConfigIndex());
}

const RaceActivityV2SingleRoundData* RaceActivityV2Model::RunningRound() {
    if (!RecentRoundIsOn()) return nullptr;
    const auto* row = RoundRow();
    if (!row) {
        Log::Warning("The race's round {0} has left its table and ends.", Data.singleRoundID);
        CloseRound();
    }
    return row;
}

bool RaceActivityV2Model::StartRound() {
    const auto* row = Table().GetSingleRoundAccordingToPlayerData(
        Data.round, GetEffectiveActivityRewardConfigIndex());
    if (!row) return false;
    Data.playerPoint = 0;
    // Kept by ID, so that the round keeps its row when the player moves on to orders that another
    // row serves.
    Data.singleRoundID = row->ID;
    Data.startTimeStamp = Contests::Now();
    Data.roundState = RaceRoundState::InRace;
    Data.playerDataList = PreparePlayerData(*row);
    SaveToLocal();
    return true;
}

std::vector<Racer> RaceActivityV2Model::PreparePlayerData(
    const RaceActivityV2SingleRoundData& row) const {
    std::vector<int> ids = Table().GetAIIDList(row);
    // The fixed rivals come first in the list, and shuffling keeps them from always taking the
    // first lanes. A list that is too short is replaced whole, because each rival's lane below
    // needs an ID.
    Shuffle(ids);
    if (std::ssize(ids) < RaceActivityCompetitorNum) ids = {5, 10, 9, 2};

    return Racers::LineUp<Racer>(RaceActivityCompetitorNum, [&](int rival) {
        const RivalKindData* kind = Table().GetAIData(ids[rival]);
        const auto* curve =
            kind ? ContestTables::DrawCurve(Table().raceActivityV2CurveData, *kind) : nullptr;
        // A rival without a row or a curve gets an empty graph, so that the field stays complete.
        if (!curve) return ScoreGraph();
        const int seconds = kind->GetRandomFinishTime(Data.continuousFailedRoundNum, RaceEasyMode);
        return ScoreGraph::Of(*curve, seconds, row.TotalScore());
    });
}

bool RaceActivityV2Model::RecentRoundIsFinished() const {
    const auto* row = RecentRoundIsOn() ? RoundRow() : nullptr;
    if (!row) return false;
    return Data.playerPoint >= row->TotalScore() ||
           Racers::CountAtGoal(Data.playerDataList, row->TotalScore()) >= row->RewardedRanks();
}

int RaceActivityV2Model::GetPlayerRank() const {
    const Racer* player = RecentRoundIsOn() ? Racers::Player(Data.playerDataList) : nullptr;
    // Without a round the player counts as last, so AddPlayerPoint sees no gain in rank.
    return player ? player->rank : Lanes;
}

void RaceActivityV2Model::SetPlayerPoint(int points) {
    const auto* row = RunningRound();
    if (!row) return;
    const std::int64_t elapsed = Contests::Now() - Data.startTimeStamp;
    Racer& player = *Racers::Player(Data.playerDataList);
    // Whoever is at the goal keeps the time of arrival; points beyond it must not cost the rank.
    const bool hasArrived = player.realPoint >= row->TotalScore();
    Data.playerPoint = points;
    // If a total of 100 was reached after 120 seconds, more points at 200 seconds keep the 120,
    // and a rival who arrives at 150 stays behind.
    Racers::Place(player, {points, hasArrived ? player.timeSpanInSecondToReachRealPoint : elapsed});
    // The rivals are brought to the same moment before the ranking, and the round is decided last,
    // from fresh ranks.
    Racers::Advance(Data.playerDataList, elapsed);
    UpdatePlayerDataRanks(row->TotalScore());
    CheckRoundState();
}

void RaceActivityV2Model::CalculateRealPoint() {
    const auto* row = RunningRound();
    if (!row) return;
    ResumeRoundLostTooEarly(*row);
    if (Data.roundState == RaceRoundState::RaceSilentLose) return;
    Racers::Advance(Data.playerDataList, Contests::Now() - Data.startTimeStamp);
    UpdatePlayerDataRanks(row->TotalScore());
}

void RaceActivityV2Model::ResumeRoundLostTooEarly(const RaceActivityV2SingleRoundData& row) {
    if (Data.roundState != RaceRoundState::RaceLose &&
        Data.roundState != RaceRoundState::RaceSilentLose)
        return;
    // A copy is advanced, so that a loss that stands leaves the saved racers alone.
    std::vector<Racer> racers = Data.playerDataList;
    Racers::Advance(racers, Contests::Now() - Data.startTimeStamp);
    if (Racers::CountAtGoal(racers, row.TotalScore()) >= row.RewardedRanks()) return;
    Data.roundState = RaceRoundState::InRace;
    // Takes back the failure that CheckRoundState counted for this loss, so 2 in a row become 1.
    Data.continuousFailedRoundNum = std::max(Data.continuousFailedRoundNum - 1, 0);
    TellChange();
}

void RaceActivityV2Model::UpdatePlayerDataRanks(int total) {
    const int before = GetPlayerRank();
    Racers::Rank(Data.playerDataList, TieOrder::FromMiddle, total);
    SaveToLocal();
    if (GetPlayerRank() != before) TellChange();
}

void RaceActivityV2Model::CheckRoundState() {
    const auto* row = RunningRound();
    // A decided round is not judged again, so that one loss is not counted twice.
    if (!row || Data.roundState != RaceRoundState::InRace) return;
    const int total = row->TotalScore();
    // The win is tested first: with three rewarded ranks, a player who arrives third also fills
    // the last of them and would otherwise lose. Arriving fourth is a loss.
    if (Data.playerPoint >= total && GetPlayerRank() <= WinningRanks) {
        Data.continuousFailedRoundNum = 0;
        Data.roundState = RaceRoundState::RaceWin;
    } else if (Racers::CountAtGoal(Data.playerDataList, total) >= row->RewardedRanks()) {
        // With a threshold of 30, a player with 29 points loses silently and one with 30 does not.
        const bool isSilent = Data.playerPoint < row->LowScoreThreshold();
        Data.roundState = isSilent ? RaceRoundState::RaceSilentLose : RaceRoundState::RaceLose;
        ++Data.continuousFailedRoundNum;
        TellChange();
    }
    SaveToLocal();
}

bool RaceActivityV2Model::RacersHaveMoved() const {
    return RecentRoundIsOn() && RoundRow() &&
           Racers::HaveMoved(Data.playerDataList, &Racer::observedPoint);
}

void RaceActivityV2Model::RecordObservedPoint() {
    if (!RecentRoundIsOn()) return;
    for (Racer& racer : Data.playerDataList) racer.observedPoint = racer.realPoint;
    SaveToLocal();
}

std::vector<MergeItemData> RaceActivityV2Model::FinishThisRound() {
    const auto* row = RunningRound();
    if (!row) return {};
    // Read before CloseRound, after which GetPlayerRank gives the last rank. The rank alone
    // decides the payment, not roundState, so callers should come here with a decided round.
    const int rank = Data.lastRoundPlayerRank = GetPlayerRank();
    CloseRound();
    if (rank < 1 || rank > row->RewardedRanks()) {
        ReportRound("MotoChallenge_Failed", Data.round,
                    {{"PlayerScore", Data.playerPoint}, {"PlayerRank", rank}});
        return {};
    }

    // The reports below carry the raised number: winning round 12 reports 13. A failed round has
    // returned above without raising it.
    Data.round = std::min(Data.round + 1, RaceActivityMaxRound);
    Data.historicRankList.push_back(rank);
    ReportRound("MotoChallenge_Succeed", Data.round);
    if (Data.round == RaceActivityMaxRound && !std::exchange(Data.haveSentComplete12, true))
        Contests::Report("MotoChallenge_Completed12");
    // Ranks start at 1 and the list at 0, so rank 2 takes entry 1.
    return row->RewardListList()[rank - 1];
}

void RaceActivityV2Model::CloseRound() {
    // Points and racers stay, so that the failure report can still name the score. The save comes
    // before the event, so that listeners meet a closed round.
    Data.roundState = RaceRoundState::NotStarted;
    Data.startTimeStamp = -1;
    SaveToLocal();
    TellChange();
}
