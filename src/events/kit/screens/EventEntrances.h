// The two ways into an event: its unit in the order bar, and its entrance on the map. Both lead to
// the ready panel until that was seen, and to the board afterwards.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/kit/board/EventBarUnit.h"
#include "events/kit/board/EventMapEntrance.h"
#include "framework/events/CommonEventType.h"
#include "tables/items/MergeItemData.h"

class BoardEventModel;
class SmallBoardBoostV2EntranceAttachment;
class Value;

class RunBarUnit : public EventBarUnit {
public:
    Ref<SmallBoardBoostV2EntranceAttachment>
        boostAttachment;  // missing where the shared boost never runs
    HAS_FIELDS

    virtual BoardEventModel& Event() const = 0;

    void OnSpawn(const Value& unitData) override;
    void OnUnspawn() override;
    void OnUpdate(float deltaTime, float realElapseSeconds) override;

protected:
    std::int64_t EndTime() const override;
    int WaitingCount() const override;
    std::string PanelName() const override;
    CommonEventType CountEvent() const override;
    MergeItemData EarnedItem() const override;
};

class RunMapEntrance : public EventMapEntrance {
public:
    virtual BoardEventModel& Event() const = 0;
    std::string PopupPanelName() const override;

protected:
    std::optional<Days> CurrentDays() const override;
    int WaitingCount() const override;
    CommonEventType CountEvent() const override;
};
