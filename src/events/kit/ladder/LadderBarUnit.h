// The order-bar unit of a LadderEvent: the current stage's progress and reward.
#pragma once

#include "events/kit/ladder/LadderEvent.h"
#include "events/kit/orderbar/ProgressBarUnit.h"

class UISingleItem;

class LadderBarUnit : public ProgressBarUnit {
public:
    Ref<UISingleItem> stageRewardItem;  // may be missing
    HAS_FIELDS

    void OnUnspawn() override;

protected:
    virtual const LadderEvent& Event() const = 0;

    CommonEventType StatusEvent() const override { return Event().GetTraits().statusEvent; }
    bool IsRunning() const override { return Event().ActivityStarted(); }
    std::optional<std::int64_t> EndTime() const override { return Event().GetEndTime(); }
    std::string TokenIcon() const override;
    void Refresh(bool skipAnim) override;
};
