// The barn dance: the player draws twelve prizes one by one, the first for free and each further one
// with an offer, and then gets the final chest. How far they came picks the next period's pool.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "events/rockparty/RockPartyTables.h"
#include "player/saves/BaseModel.h"
#include "tables/items/MergeItemData.h"

struct RockPartyData : BaseModelData {
    int recentSchedule = 0;
    std::vector<int> restRewardIDsInPool;  // the chest's id stays in it
    bool readyToDraw = false;
    int currentPoolIndex = 0;  // -1 once the period has ended for the player
    int currentPoolID = 1;
    std::int64_t lastPopupTimestamp = 0;
    FIELDS(RockPartyData, recentSchedule, restRewardIDsInPool, readyToDraw, currentPoolIndex,
           currentPoolID, lastPopupTimestamp)
};

class RockPartyModel : public BaseModel<RockPartyModel, RockPartyData> {
public:
    static constexpr int ChestID = 0, PrizeCount = 12;

    struct Probabilities {
        std::vector<int> rewardIDs;  // of the prizes that are left
        std::vector<double> chances;
    };
    struct Prize {
        int rewardID = 0;
        int jokerCardStar = -1;  // of the first joker in it
    };

    // ---- Periods
    bool IsRunning() const { return Data.currentPoolIndex >= 0; }
    bool ActivityAvailable() const;
    // The table's current period is the player's.
    bool IsRecentScheduleCurrent() const;
    std::int64_t GetCurrentEndTime() const;
    // Starts a period that is due. True while the player's period runs.
    bool CheckAndStartActivity();
    // After a period: true while a bought draw or the chest is owed; otherwise it ends.
    bool CheckLastChanceAndEnd();
    void EndActivity() { Change(Data.currentPoolIndex, -1); }
    void TryFixStaleScheduleAfterUnifiedScheduleTable();
    void DebugReset() { Change(Data.recentSchedule, 0); }
    bool CanPopup() const;
    void OnPopup();

    // ---- Draws
    void SetReadyToDraw(bool ready) { Change(Data.readyToDraw, ready); }
    int CurrentPoolID() const { return Data.currentPoolID == 0 ? 1 : Data.currentPoolID; }
    // The number of the coming draw, from 1.
    int CurrentDrawIndex() const;
    int GetCurrentPriceLevel() const;  // -1 after the last draw
    bool IsDrawn(int rewardID) const;
    bool HasPrizesLeft() const { return Data.restRewardIDsInPool.size() >= 2; }
    // The items of a prize as they are paid.
    std::vector<MergeItemData> RewardsOf(int rewardID) const;
    Probabilities GetProbabilities() const;
    // Credits a prize and queues it to be shown. None when no prize is left.
    std::optional<Prize> Draw();
    // Once all prizes are drawn: credits the chest, queues it and ends the period.
    bool TryClaimFinalChest();

protected:
    void Repair(RockPartyData& data) const override;

private:
    const RockPartyRewardPoolData* Row(int rewardID) const;
    // Each dance begins with a free one.
    bool HoldsBoughtDraw() const { return Data.readyToDraw && CurrentDrawIndex() > 1; }
    void Start(int scheduleID);
};
