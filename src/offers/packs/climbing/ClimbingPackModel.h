// The apple ladder: five layers of prizes and a chest on top. Each draw takes one prize off the present
// layer, and its "up" prize lifts the player to the next. A layer is free, or each draw is an offer.
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/SlotMap.h"
#include "player/saves/BaseModel.h"
#include "tables/ProductNameType.h"
#include "tables/items/LazyItems.h"
#include "tables/items/MergeItemData.h"
#include "tables/reading/DayWindow.h"
#include "tables/reading/LazyIndex.h"

struct ClimbingPackScheduleRow {
    int scheduleID = 0;
    std::string startDay, endDay;
    FIELDS(ClimbingPackScheduleRow, scheduleID, startDay, endDay)

    std::int64_t StartMomentTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndMomentTimeStamp() const { return end.EndOf(endDay); }

private:
    DayMoment start, end;
};

struct DTClimbingPackSchedule {
    std::vector<ClimbingPackScheduleRow> ClimbingPackScheduleData;
    FIELDS(DTClimbingPackSchedule, ClimbingPackScheduleData)

    const ClimbingPackScheduleRow* FindCurrentSchedule() const;
    const ClimbingPackScheduleRow* GetScheduleData(int scheduleID) const;
};

struct ClimbingPrize {
    int poolID = 0, rewardID = 0;
    int rewardStage = 0;  // 1 to 5 the layers, 6 the chest
    int rewardGroup = 0;  // the lowest group that is left draws by `raisedWeight`
    std::string rewardString;
    int IsUp = 0;
    int normalWeight = 0, raisedWeight = 0;  // below 0: it is drawn for sure
    int packageID = 0;                       // counts on a stage's first prize; below 1: free
    FIELDS(ClimbingPrize, poolID, rewardID, rewardStage | LooseText, rewardGroup | LooseText,
           rewardString, IsUp | LooseText, normalWeight | LooseText, raisedWeight | LooseText,
           packageID | LooseText)

    const std::vector<MergeItemData>& Rewards() const { return rewards.Of(rewardString); }

private:
    LazyItems rewards;
};

struct DTClimbingPackRewardPool {
    std::vector<ClimbingPrize> ClimbingPackRewardPoolData;
    FIELDS(DTClimbingPackRewardPool, ClimbingPackRewardPoolData)

    // By rewardID. Of two rows with one id in a pool only the first counts.
    std::vector<const ClimbingPrize*> GetRewardsByStage(int poolID, int stage) const;

private:
    mutable LazyIndex<std::pair<int, int>> index{"DTClimbingPackRewardPool"};
};

struct ClimbingPackData : BaseModelData {
    int recentSchedule = 0;
    int layerIndex = 0;        // 5: at the chest
    bool readyToDraw = false;  // one draw is paid for
    int ifStart = -1;          // 0 while a climb runs
    int currentPoolID = 1;
    SlotMap<int, std::vector<int>> LayerToUPRewardID;  // what was drawn in each layer
    std::int64_t lastPopupTimestamp = 0;
    FIELDS(ClimbingPackData, recentSchedule, layerIndex, readyToDraw, ifStart, currentPoolID,
           LayerToUPRewardID, lastPopupTimestamp)
};

class ClimbingPackModel : public BaseModel<ClimbingPackModel, ClimbingPackData> {
public:
    static constexpr int ChestLayer = 5;
    using Prizes = std::vector<const ClimbingPrize*>;
    struct Odds {
        const ClimbingPrize* prize;
        int weight;
        float chance;
    };

    // Whether a climb runs now; a new schedule row begins one.
    bool CheckAndStartActivity();
    bool IsStarted() const { return Data.ifStart >= 0; }
    bool IsInItsTime() const;
    std::int64_t GetCurrentEndTime() const;  // 0 without a row
    // A climb whose time is over has a last chance while a draw or the chest waits; otherwise it ends.
    bool CheckLastChanceAndEnd();
    void EndActivity();
    bool CanPopup() const;
    void OnPopup();
    bool ShouldShowEntranceRed();

    Prizes GetPrizes(int layer) const;
    bool IsRewardCollected(int layer, int rewardID);
    std::string GetAllClaimedRewardID();        // "1,3,4"
    ProductNameType GetCurrentProduct() const;  // None on a free layer
    void SetReadyToDraw(bool isReady);
    void EnsureFreeLayerKey();  // a free layer's first draw is ready by itself

    // Of the prizes that the next draw can give.
    std::vector<Odds> RecalculateProbability();
    const ClimbingPrize* Draw();  // changes nothing; null when the layer is empty
    // Credits and queues the prize; true when it lifts the player.
    bool GetRewardAndSaveAndRise(const ClimbingPrize& prize);
    bool HasUnclaimedFinalReward();
    bool ClaimFinalReward();  // ends the climb
    void DebugReset();

protected:
    void Repair(ClimbingPackData& data) const override;
};
