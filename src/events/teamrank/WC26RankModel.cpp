/*
 * Keeps the player's record of the team rank and answers from it. Lists by team are either
 * complete or treated as unknown, a rule that Repair restores in the record and the lookups check
 * again. Once a final result is held, its scores, populations and pool replace the fetched ones.
 * PredictFinalReward derives the outcome from it, and ClaimFinalReward pays that outcome once,
 * because EndActivity turns later predictions into None.
 */
#include "events/teamrank/WC26RankModel.h"

#include <algorithm>
#include <limits>
#include <numeric>

#include "events/kit/ProgressReport.h"
#include "events/kit/contest/Contests.h"
#include "framework/core/Pauses.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "player/saves/RepairBounds.h"
#include "rewards/RewardManager.h"

namespace {
constexpr std::int64_t SecondsBetweenInvitations = 3 * 3600;

template <class T>
bool HoldsAllTeams(const std::vector<T>& list) {
    return list.size() == WC26RankModel::TeamCount;
}

template <class T>
T OfTeam(const std::vector<T>& list, int team, T unknown) {
    // Both checks guard the index: team -1, or a list that was not fetched yet, gives the unknown
    // value.
    return WC26RankModel::IsTeam(team) && HoldsAllTeams(list) ? list[team] : unknown;
}

template <class T>
void DropIfIncomplete(std::vector<T>& list) {
    // The position is the team id, so a list of 31 entries cannot tell which team is missing. It
    // is emptied, not padded, and DataIsReady stays false until a full one arrives.
    if (!HoldsAllTeams(list)) list.clear();
}
}  // namespace

bool WC26RankFinalResult::IsInRange() const {
    // The upper bound also lets ClaimFinalReward narrow rewardSingle to int without loss.
    return HoldsAllTeams(populationList) && HoldsAllTeams(savedScoreList) && rewardSingle >= 0 &&
           rewardSingle <= WC26RankModel::MaxRewardSingle && rewardTotal >= 0;
}

void WC26RankModel::Repair(WC26RankModelData& record) const {
    // -1 means no team to HasTeam, so the player is treated as not having chosen.
    if (!IsTeam(record.supportGroupID)) record.supportGroupID = -1;
    DropIfIncomplete(record.savedScoreList);
    DropIfIncomplete(record.populationList);
    DropIfIncomplete(record.countryCodes);
    // A final result ends all synchronising, so a damaged one is dropped and fetched again.
    if (record.finalResult &&
        (record.finalResult->finalResultIsVaild != 1 || !record.finalResult->IsInRange()))
        record.finalResult.reset();
    // AddScore relies on this: with a negative score, its subtraction from the largest int would
    // overflow.
    ClampAtZero({&record.score, &record.recordedScore});
    for (std::int64_t* number :
         {&record.lastRankUpdateTimestamp, &record.lastReadyPanelPopupTimestamp,
          &record.localRewardNumber, &record.rewardNumber})
        *number = std::max<std::int64_t>(*number, 0);
}

const DTWC26Rank* WC26RankModel::DataTable() const {
    return TableOf<DTWC26Rank>();
}

const WC26RankData* WC26RankModel::RankData() const {
    return DataTable() ? DataTable()->RankData() : nullptr;
}

// ---- The player and the teams

void WC26RankModel::AddScore(int amount) {
    if (amount < 1) return;
    // The score stops at the largest int: at 2,147,483,640 there is room for 7, so adding 20 ends
    // at 2,147,483,647.
    const int room = std::numeric_limits<int>::max() - Data.score;
    Change(Data.score, Data.score + std::min(amount, room));
}

const char* WC26RankModel::EntrancePanelName() const {
    return HasTeam() ? "WC26RankMainMenu" : "WC26RankReadyStartPanel";
}

bool WC26RankModel::DataIsReady() const {
    return HoldsAllTeams(Data.countryCodes) && HoldsAllTeams(Data.savedScoreList) &&
           HoldsAllTeams(Data.populationList);
}

std::string WC26RankModel::GetCountryCode(int team) const {
    return OfTeam(Data.countryCodes, team, {});
}

int WC26RankModel::GetPopulation(int team) const {
    const auto& result = Data.finalResult;
    return OfTeam(result ? result->populationList : Data.populationList, team, -1);
}

std::int64_t WC26RankModel::GetGroupScore(int team) const {
    const auto& result = Data.finalResult;
    return OfTeam<std::int64_t>(result ? result->savedScoreList : Data.savedScoreList, team, -1);
}

std::vector<int> WC26RankModel::Ranking() const {
    std::vector<int> teams(TeamCount);
    std::iota(teams.begin(), teams.end(), 0);
    // The ids start in rising order and the sort is stable, which puts the lower id first among
    // equal scores. Without a full score list every score is -1, and the result is simply 0 to 31.
    std::stable_sort(teams.begin(), teams.end(),
                     [this](int a, int b) { return GetGroupScore(a) > GetGroupScore(b); });
    return teams;
}

// ---- The pool

std::int64_t WC26RankModel::RewardNumber() const {
    return Data.finalResult ? Data.finalResult->rewardTotal : Data.rewardNumber;
}

std::int64_t WC26RankModel::InitAndGetLocalRewardNumber() {
    // The pool last seen starts at the table's default and is then capped at the fetched pool, so
    // a counter from it to the returned value never runs down. With a default of 1000, a fetched
    // pool of 5000 gives 1000 and 5000; a fetched pool of 800 gives 800 twice. Before any fetch
    // the cap brings it back to 0, and the next call tries the default again.
    if (Data.localRewardNumber == 0 && RankData())
        Data.localRewardNumber = RankData()->defaultRewardNumber;
    Data.localRewardNumber = std::min(Data.localRewardNumber, Data.rewardNumber);
    SaveToLocal();
    return Data.rewardNumber;
}

void WC26RankModel::SyncLocalRewardNumber() {
    Change(Data.localRewardNumber, Data.rewardNumber);
}

// ---- The end

bool WC26RankModel::FinalResultIsVaild() const {
    return Data.finalResult && Data.finalResult->finalResultIsVaild == 1;
}

WC26RankModel::FinalReward WC26RankModel::PredictFinalReward() const {
    if (!FinalResultIsVaild() || Data.ended) return FinalReward::None;
    // The valid result is held here, so Ranking sorts by the final scores. A player without a team
    // has -1, matches no id and would count as Lost; HasEndedWith therefore asks HasTeam first.
    return Ranking().front() == Data.supportGroupID ? FinalReward::Won : FinalReward::Lost;
}

WC26RankModel::FinalReward WC26RankModel::ClaimFinalReward() {
    // Read before EndActivity, after which the prediction is None. That same order makes a second
    // claim return early without another reward.
    const FinalReward outcome = PredictFinalReward();
    if (outcome == FinalReward::None) return outcome;
    EndActivity();
    if (outcome == FinalReward::Won) {
        const int energy = static_cast<int>(Data.finalResult->rewardSingle);
        RewardManager::Instance().AddNeedGetReward(MergeItemData::EnergyItemData(energy),
                                                   RewardSource);
    }
    return outcome;
}

void WC26RankModel::EndActivity() {
    // Recorded before the event fires, so that listeners asking Ended already get the new answer.
    Change(Data.ended, true);
    GameManager::Event->Fire(CommonEventType::WC26RankStatusChange);
}

// ---- What was shown

void WC26RankModel::TryRecordOpenMsg() {
    // The flag is part of the record, so the opening is reported once and not at each invitation.
    if (Data.openMsgRecorded) return;
    ReportWithLevel("CardFlipRank_Open", "SingleWave");
    Change(Data.openMsgRecorded, true);
}

void WC26RankModel::RecordPreviewPoped() {
    Change(Data.previewPanelPoped, true);
}

bool WC26RankModel::CanPopupReadyPanel() const {
    // The timestamp is 0 until a showing is recorded, which lies far enough back for the first
    // invitation to pass.
    return SecondsSince(Data.lastReadyPanelPopupTimestamp) >= SecondsBetweenInvitations;
}

void WC26RankModel::RecordLastReadyPanelPopupTimestamp() {
    Change(Data.lastReadyPanelPopupTimestamp, Contests::Now());
}

// ---- For the developer console

void WC26RankModel::SetDebugModel(int mode) {
    Change(Data.debugMode, mode);
}

void WC26RankModel::DebugResetMyDataAddr() {
    Change(Data.myDataAddr, {});
}

void WC26RankModel::DebugInstallFinalResult() {
    // A valid result is never overwritten. The made-up one has 32 entries in both lists and a
    // reward within the limit, so it passes IsInRange and Repair keeps it. Supporters of team 3,
    // which leads with 59,746,230, can claim 217 energy; others get Lost.
    if (FinalResultIsVaild()) return;
    Data.finalResult = std::make_shared<WC26RankFinalResult>(WC26RankFinalResult{
        .finalResultIsVaild = 1,
        .populationList = {30417, 35557, 3593,  35483, 26163, 7679,  7306, 9806,
                           8252,  10905, 15826, 4925,  9752,  22377, 8602, 3691,
                           17548, 29092, 6510,  3529,  14950, 9646,  4879, 15401,
                           38585, 5298,  4106,  8169,  5104,  7910,  4033, 5332},
        .savedScoreList = {34295919, 52996479, 1472627,  59746230, 27806562, 2853504, 2925823,
                           4278742,  3390127,  8559229,  13838471, 1218604,  3773578, 15466727,
                           3831162,  1312895,  15649316, 32217892, 2309262,  1706172, 12959930,
                           7525595,  1502909,  8357304,  55219014, 2128130,  764930,  2975741,
                           1852731,  2496833,  1122642,  2287279},
        .rewardSingle = 217,
        .rewardTotal = 7'777'777});
    // The result was assigned directly, without Change, so it is saved here.
    SaveToLocal();
}
