// The player's flip bingo. A schedule is a series of stages, each a card of face-down cells over a
// picture. Tokens turn the cells; a full row, column or diagonal pays its line reward, and the whole
// card a chest. Each stage has a pack that adds a second reward to every line, and a complete stage
// waits until the player has taken or declined it.
//
// Sources: WC26ActivityModel.cpp (schedule and stages), ...Card.cpp (cells and lines), ...Packs.cpp.
// Queries are not const: a stage whose entry is missing records it when it is first asked for.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Lists.h"
#include "events/bingo/DTWC26.h"
#include "player/saves/BaseModel.h"
#include "player/saves/SeasonDays.h"
#include "tables/ProductNameType.h"

enum class WC26ActivityEventType { None, TokenCountChange, StatusChange, StagePackPurchaseChange };

struct WC26ActivityEventArgs {
    WC26ActivityEventType Type = WC26ActivityEventType::None;
    int TokenCount = 0, TokenDelta = 0;  // of a TokenCountChange
};

struct WC26ActivityModelData : BaseModelData {
    int scheduleID = 0;
    int stage = 0;  // from 0; -1 once the schedule was ended
    // By stage index, as they were when the stage was entered.
    std::vector<int> stageInfoIDs, stagePackPriceTiers;
    std::vector<int> revealedCellIndices, claimedLineIds;  // of the current card
    bool fullClearRewardClaimed = false;
    std::vector<int> purchasedPackStageIndices;
    std::vector<int> claimedPackLineIds;  // of the current card
    std::vector<int> declinedPackOfferStageIndices;
    int tokenCount = 0;
    std::int64_t dynamicScheduleStartDayTimestamp = 0;
    int flipSequenceID = 0, flipSequenceStep = 0;
    std::vector<int> deferredPackRetroactiveStageIndices;       // left with pack rewards unpaid
    std::vector<int> retroactivePackRewardGrantedStageIndices;  // their pack rewards are settled
    int lastPickedFlipSequenceID = 0;
    std::vector<int> stageCompletedAnalyticsReported;
    bool stageAllCompletedAnalyticsReported = false;
    bool flipBingoTutorialShown = false;
    bool flipBingoAllCompleteEndMenuShown = false;
    bool flipBingoEntranceHiddenAfterAllComplete = false;
    FIELDS(WC26ActivityModelData, scheduleID, stage, stageInfoIDs, stagePackPriceTiers,
           revealedCellIndices, claimedLineIds, fullClearRewardClaimed, purchasedPackStageIndices,
           claimedPackLineIds, declinedPackOfferStageIndices, tokenCount,
           dynamicScheduleStartDayTimestamp, flipSequenceID, flipSequenceStep,
           deferredPackRetroactiveStageIndices, retroactivePackRewardGrantedStageIndices,
           lastPickedFlipSequenceID, stageCompletedAnalyticsReported,
           stageAllCompletedAnalyticsReported, flipBingoTutorialShown,
           flipBingoAllCompleteEndMenuShown, flipBingoEntranceHiddenAfterAllComplete)
};

class WC26ActivityModel : public BaseModel<WC26ActivityModel, WC26ActivityModelData> {
public:
    static constexpr int TokenCostPerFlip = 50, MaxBatchFlipCount = 5;
    static constexpr int RankScheduleID = 2;  // its tokens also count for the team rank
    static constexpr int StagePackProductStageCount = 7;
    static constexpr const char* LineSource = "WC26FlipBingo_Line";
    static constexpr const char* FullClearSource = "WC26FlipBingo_FullClear";
    using Items = std::vector<MergeItemData>;

    // ---- The schedule

    static const DTWC26& ActivityDataTable();  // without rows while it is not loaded
    int ScheduleID() const { return Data.scheduleID; }
    const WC26ActivitySchedule* Schedule() const;  // of ScheduleID(); may be null
    bool ActivityStarted() const;
    bool NewScheduleReady() const;
    bool IsActivityScheduleCountdownActive() const;
    bool IsScheduleExpired() const;
    void EnsureScheduleStartedIfNeeded();
    // The first card, and tokens for one cell.
    void StartNewSchedule();
    // What the last flip has won is credited first, and queued for a reward panel.
    void EndSchedule();
    // Goes on with today's schedule where only a wrong date had ended it.
    void ResumeSchedule();

    bool ShouldShowMapTopEntrance();
    bool ShouldShowMergeBarUnit() const;
    bool IsFlipBingoEntranceHiddenAfterAllComplete() const;
    // Does nothing while the schedule's countdown runs.
    void HideFlipBingoEntranceAfterAllComplete();
    bool ShouldShowFlipBingoAllCompleteEndMenu();
    bool ShouldFinishFlipBingoAfterAllCompleteDismiss();
    void MarkFlipBingoAllCompleteEndMenuShown();
    bool FlipBingoTutorialShown() const { return Data.flipBingoTutorialShown; }
    void MarkFlipBingoTutorialShown() { Change(Data.flipBingoTutorialShown, true); }

    // ---- Tokens

    static MergeItemData Tokens(int count) {
        return {1, MergeItemData::WC26_ACTIVITY_TOKEN_ID, count};
    }
    // What an order pays; none when that rounds to nothing.
    static std::optional<MergeItemData> TokensForOrder(int orderID, int score);
    int TokenCount() const { return Data.tokenCount; }
    void SetTokenCount(int count);
    void AddTokens(int amount);

    // ---- Stages

    int Stage() const { return Data.stage; }
    int InfoID();  // the stage set of the current stage; 0 without one
    const WC26FlipBingoStage* CurrentStageRow();
    const WC26FlipBingoStage* GetStageRow(int stageIndex) const;
    int GridSize();
    int FlipBingoStageCount() const;
    // Every line and the full clear are paid.
    bool IsRoundComplete();
    bool HasNextStage() const;
    bool IsLastStage() const { return Data.stage >= 0 && !HasNextStage(); }
    bool IsAllStagesComplete() { return IsLastStage() && IsRoundComplete(); }
    bool TryAdvanceToNextRound();

    // ---- The card

    bool IsCellRevealed(int cell) const { return Contains(Data.revealedCellIndices, cell); }
    int RevealedCellCount() const { return static_cast<int>(Data.revealedCellIndices.size()); }
    int GetUnrevealedCellCount() { return static_cast<int>(UnrevealedCells().size()); }
    bool AllCellsRevealed() { return GridSize() > 0 && UnrevealedCells().empty(); }
    bool HasFlipActionAvailable();
    // Turns up to `count` cells and returns them in order; none when it fails. The caller charges
    // the tokens.
    std::vector<int> TryFlipRandomCells(int count);

    bool IsLineComplete(int lineId);
    bool IsLineClaimed(int lineId) const { return Contains(Data.claimedLineIds, lineId); }
    std::vector<int> GetNewlyCompletedUnclaimedLines();
    // Credits and queues the rewards of those lines that are complete and unpaid, equal items as
    // one. False when there is no such line.
    bool TryClaimLineRewardsMerged(const std::vector<int>& lineIds, const std::string& source);
    bool FullClearRewardClaimed() const { return Data.fullClearRewardClaimed; }
    bool TryClaimFullClearReward(const std::string& source);

    // ---- Stage packs

    static int ResolvePackPriceTierFromPlayerGroup(int groupCode);
    static ProductNameType GetStagePackProduct(int stageIndex, int tier);
    int GetStagePackPriceTier(int stageIndex) const;
    int GetCurrentStagePackPriceTier() const { return GetStagePackPriceTier(Data.stage); }
    ProductNameType GetCurrentStagePackProduct() const;

    bool HasPurchasedStagePack(int stageIndex) const;
    bool HasPurchasedCurrentStagePack() const { return HasPurchasedStagePack(Data.stage); }
    bool HasDeclinedPackOfferForCurrentStage() const;
    bool IsPackLineClaimed(int lineId) const { return Contains(Data.claimedPackLineIds, lineId); }
    bool IsAwaitingStagePackDecision();
    bool IsCurrentStageCompletionGateCleared();
    bool CanPurchaseCurrentStagePack();
    // What taking the pack would pay at once.
    Items CollectUnclaimedCurrentStagePackRewardsPreview();

    // Takes the catalogue's offer for the current stage. What it pays is queued for a reward panel.
    bool TakeCurrentStagePack();
    void MarkCurrentStagePackPurchased();
    void DeclineCurrentStagePackOffer();
    // The key of a stage, counted from 1, was credited. A stage that was left pays all its lines.
    void OnStagePackKeyGranted(int stageNumber);

private:
    void Repair(WC26ActivityModelData& record) const override;
    SeasonDays DaysOnRecord() const;
    void ClearProgress();
    void ClaimWhatIsDue();
    void FireStatusChangeEvents();
    void ResolveAndRecordStageInfoID();
    int ResolveInfoIDForCurrentStage() const;
    int GetStageInfoIDForIndex(int stageIndex) const;
    void ReportStageCompleted();

    void ResetBoardStateForCurrentRound();
    void PickFlipSequenceForCurrentStage();
    const std::vector<int>* EnsureFlipSequenceSelected();
    std::vector<int> UnrevealedCells();
    std::vector<int> NextCellsOf(const std::vector<int>& sequence, int count);
    std::vector<int> RandomCells(int count);
    static std::vector<int> AllLinesOf(const WC26FlipBingoStage* row);
    std::vector<int> CompleteLinesAmong(const std::vector<int>& lineIds,
                                        const std::vector<int>& except);
    static void Credit(const Items& rewards, const std::string& source);

    void MarkStagePackPurchased(int stageIndex);
    std::vector<int> UnpaidPackLines();
    bool TryClaimPackLineRewardsMerged(const std::vector<int>& lineIds, const std::string& source);
    Items CollectMergedPackLineRewardsForStage(int stageIndex,
                                               const std::vector<int>& lineIds) const;
    bool TryGrantPastStagePackRewards(int stageIndex);
    void SettlePackOfLeftStage();
};
