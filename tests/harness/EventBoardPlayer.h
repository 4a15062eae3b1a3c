// Plays the board of an event with a finger: opens what can be opened, merges what fits, and drops
// the next prop when nothing else is left.
//
//   EventBoardPlayer player(visitor, {.board = "FarmActivityMainBoard",
//                                     .door = "FarmActivityMergeBarUnit",
//                                     .dropButtons = {"bubbleButton", "itemButton"},
//                                     .refill = [&] { visitor.Credit(tenSeeds); }});
//   player.PlayUntil([] { return Farm().AllStepsOpen(); });
//
// It reads the game's state, but changes it by touch alone. When it is stuck it throws.
#pragma once

#include <functional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "tests/harness/Visitor.h"

class GameRun;

class EventBoardPlayer {
public:
    struct Event {
        std::string board;  // the class of its screen
        std::string door;   // what opens it from the main board
        std::vector<std::string>
            dropButtons;                    // those that are seen are tapped, the first one first
        std::function<void()> refill;       // when none of them is seen
        std::string goButton = "goButton";  // of a panel between door and board
    };

    EventBoardPlayer(Visitor& visitor, Event event)
        : visitor(visitor), game(visitor.game), event(std::move(event)) {}

    // From anywhere, through story and rules; returns with the board at rest.
    void Enter();
    void PlayUntil(const std::function<bool()>& isDone);
    // Answers whatever covers the board, until it takes touches.
    void WaitForRest();

private:
    bool TapSomething(bool evenIfUnfinished);
    bool MergeSomething();
    bool DropSomething();
    bool Changes(const std::function<void()>& move);
    void Hurry(double seconds);

    Visitor& visitor;
    GameRun& game;
    Event event;
    std::set<int> inVain;  // props whose tap did nothing a moment ago
};
