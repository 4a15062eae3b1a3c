// A player who lives through the real calendar with every feature awake, by touch alone. A visit:
// the popups, the next decoration steps, every entrance of the map, the board until nothing is left
// to do, every unit of the order bar, and at last what has nothing left to give. On any screen it
// presses what looks like "claim", "start" or "take", and on an event's board it merges what fits. It
// spends no diamond, but for a long evening now and then.
#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>

#include "engine/base/Geometry.h"
#include "tests/harness/Visitor.h"

class JigsawBoard;

class SeasonPlayer {
public:
    // With the weekly passes it has about half as much energy again, and seldom runs out.
    SeasonPlayer(GameRun& game, bool takesWeeklyPasses);
    ~SeasonPlayer();

    enum class Evening { Short, Long };  // a long one goes on with energy bought for diamonds
    // From the start of the game until the device is put down. Throws when it is stuck.
    void Visit(Evening evening = Evening::Short);

    // The classes of the forms that it has seen.
    const std::set<std::string>& GetFormsMet() const { return formsMet; }
    std::function<void()> atGlance;  // runs several times a second while it plays
    int GetUnaskedPopups() const { return unaskedPopups; }  // on coming to the map, in all visits

private:
    void PlayMainBoard();
    void ServeSpecialOrders();
    enum class Generator { Spent, Ready };
    void TapGenerator(Generator which);
    void OpenChoiceBox();
    void TapTwice(Vector2 point);
    void LookIntoStorage();
    void LookIntoShop();
    void TakeOutGenerators();
    template <class Door>
    void LookBehindEach(void (Visitor::*goThere)());

    bool Use(UIForm& form);
    bool PressPromisingButton(UIForm& form);
    bool MoveOnEventBoard(UIForm& form);
    bool MoveOnSideBoard(UIForm& form);
    bool BuyEnergy(const UIForm& menu);
    bool VisitPassOf(UIForm& board);
    bool LayPiece(const JigsawBoard& board);

    GameRun& game;
    const bool takesWeeklyPasses;
    Visitor visitor{game};
    std::set<std::string> formsMet;
    std::set<std::string> formsInFront;  // in this visit
    std::map<std::string, int> taps;     // in this visit, by form and button
    int unaskedPopups = 0, frames = 0;
    bool buysEnergy = false;
};
