// The finger that suggests something on an idle event board. An event lists its hints in
// CheckWeakHint, from what this class finds.
#pragma once

#include "guide/hints/ActivityWeakHintManager.h"

class EventMainBoard;

class EventHints : public ActivityWeakHintManager {
protected:
    EventMainBoard& Board() const;
    bool IsAnimating() const override;
    bool TutorialIsOn() const override;

    // A prop at the top of its chain that still holds rewards.
    static IdleHint FinishedHolder();
    static IdleHint OpenChest();
    static IdleHint Bubble();
    static IdleHint FinishedCollectable();
    // While it still scores.
    IdleHint FinishedConvertable() const;
    IdleHint QueueButton() const;
    IdleHint ItemButton() const;
};

// Of events without stages: props that wait for a tap, then the generator.
class ChainEventHints : public EventHints {
public:
    void CheckWeakHint() override;
};
