// Base of an event board's idle hints: counts the time without a touch, and then points a finger at
// the first useful thing of the event's list. It stands in the board's layout:
//
//   <CakeActivityWeakHintManager><MergeGuideWeakHintFinger name="weakHintFinger"/></...>
//
//   void CakeActivityWeakHintManager::CheckWeakHint() {
//       if (ShowFirst({GetUsableKey()}) || HasMergeHint()) return;
//       ShowFirst({GetCanClaimDog(), {board.GetFirstOpenedChestOrType121(false), NeedsRoom},
//                  {hasItems ? &itemButton->GetTransform() : nullptr, NeedsRoom}});
//   }
#pragma once

#include <initializer_list>

#include "guide/hints/MergeGuideWeakHintFinger.h"

class PropLogic;

class ActivityWeakHintManager : public Component {
public:
    Ref<MergeGuideWeakHintFinger> weakHintFinger;
    float Check_Weak_Hint_Interval = 1.5f;
    HAS_FIELDS

    // Shows the first hint that applies; a hint that is shown stays.
    virtual void CheckWeakHint() = 0;
    // An override also stops what the event shows without the finger.
    virtual void EndWeakHint();
    bool IsWeakHintShown() const { return weakHintFinger->IsShown(); }

    void EachFrame() override;
    void WhenDisabled() override;

protected:
    // A row of the list; it does not apply without a target, or for a prop without a view.
    static constexpr bool NeedsRoom = true;  // an empty square that is not reserved
    struct IdleHint {
        IdleHint(const PropLogic* prop, bool needsRoom = false);
        IdleHint(const Transform* target, bool needsRoom = false)
            : target(target), needsRoom(needsRoom) {}
        const Transform* target;
        bool needsRoom;
    };
    // False when no row applies.
    bool ShowFirst(std::initializer_list<IdleHint> hints, bool doubleClickAnim = true);
    // The board's input would hint at a merge, which goes first.
    static bool HasMergeHint();

    // The board animates: the hint ends and the count begins anew.
    virtual bool IsAnimating() const { return false; }
    // The event's rules page is open: the count stands still.
    virtual bool TutorialIsOn() const { return false; }

private:
    void StartOver();

    float accumulatedIdleTime = 0;
};
