// Plays the board of an event with a finger: takes what can be taken, merges what fits, digs, and
// drops the next prop when nothing else is left. It follows the tutorial and answers popups.
//
//   EventBoardPlayer player(visitor, Meadow);                         see BoardEvents.h
//   player.supply = [&] { visitor.Credit(tenSeedlings); };
//   player.PlayUntil([] { return Bees().PropEverGet(301012); });
//
// It reads the game's state, but changes it by touch alone. When it is stuck it throws.
#pragma once

#include <functional>
#include <set>
#include <string>

#include "engine/base/DateTime.h"
#include "tests/harness/Visitor.h"

class Button;
class PropLogic;

struct EventBoard {
    std::string name;     // of its feature
    std::string door;     // what opens it from the main board
    std::string screen;   // its class
    DateTime begin, end;  // within a run that is not the first of its table, and just after it
};

class EventBoardPlayer {
public:
    EventBoardPlayer(Visitor& visitor, EventBoard board);

    // Runs when no move is left and nothing waits to be dropped.
    std::function<void()> supply = [] {};
    std::function<bool(int propId)> mayMerge = [](int) { return true; };
    std::function<bool()> mayDig = [] { return false; };

    // From anywhere, through story and rules; returns with the board at rest.
    void Enter();
    // Enters first.
    void PlayUntil(const std::function<bool()>& isDone);
    // Answers whatever covers the open board, until it takes touches.
    void WaitForRest();
    // One move; false when none is left.
    bool Move();
    // Uses the prop, and leaves what comes of it unanswered.
    void Tap(const PropLogic& prop);

private:
    bool TapSomething(bool evenIfUnfinished);
    bool MergeSomething();
    bool DropSomething();
    bool Dig();
    const Button* FindDropButton() const;
    bool Changes(const std::function<void()>& touch);
    void Hurry(double seconds);

    Visitor& visitor;
    GameRun& game;
    EventBoard board;
    std::set<int> inVain;  // props and covers that a touch did not change a moment ago
};
