// How the player reaches an event that runs in editions: from the map, and from the order bar.
#pragma once

#include "events/kit/board/EventBarUnit.h"
#include "events/kit/board/EventMapEntrance.h"
#include "events/kit/edition/EditionManager.h"

class RectMaskSlider;

// A tap shows the notice that fits; once the event is open and announced, it leads in. Here and at
// the bar unit, a story that the player has not heard comes before the board.
class EditionMapEntrance : public EventMapEntrance {
public:
    void OnButtonClicked() override;

protected:
    virtual EditionManager& Event() const = 0;

    std::optional<Days> CurrentDays() const override;
    int WaitingCount() const override;
    CommonEventType CountEvent() const override { return Event().Traits().queueChanged; }
};

// Shows how much of the chain was made. A prop that energy earns flies in from where it was spent:
// the queue's event then carries that world position, and the prop's level unless it is 1.
class EditionBarUnit : public EventBarUnit {
public:
    Ref<RectMaskSlider> progressSlider;
    Ref<Text> progressText;  // may be missing
    HAS_FIELDS

    void OnSpawn(const Value& unitData) override;
    void OnRefresh() override;

protected:
    virtual EditionManager& Event() const = 0;
    virtual void UpdateProgressSlider();

    // The last second still belongs to the event.
    std::int64_t EndTime() const override { return Event().EndTime() + 1; }
    int WaitingCount() const override { return Event().GetNewPropNum(); }
    void OpenEvent() override;
    CommonEventType CountEvent() const override { return Event().Traits().queueChanged; }
    MergeItemData EarnedItem() const override { return PropOfLevel(1); }
    void OnCommonEvent(const CommonEventArgs& event) override;
    MergeItemData PropOfLevel(int level) const;
    virtual void ShowBasePropFlyIn(Vector2 from, int level);
};
