// An endless treasure is a chain of steps that are claimed in order; some are free, others need the key
// that their offer holds. The first kind stands beside the event boards, the second on the map.
#pragma once

#include <cstdint>
#include <vector>

#include "framework/events/CommonEventType.h"
#include "offers/packs/treasure/EndlessTreasureTables.h"
#include "player/saves/BaseModel.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"

struct EndlessTreasureScheduleData;
struct EndlessTreasureStep;
struct EndlessTreasureType2ScheduleData;
struct TreasureSchedule;

struct TreasureProgress : BaseModelData {
    int scheduleID = 0;
    int level = 0;                // of the step that is next; 0 counts as 1
    bool skipFirstLevel = false;  // the chain before had got past level 4
    std::vector<int> savedKeys;   // packages that were taken and not yet claimed
    int playerGroup = -1;         // when the chain began
    FIELDS(TreasureProgress, scheduleID, level, skipFirstLevel, savedKeys, playerGroup)
};

// The rules that both kinds share.
class TreasureChain {
public:
    virtual ~TreasureChain() = default;

    virtual const TreasureSchedule* StoredSchedule() = 0;  // or null
    const EndlessTreasureStep* CurrentStep();              // or null
    // The present step and those after it.
    std::vector<const EndlessTreasureStep*> NextSteps(int count);
    // Only the last step is left, which comes again without end and is not worth an offer.
    bool IsExhausted();
    std::int64_t EndTime();  // 0 without a schedule

    void SetLevel(int level);
    void AddKey(int package);
    bool KeyExisted(ProductNameType package);
    // Begins the chain of a newer schedule. What can still be claimed of the last one is credited.
    void StartActivity(int scheduleID);
    // Moves past the present step, which spends its key; false without that. The caller credits.
    bool RecordTakeReward();
    // What can be claimed without another offer, in order; `takeReward` moves past it.
    std::vector<MergeItemData> GetAvailableFreeRewards(bool takeReward);
    void TryFixStaleScheduleAfterUnifiedScheduleTable();
    void NotifyStatusChanged() const;

protected:
    TreasureChain(CommonEventType statusEvent, const char* claimEvent)
        : statusEvent(statusEvent), claimEvent(claimEvent) {}
    virtual TreasureProgress& Progress() = 0;
    virtual void Save() = 0;
    virtual void OnChainStarted() {}

private:
    void PayWhatIsLeft();

    const CommonEventType statusEvent;
    const char* const claimEvent;
};

struct EndlessTreasureData : TreasureProgress {
    int abTest20250730Variant = -1;  // not read yet
    FIELDS_AFTER(EndlessTreasureData, TreasureProgress, abTest20250730Variant)
};

class EndlessTreasureModel : public BaseModel<EndlessTreasureModel, EndlessTreasureData>,
                             public TreasureChain {
public:
    EndlessTreasureModel();
    const EndlessTreasureScheduleData* StoredSchedule() override;
    const EndlessTreasureScheduleData* CurrentSchedule();
    // Begins a newer schedule; for the event board on which the player then sees it.
    void TryStartInActivityBoard();
    bool AvailableInActivityBoard();
    int GetABTest20250730Variant();
    void Debug_SetABTest20250730Variant(int variant) {
        Change(Data.abTest20250730Variant, variant);
    }

protected:
    TreasureProgress& Progress() override { return Data; }
    void Save() override { SaveToLocal(); }
};

struct EndlessTreasureType2Data : TreasureProgress {
    std::int64_t lastPopupTimestamp = 0;
    FIELDS_AFTER(EndlessTreasureType2Data, TreasureProgress, lastPopupTimestamp)
};

class EndlessTreasureType2Model
    : public BaseModel<EndlessTreasureType2Model, EndlessTreasureType2Data>,
      public TreasureChain {
public:
    EndlessTreasureType2Model();
    const EndlessTreasureType2ScheduleData* StoredSchedule() override;
    static const EndlessTreasureType2ScheduleData* CurrentSchedule();
    void StartCurrentActivity();
    bool ActivityAvailable() const;
    bool GetNeedPopup();
    void RecordPopup();

protected:
    TreasureProgress& Progress() override { return Data; }
    void Save() override { SaveToLocal(); }
    void OnChainStarted() override { Data.lastPopupTimestamp = 0; }
};
