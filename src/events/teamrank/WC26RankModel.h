// The team rank: the player supports one of 32 teams, and the bingo tokens of all its supporters add
// up in a database that every player shares. When the operator announces the final result, each
// supporter of the first team claims energy.
//
// WC26RankModel.cpp has the rules on local state, WC26RankModelSync.cpp the database traffic.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "events/teamrank/DTWC26Rank.h"
#include "player/saves/BaseModel.h"

class Json;
struct ServiceAnswer;

// Its lists are by team id.
struct WC26RankFinalResult {
    int finalResultIsVaild = 0;  // 1: valid
    std::vector<int> populationList;
    std::vector<std::int64_t> savedScoreList;
    std::int64_t rewardSingle = 0;  // energy for each supporter of the first team
    std::int64_t rewardTotal = 0;
    FIELDS(WC26RankFinalResult, finalResultIsVaild, populationList, savedScoreList, rewardSingle,
           rewardTotal)

    // Both lists hold all teams, and the reward lies in the range that the game pays.
    bool IsInRange() const;
};

// Its lists are by team id, and empty until they were fetched.
struct WC26RankModelData : BaseModelData {
    std::vector<std::int64_t> savedScoreList;
    std::int64_t lastRankUpdateTimestamp = 0;  // of the last pass; 0: the next may go at once
    int recordedScore = 0;                     // what the player's node is known to hold
    int score = 0;
    std::int64_t localRewardNumber = 0;  // the pool as the player last saw it
    std::int64_t rewardNumber = 0;       // the pool as last fetched
    int supportGroupID = -1;
    bool supportGroupUploaded = false;  // counted in the team's population
    std::string myDataAddr;
    std::vector<std::string> countryCodes;
    std::vector<int> populationList;
    bool ended = false;
    bool previewPanelPoped = false;
    bool startPanelPoped = false;  // unused; keeps its place in the stored order
    std::shared_ptr<WC26RankFinalResult> finalResult;
    std::int64_t lastReadyPanelPopupTimestamp = 0;
    int debugMode = 0;  // 1 to 9: a developer's copy of the database
    bool openMsgRecorded = false;
    FIELDS(WC26RankModelData, savedScoreList, lastRankUpdateTimestamp, recordedScore, score,
           localRewardNumber, rewardNumber, supportGroupID, supportGroupUploaded, myDataAddr,
           countryCodes, populationList, ended, previewPanelPoped, startPanelPoped, finalResult,
           lastReadyPanelPopupTimestamp, debugMode, openMsgRecorded)
};

class WC26RankModel : public BaseModel<WC26RankModel, WC26RankModelData> {
public:
    static constexpr int TeamCount = 32;
    static constexpr std::int64_t MaxRewardSingle = 10'000;
    static constexpr const char* RewardSource = "WC26Rank";
    enum class FinalReward { None = 0, Lost = 1, Won = 2 };

    static bool IsTeam(std::int64_t id) { return id >= 0 && id < TeamCount; }
    const DTWC26Rank* DataTable() const;   // null until the tables are loaded
    const WC26RankData* RankData() const;  // null without a row

    // The player
    void AddScore(int amount);
    int MySupportGroupID() const { return Data.supportGroupID; }
    bool HasTeam() const { return Data.supportGroupID >= 0; }
    // The form that an entrance opens: the invitation until a team is chosen, then the main menu.
    const char* EntrancePanelName() const;

    // The teams; an empty code or -1 for what is not known.
    bool DataIsReady() const;
    std::string GetCountryCode(int team) const;
    int GetPopulation(int team) const;
    std::int64_t GetGroupScore(int team) const;
    // All team ids, the highest score first; among equal scores the lower id.
    std::vector<int> Ranking() const;

    // The pool of energy
    std::int64_t RewardNumber() const;
    std::int64_t LocalRewardNumber() const { return Data.localRewardNumber; }
    std::int64_t InitAndGetLocalRewardNumber();
    void SyncLocalRewardNumber();  // the player has seen the pool

    // The end
    bool FinalResultIsVaild() const;
    FinalReward PredictFinalReward() const;
    // Ends the rank; a winner's energy is credited and queued for the reward panel.
    FinalReward ClaimFinalReward();
    void EndActivity();
    bool Ended() const { return Data.ended; }

    // What was shown
    void TryRecordOpenMsg();
    bool PreviewPanelPoped() const { return Data.previewPanelPoped; }
    void RecordPreviewPoped();
    bool CanPopupReadyPanel() const;
    void RecordLastReadyPanelPopupTimestamp();

    // The database. A pass uploads the score and fetches all teams; its replies reach the record
    // together, shortly after the last one.
    bool CanTrySyncData() const;
    void TrySyncData();
    void ForceSyncData();  // a pass that does not wait for the refresh interval
    void SyncScoreToOnlineIfNeeded();
    // The first choice that reaches the player's node is final; MySupportGroupID tells it.
    void TrySelectGroup(int team);
    int LoadingCount() const { return loadingCount; }
    bool IsWaitingForFlush() const { return isWaitingForFlush; }
    // Gives up on the replies that are missing; they no longer count when they come after all.
    void ResetLoadingCount();
    void InitAddr();
    const std::string& MyDataAddr();
    void ClearCache() override;

    // For the developer console
    int DebugModel() const { return Data.debugMode; }
    void SetDebugModel(int mode);
    void DebugResetMyDataAddr();
    // Made-up standings in which team 3 wins, unless a valid result is held.
    void DebugInstallFinalResult();

protected:
    void Repair(WC26RankModelData& record) const override;

private:
    // Replies that wait for the flush.
    struct Received {
        std::vector<int> populationList;
        std::vector<std::int64_t> savedScoreList;
        std::vector<std::string> countryCodes;
        std::shared_ptr<WC26RankFinalResult> finalResult;
    };
    using Take = void (WC26RankModel::*)(const Json& value);
    enum class OnFailure { KeepWaiting, AskAgainAtOnce };

    std::string InDatabase(const std::string& path) const;
    void SyncRankScoreIncrement();
    void SyncPopulationIncrementIfNeeded();
    void JoinTeam(int team, int tappedTeam);
    void Fetch(const char* path, Take take, OnFailure onFailure);
    void FetchReward();
    void TakePopulation(const Json& value);
    void TakeRank(const Json& value);
    void TakeCountryCodes(const Json& value);
    void TakeFinalResult(const Json& value);
    void LogFailure(const ServiceAnswer& answer) const;
    void FlushPendingData();
    void Flush();

    int loadingCount = 0;
    int countGeneration = 0;  // tells replies from before a reset of the count
    bool isWaitingForFlush = false;
    Received received;
    Living requests;  // owns the answers that are on their way, until the whole save is replaced
};
