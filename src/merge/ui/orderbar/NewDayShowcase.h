// How the orders of a new wave arrive: their cards take their places unseen, the row jumps to the
// last of them, all pop up, and the row scrolls back to the first order.
//
//   requested    the wave's reward covers the board; the cards are asked for
//   pending      they are spawned; the next refresh of the layout starts the showcase
//   under cover  it is built, and waits until the reward is gone
//   playing
//
// Without a reward in the way it goes from pending to playing.
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "engine/motion/Tween.h"

class MergeBarUnitLogic;
class MergeTopBar;
class MergeTopBarScrollController;

class NewDayShowcase : public Living {
public:
    // `onFinished` runs when one has played to its end.
    NewDayShowcase(MergeTopBar& bar, MergeTopBarScrollController& scroll, Action<> onFinished)
        : bar(bar), scroll(scroll), onFinished(std::move(onFinished)) {}

    bool isRequested = false;
    bool isPending = false;
    bool IsUnderCover() const { return isUnderCover; }
    bool IsPlaying() const { return isPlaying; }  // also under cover
    bool IsUnderWay() const { return isRequested || isPending || isPlaying; }

    void Expect(const std::vector<int>& newTaskIds);
    // False when a card is missing.
    bool Start(bool pauseUnderCover);
    void Uncover();
    // Leaves the cards as if it had played. What is bound to the showcase ends.
    void Cancel();

private:
    std::vector<MergeBarUnitLogic*> FindCards() const;  // from left to right
    void ShowLast(const Transform& last);
    void ScrollBack(float seconds);
    void PutCardsRight();

    MergeTopBar& bar;
    MergeTopBarScrollController& scroll;
    Action<> onFinished;
    std::vector<int> taskIds;
    Tween sequence;
    bool isUnderCover = false, isPlaying = false;
};
