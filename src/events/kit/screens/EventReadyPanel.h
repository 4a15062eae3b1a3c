// Announces an event with its grand prize. Once the event has begun, seeing it starts the run of a
// player who may take part.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/kit/panels/EXCVStyleReadyPanel.h"
#include "tables/items/MergeItemData.h"

class BoardEventModel;
class DelayButton;
class UISingleItem;
class Value;
struct EventSchedule;

class EventReadyPanel : public EXCVStyleReadyPanel {
public:
    std::vector<Ref<UISingleItem>> rewardItems;
    Ref<DelayButton> converterItemInfoButton;  // may be missing
    HAS_FIELDS

    virtual BoardEventModel& Event() const = 0;
    void OnRelease() override;

protected:
    virtual std::vector<MergeItemData> GrandPrize(const EventSchedule& announced) const = 0;
    virtual void ShowReward(UISingleItem& slot, const MergeItemData& reward) const;
    virtual void ShowCurrency(UISingleItem& slot, const MergeItemData& reward) const;

    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    std::int64_t StartDayTimeStamp() const override;
    std::int64_t EndDayTimeStamp() const override;
    std::string PanelName() const override;

private:
    const EventSchedule* schedule = nullptr;  // while it is shown
};

// The prize is the last stage's.
class StagedReadyPanel : public EventReadyPanel {
protected:
    std::vector<MergeItemData> GrandPrize(const EventSchedule& announced) const override;
};

// The prize is the whole collection's.
class ChainReadyPanel : public EventReadyPanel {
protected:
    std::vector<MergeItemData> GrandPrize(const EventSchedule& announced) const override;
    void ShowCurrency(UISingleItem& slot, const MergeItemData& reward) const override;
};
