// The two ways into the excavation; their badges count pickaxes. Both lead to the ready panel until
// that was seen, and to the board afterwards.
#pragma once

#include "events/kit/board/EventBarUnit.h"
#include "events/kit/board/EventMapEntrance.h"

class ExcavationActivityMapTopEntrance : public EventMapEntrance {
    std::string PopupPanelName() const override;
    std::optional<Days> CurrentDays() const override;
    int WaitingCount() const override;
    CommonEventType CountEvent() const override;
};

class ExcavationActivityMergeBarUnit : public EventBarUnit {
    std::int64_t EndTime() const override;
    int WaitingCount() const override;
    std::string PanelName() const override;
    CommonEventType CountEvent() const override;
    MergeItemData EarnedItem() const override;
    // More pickaxes are counted when their icons land.
    void OnCountChange() override;
};
