// Plays an event's open board by touch: merges what can be merged, takes what can be taken, digs,
// and otherwise asks the generator for the next prop. It follows the tutorial and answers popups.
//
//   SideBoardPlayer player(visitor, "SmallboardActivityBoard");
//   player.PlayUntil([] { return Event().PropEverGet(301012); }, [&] { GiveSeedlings(); });
#pragma once

#include <functional>
#include <string>

#include "tests/harness/Visitor.h"

class PropLogic;

class SideBoardPlayer {
public:
    SideBoardPlayer(Visitor& visitor, std::string boardForm)
        : visitor(visitor), boardForm(std::move(boardForm)) {}

    std::function<bool(int propId)> mayMerge = [](int) { return true; };
    std::function<bool()> mayDig = [] { return false; };

    // `supply` runs when no move is left. Throws when the board is stuck even so.
    void PlayUntil(const std::function<bool()>& isDone, const std::function<void()>& supply);
    // Until the board stands in front and takes touches.
    void WaitForBoard();
    void Tap(const PropLogic& prop);
    // One move; false when none is left.
    bool Move();

private:
    bool MergeAPair();
    bool TakeSomething(bool alsoMergeable);
    bool Dig();
    bool Drop();

    Visitor& visitor;
    std::string boardForm;
};
