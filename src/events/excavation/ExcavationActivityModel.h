// The player's run of the excavation: pickaxes, score and stages, how deep the shaft is, the props
// that have left the board at its top, and the finds.
//
// Sources by chapter: ExcavationActivityModel.cpp, ExcavationFinds.cpp (collection and settlement).
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "events/excavation/DTExcavationActivity.h"
#include "events/kit/board/DropQueue.h"
#include "events/kit/collection/CollectingEvent.h"
#include "events/kit/run/EventRun.h"
#include "merge/board/ActivityBoards.h"
#include "player/saves/BaseModel.h"

class Settlement;
class Transform;

struct ExcavationActivityModelData : BaseModelData {
    int recentScheduleID = 0;  // of the current or last run
    int recentInfoID = 0;
    std::string activityBoardSaveString;  // empty: the board is laid out anew
    int pickaxeNum = 0;
    std::vector<int> pendingItemList;  // the two lists of the drop queue
    std::vector<std::string> pendingItemNotYetClaimedRewardList;
    int stage = 0;  // the next one to win; -1 once the run has ended
    int score = 0;  // not yet spent on stages
    std::vector<int> seriesRewardTaken, itemRewardTaken, itemsCollected;
    int currentBottomRow = 0;
    int nextPickaxeCost = 0;
    bool previewPoped = false;
    std::int64_t lastPackPopupTime = 0;  // 0 until the board is first opened
    bool startPanelPoped = false;
    int recordedPickaxeUsedNum = 0;
    HAS_FIELDS
};

class ExcavationActivityModel
    : public BaseModel<ExcavationActivityModel, ExcavationActivityModelData>,
      public EventRun,
      public CollectingEvent {
public:
    static constexpr int Rows = 8, Columns = 6;
    static constexpr const char* PassHostName = "ExcavationActivity";

    ExcavationActivityModel()
        : CollectingEvent({Data.itemsCollected, Data.itemRewardTaken, Data.seriesRewardTaken},
                          *this) {}

    // Without rows while it is not loaded.
    static const DTExcavationActivity& DataTable();

    // ---- The run
    bool Ended() const override { return Data.stage < 0 || Data.recentScheduleID < 1; }
    int ScheduleID() const override { return Data.recentScheduleID; }
    const EventSchedule* Schedule() const override;
    const EventSchedule* CurrentSchedule(bool previewIncluded) const override;
    void StartActivity() override;
    // No earlier run than the last one. That one begins anew if a wrong date had ended it.
    bool MayStart(const EventSchedule& schedule) const override {
        return schedule.scheduleID >= Data.recentScheduleID;
    }
    void EndActivity();
    Rewards GetAllUnClaimedRewards() const override;
    Rewards ClaimUnclaimedRewardsAndEnd(bool sync) override;
    void Forget() override { Set(Data.recentScheduleID, 0); }
    bool GetPreviewPoped() const override { return Data.previewPoped; }
    void SetPreviewPoped() override { Set(Data.previewPoped, true); }
    bool GetStartPanelPoped() const override { return Data.startPanelPoped; }
    void SetStartPanelPoped() override { Set(Data.startPanelPoped, true); }
    void SetLastPackPopupTime(std::int64_t time) { Set(Data.lastPackPopupTime, time); }

    std::string GetDynamicAtlasName() const { return "EXCVBAtlas" + CurrentSuffix(); }
    // Of another run.
    static std::string GetDynamicAtlasName(const EventSchedule& specificSchedule) {
        return "EXCVBAtlas" + specificSchedule.suffix;
    }

    // ---- Pickaxes
    MergeItemData Pickaxes(int count) const;
    // With a `source`, one of them is seen to fly from there into the order bar.
    void SetPickaxeNum(int count, Transform* source = nullptr);
    void UsePickaxe();
    int PickaxesToUse() const;  // 0 once the last stone at the bottom is gone
    void OnEnergyConsume(int num, Transform& eventTrans);
    std::optional<MergeItemData> OrderReward(int score) const;

    // ---- Stages
    void AddScore(int points);
    const ExcavationRewardInfo* GetRewardInfo(int stageOrSeries) const;
    // Of the next stage; null when all are won.
    const ExcavationRewardInfo* GetCurrentRewardInfo() const;
    // Credits, and queues the rewards to be shown.
    bool TryClaimStageReward();

    // ---- The board
    void SetSaveDataString(const std::string& text) { Set(Data.activityBoardSaveString, text); }
    std::vector<ActivityBoardKind::Cell> SeedBoard();
    // The row of the shaft that this row of the grid shows; rows from 8 on lie below the board.
    const EventLevelInitRow* ShaftRowAt(int gridRow) const;
    void SetCurrentBottomRow(int row) { Set(Data.currentBottomRow, row); }
    int GetCurrDepth() const;  // 0 before the board was opened

    int GetNewPropNum() { return Queue().Count(); }
    std::optional<MergeItemData> NextDrop() { return Queue().TopItem(); }
    void AddPropToPendingItem(const PropLogic& prop);
    DropQueue::Entry PopFirstActivityBoardProp();

    // ---- Finds
    BookTraits TraitsOfBook() const override;
    // Energy and a speed-up card take turns along a series.
    MergeItemData GiftOf(int propID) const override;
    bool TryClaimPropRewardIsCollected(int propID) override;
    // Only while the shaft is the live board.
    void TryMarkPropAsCollected(int propID);
    void Debug_SetAllPropsCollected();

    // Each skin has its own props, a thousand ids apart; this is the id in the first one.
    static int PlainID(int propID) { return propID / 1000 == 602 ? propID - 1000 : propID; }

protected:
    void Repair(ExcavationActivityModelData& data) const override;

private:
    const EventConfig* CurrentInfo() const;
    DropQueue Queue() { return {Data.pendingItemList, Data.pendingItemNotYetClaimedRewardList}; }
    bool IsCollecting() const override { return !Ended(); }
    std::vector<CollectionBook::Group> BookGroups() const override;
    void AddEarnedStages(Settlement& owed) const;

    template <class T>
    void Set(T& member, const std::type_identity_t<T>& value) {
        member = value;
        SaveToLocal();
    }
};
