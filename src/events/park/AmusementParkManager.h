// The rules of the amusement park. The player picks a difficulty and takes its stages in turn. A
// stage is won by collecting its tokens before its time is up; meanwhile its free places dwindle,
// which only shows how little time is left. A lost stage is played again.
#pragma once

#include "events/kit/contest/Contests.h"
#include "events/park/AmusementParkModel.h"
#include "events/park/DTAmusementPark.h"
#include "framework/core/Singleton.h"

enum class AmusementParkEventType { StateChange = 2, TokenOrRestSlotNumChange = 3 };

struct AmusementParkEventArgs {
    AmusementParkEventType Type{};
};

class AmusementParkManager : public Singleton<AmusementParkManager> {
public:
    static constexpr const char* MainMenu = "AmusementParkMainMenu";
    static constexpr const char* StageSource = "AmusementStage";
    static constexpr const char* FinalSource = "AmusementStageFinal";

    AmusementParkModel& Model() const { return AmusementParkModel::Instance(); }
    const AmusementParkModelData& Data() const { return Model().Data; }
    AmusementParkState State() const { return Data().state; }

    // ---- The schedule
    const AmusementParkScheduleData* RecentScheduleData() const;  // the one taken up, or null
    bool HasStarted() const;
    bool HasEnded() const;
    bool IsOpen() const { return HasStarted() && !HasEnded(); }
    ContestPhase Phase() const;
    // Takes up a schedule that is due. An unsettled stage keeps the entrance beyond the end.
    bool ShowEntrance();
    void OpenFromEntrance();
    void EndActivity();
    void TryFixStaleScheduleAfterUnifiedScheduleTable();

    // ---- Popups
    bool ShouldShowPreview();
    bool ShouldAskForDifficulty();
    bool ShouldRemind();  // the next stage has waited for hours
    enum class Closing { NotDue, Settle, End };
    Closing DueClosing();

    // ---- Stages
    const AmusementParkOverallData* StageRow(int stageID) const;
    const AmusementParkOverallData* FinalStageRow() const;
    int StageCount() const;
    bool RecentIsFinalStage() const { return Data().stageID == StageCount(); }
    bool IsDecided() const;
    bool HasUnsettledStage() const { return State() == AmusementParkState::InStage || IsDecided(); }
    void ConfirmDifficultySelection(int difficultyID);
    bool StartStage();  // the one that waits; false when there is none
    bool CanGetToken() const { return State() == AmusementParkState::InStage; }
    void AddTokens(int count);
    void CheckStageState();
    int CalculateRecentRestSlot() const;
    int PlayerPlace() const;  // of a player who arrives now
    // Moves on from a decided stage. The caller pays what it returns.
    std::vector<MergeItemData> SolveStageResult();
    bool CheckPopUpWinBanner();  // after a merge; the banner itself waits for the map
    void Update(float elapseSeconds);

    void Report(const std::string& event) const;
    void ReportStage(const std::string& event) const;

    // Who finished the last stage with the player, for its reward panel. Not saved.
    struct Winners {
        std::vector<int> portraitIDs;
        int count = 1;
    } finalWinners;

    // How far the player came in the park that ended last, for the end menu. Not saved.
    struct Visit {
        int rides = 0, allRides = 0;
    } lastVisit;

private:
    std::int64_t SecondsOfStage() const;
    void SetState(AmusementParkState state);
    void AnnounceState();
    void ShowNews();

    Contests::RefreshTimer refreshTimer{3};
    bool isWinNews = false;
};
