// A player made of chance, and a little greedy, so that it gets somewhere. It looks at the game to
// choose a move, but acts only as a person can: with a finger, the back key and the device. It
// knows no popup; it presses whatever can be pressed there. Mostly it does not wait for anything to
// end. With CHANCE_TELL in the environment it prints every move.
//
// Sources: ChancePlayer.cpp (the moves and the choice of one), ChanceFinger.cpp.
#pragma once

#include <deque>
#include <span>

#include "merge/board/BoardProps.h"
#include "tests/merge/chance/Dice.h"
#include "tests/merge/chance/WatchedGame.h"

class SceneObject;

class ChancePlayer {
public:
    // One goes for the main board; a curious one goes wherever the map and the order bar lead.
    enum class Taste { TheBoard, Everything };
    ChancePlayer(WatchedGame& game, Dice& dice, Tally& tally, Taste taste = Taste::TheBoard)
        : game(game), dice(dice), tally(tally), taste(taste) {}

    // Returns what went wrong, with the moves that led to it; empty when nothing did.
    std::string MakeMoves(int count);

private:
    void MakeMove();

    // A move answers false when there is nothing to make it with.
    struct Move {
        const char* name;
        int weight;
        bool (ChancePlayer::*make)();
    };
    static std::span<const Move> MovesOn(const std::string& screen, bool isBored);

    // On the board.
    bool MergeTwins();
    bool DragAnywhere();
    bool TapGiver();
    bool TapAnyProp();
    bool TapBubble();
    bool DropTool();
    bool FillInstrument();
    bool TendInstrument();
    bool UseBottomBar();
    bool Serve();
    bool TakeReward();
    bool Store();
    bool OpenStorage();
    bool Rest();
    // On the board of an event.
    bool MergeFreeTwins();
    bool DropNextProp();
    // In the storage.
    bool TapSlot();
    bool DragSlot();
    bool SellStored();
    // Anywhere.
    bool OpenBoard();
    bool OpenEvent();
    bool LookAround();
    bool OpenShop();
    bool Decorate();
    bool PressAnyButton();
    bool TapAnywhere();
    bool Swipe();
    bool Back();
    bool Sleep();
    bool TurnClock();
    bool Restart();
    bool Kill();
    bool EndAd();

    void Tap(Vector2 point);
    void Drag(Vector2 from, Vector2 to);
    bool Tap(const PropList& candidates, int times);
    bool Drag(const PropList& candidates, const std::function<bool(PropLogic&, PropLogic&)>& fits);
    bool PressButtonIn(const SceneObject& area);
    bool PressInOrderBar(const SceneObject& area);
    Vector2 AnyPoint();
    void Note(const std::string& detail) { moves.back() += " " + detail; }

    WatchedGame& game;
    Dice& dice;
    Tally& tally;
    Taste taste;
    std::deque<std::string> moves;
    int movesAway = 0;  // in a row, from where it wants to be
};
