// The rules of the stage competition. A player who has not finished an order wave for a while is
// invited to a round, at most once a week. Finishing its waves pays by rank; a round that runs out
// of time pays a consolation. Nothing ticks: the waves and the screens ask.
#pragma once

#include "events/stagecompetition/StageCompActivityModel.h"
#include "framework/core/Singleton.h"
#include "merge/fronts/StageCompetition.h"

enum class StageCompEventType { ActivityStart = 1, ActivityEnd = 2 };

struct StageCompActivityEventArgs {
    StageCompEventType Type{};
};

class StageCompActivityManager : public StageCompetition,
                                 public Singleton<StageCompActivityManager> {
public:
    static constexpr int ACTIVITY_CD_THRESHOLD = 7 * 86'400;
    static constexpr const char* Source = "StageComp";

    StageCompActivityModel& Model() const { return StageCompActivityModel::Instance(); }
    const StageCompActivityModelData& Data() const { return Model().Data; }

    bool CheckNeedToStartStageComp() const;
    void StartActivity();
    bool IsRoundRunning() const override { return Data().roundID > 0; }
    std::int64_t GetActivityEndTimeStamp() const;  // now, without a round
    bool TimeIsOver() const override;

    void OnWavePaid();
    void UpdatePlayerRealPoint() override;
    // With the rivals where they are now.
    const std::vector<StageCompActivityPlayerData>& PlayerDataList();
    std::vector<MergeItemData> RewardsOf(int rank) const;

    // Each ends the round, and returns the rewards that it has credited and queued for a panel.
    std::vector<MergeItemData> FinishThisRound();
    std::vector<MergeItemData> FailThisRound();
    std::vector<MergeItemData> SettleAfterTimeIsOver();

    bool CheckNeedToPlayStageCompAnim(bool fromFinishTask) override;
    bool CheckNeedToPlayStageCompAnimFromReissue() override;
    void ShowStages(SceneObject& holder, FormShowing& showing) override;

private:
    std::vector<MergeItemData> PayAndEnd(int rank);
    void Announce(StageCompEventType type);
    void ReportStanding(const std::string& event) const;
};
