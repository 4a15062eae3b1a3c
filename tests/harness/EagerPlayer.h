// Plays the main board with a finger, as somebody would who wants to get on: serves what is ready,
// takes what was won, taps and merges toward the oldest order, and puts the device down when there
// is nothing to do. It follows the tutorial, and never spends a diamond or watches an ad.
//
//   EagerPlayer player(game);
//   player.PlayThrough(10606);
//
// It reads the game's state, but changes it by touch alone. When it is stuck it throws.
#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

class Component;
class GameRun;
class PropLogic;
struct DTMergeLevelGoodsCookingData;
struct MergePropData;

class EagerPlayer {
public:
    explicit EagerPlayer(GameRun& game) : game(game) {}

    // Until this order and all before it are served.
    void PlayThrough(int orderId);
    // One move on the board; false when there is nothing to do but wait.
    bool MakeMove();
    // Taps through whatever comes up, and claims the rewards of new levels.
    void GetBackToTheBoard();
    void Serve(int orderId);
    void TakeWaitingProp();

    int GetMinutesWaited() const { return minutesWaited; }

private:
    using Move = std::function<void()>;
    // What an order still lacks: nothing, a move that brings it nearer, or time.
    struct Plan {
        PropLogic* ready = nullptr;
        Move move;
    };

    Move ChooseMove();
    Move UseRewards();
    Move MergeSparePair(bool ofProducts);
    Move TidyUp();
    Move MakeRoom();
    Move SellSpareProp();
    Plan Get(int propId, bool mayBeWebbed = false);
    Plan Merge(int lowerId);
    Plan Produce(const MergePropData& wanted);
    Plan Cook(const DTMergeLevelGoodsCookingData& recipe);
    Move EmptyUnlessWanted(PropLogic& instrument);
    Move Use(PropLogic& prop);
    Move Drag(const PropLogic& prop, const PropLogic& onto);

    void Select(const PropLogic& prop);
    void Tap(const Component& widget);
    void TapInOrderBar(const Component& widget);
    bool AnswerScreen();
    bool CloseRewardList();  // false when it is not open

    GameRun& game;
    std::set<const PropLogic*> spokenFor;  // by the orders, while a move is chosen
    int minutesWaited = 0;
};
