// One player's run of an event with a board: its schedule, its drop queue, its collection and what
// is owed at its end. An event's model derives from BaseModel, which saves its record, and from one
// of the two kinds of this class: StagedEventModel or ChainEventModel.
//
// Sources by chapter: BoardEventModel.cpp (the run, the board, the queue), ...Collection.cpp.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "events/kit/board/BoardReport.h"
#include "events/kit/board/DropQueue.h"
#include "events/kit/collection/CollectingEvent.h"
#include "events/kit/run/BoardEventTable.h"
#include "events/kit/run/BoardEventTraits.h"
#include "events/kit/run/EventRun.h"
#include "events/kit/run/EventTables.h"
#include "merge/board/ActivityBoards.h"
#include "player/saves/BaseModel.h"
#include "tables/items/MergeItemData.h"

class PropLogic;
class SavedModel;
class Settlement;
struct PlayerActivityTier;

// The members that every event saves. Each event's record lists them in its own order.
struct BoardRunData : BaseModelData {
    int recentScheduleID = 0;  // of the current or last run; 0 before the first
    int recentConfigID = 0;
    std::string activityBoardSaveString;
    std::vector<int> propInBubbleList;  // the two lists of the drop queue
    std::vector<std::string> propInBubbleNYGRLList;
    std::vector<int> propsEverGot, propsEverCollected, groupsEverCollected;
    bool previewPoped = false, startPanelPoped = false;
    std::int64_t lastPackPopupTime = 0;
    int itemNum = 0;

    // Mends a record that was read from a save.
    void Repair();
};

class BoardEventModel : public EventRun, public CollectingEvent {
public:
    BoardEventModel(const BoardEventTraits& traits, BoardRunData& run, SavedModel& saved)
        : CollectingEvent({run.propsEverGot, run.propsEverCollected, run.groupsEverCollected},
                          saved),
          traits(traits),
          run(run),
          saved(saved) {}

    const BoardEventTraits& Traits() const { return traits; }
    virtual const BoardEventTable& Table() const = 0;

    // ---- The run
    int ScheduleID() const override { return run.recentScheduleID; }
    const EventSchedule* Schedule() const override;
    const EventSchedule* CurrentSchedule(bool previewIncluded) const override;
    const EventConfig* Config() const;

    void StartActivity() override;
    bool MayStart(const EventSchedule&) const override { return true; }
    Rewards GetAllUnClaimedRewards() const override;
    Rewards ClaimUnclaimedRewardsAndEnd(bool sync) override;
    void Forget() override { Set(run.recentScheduleID, 0); }
    // The board opens; with stages also after the run's last day, until it is settled.
    virtual bool IsPlayable() const { return !Ended(); }

    bool GetPreviewPoped() const override { return run.previewPoped; }
    void SetPreviewPoped() override { Set(run.previewPoped, true); }
    bool GetStartPanelPoped() const override { return run.startPanelPoped; }
    void SetStartPanelPoped() override { Set(run.startPanelPoped, true); }
    std::int64_t GetLastPackPopupTime() const { return run.lastPackPopupTime; }
    void SetLastPackPopupTime(std::int64_t time) { Set(run.lastPackPopupTime, time); }

    // ---- Skins: "FarmActivity" + rest + suffix
    std::string AssetName(const std::string& rest) const {
        return traits.Named(rest) + CurrentSuffix();
    }
    std::string GetDynamicAtlasName() const { return EnumName(traits.atlas) + CurrentSuffix(); }

    // ---- The board
    const std::string& GetSaveDataString() const { return run.activityBoardSaveString; }
    void SetSaveDataString(const std::string& text) { Set(run.activityBoardSaveString, text); }
    // The props of a new board.
    std::vector<ActivityBoardKind::Cell> SeedBoard();
    // The layout row that stands in the board's highest row, and the end of a move to another one.
    virtual int CurrentTopRow() const = 0;
    virtual void SetCurrentTopRow(int row) = 0;
    const std::vector<int>& MainSeries() const;
    int LevelOf(int propID) const;          // in the main series; 0 for other props
    int GetHighestMainSeriesLevel() const;  // that was got; 0 for none
    // What merging the prop brings in this run; none: what its row says.
    std::optional<Rewards> TryGetMergeRewardOverride(int propID) const;

    bool IsUnderCloud(const PropLogic& prop) const;
    // For the shared boost: counts by id what the player is about to get beyond board and queue,
    // when a merge makes that prop.
    virtual void CountComingProps(int /*madePropID*/, std::map<int, int>& /*held*/) const {}

    // ---- What waits to be played
    int GetItemNum() const { return traits.itemID != 0 ? run.itemNum : 0; }
    int GetNewPropNum() const { return Queue().Count(); }
    // What the badges show: items where the event has them, otherwise queued props.
    int StockCount() const { return traits.itemID != 0 ? GetItemNum() : GetNewPropNum(); }
    // One piece of that.
    MergeItemData StockItem() const;
    // Whether a reward is such a piece, and so flies into the event's unit.
    virtual bool IsStock(const MergeItemData& reward) const;
    const std::vector<int>& QueuedProps() const { return run.propInBubbleList; }
    int GetFirstActivityBoardNewPropID() const { return Queue().TopID(); }
    std::optional<MergeItemData> NextDrop() const { return Queue().TopItem(); }
    // What an order of this Score2 adds to its rewards.
    std::optional<MergeItemData> OrderReward(int score) const;

    virtual void AddMergePropToBubble(const MergeItemData& props);
    void AddBubbleInSmallBoardToBubble(const MergeItemData& content);
    void AddPropToPendingItem(const PropLogic& prop);
    virtual DropQueue::Entry PopFirstActivityBoardProp();
    // Lifts what should drop next; the generator asks before it shows the queue.
    virtual void SortQueue() {}

    // ---- The collection
    BookTraits TraitsOfBook() const override;
    // A prop has appeared on the event's board.
    void TryMarkPropAsGot(int propID);

    // Sends "Farm_" + what to analytics.
    void Report(const std::string& what,
                const std::vector<BoardReport::Number>& numbers = {}) const;

protected:
    // The members of BoardRunData are set for the new run; sets the others.
    virtual void OnStart(const PlayerActivityTier& tier) = 0;
    virtual void OnEnd() = 0;
    // Adds what the run owes beyond its board and its queue, with what the collection owes.
    virtual void AddOwed(Settlement& owed, const Rewards& ofBook) const = 0;
    // What the player has won shows on the board when that is at rest, and the run may end before.
    // Then it is owed as if it had been shown.
    struct PropsToCome {
        std::vector<int> queued;  // wait to be dropped
        std::vector<int> shown;   // lie on the board, and so are found
    };
    virtual PropsToCome GetPropsToCome() const;
    virtual int RowsToCome() const { return 0; }  // that the board has still to move on by
    virtual bool PaysOddGoods() const = 0;
    // A prop was got for the first time.
    virtual bool IsReportedWhenGot(int propID) const { return traits.ownProps.Holds(propID); }
    virtual std::vector<BoardReport::Number> MilestoneNumbers() const { return {}; }
    virtual void OnPropGot(int /*propID*/) {}

    DropQueue Queue() const { return DropQueue(run.propInBubbleList, run.propInBubbleNYGRLList); }
    void Save() { saved.SaveToLocal(); }
    template <class T>
    void Set(T& member, const std::type_identity_t<T>& value) {
        if (std::exchange(member, value) != value) Save();
    }
    // Far more than can be earned in a run; bounds what a damaged reward could queue.
    static constexpr int MostPropsAtOnce = 10'000;

    const BoardEventTraits& traits;

private:
    bool IsCollecting() const override { return !Ended(); }
    std::vector<CollectionBook::Group> BookGroups() const override;

    BoardRunData& run;
    SavedModel& saved;
};
