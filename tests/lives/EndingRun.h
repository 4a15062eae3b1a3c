// A life that is copied on its way. One copy takes in time what it has won or is shown; in each of
// the others something ends first, or an order is served before a popup that is due. Afterwards all
// should own the same.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "tests/harness/GameCopy.h"
#include "tests/lives/LifeRun.h"

class EndingRun {
public:
    struct Loss {
        std::string ending;
        double hours;                // that the player was away
        std::string what;            // "purse coins 120 -> 60", or how the game failed
        std::string where;           // "at "earned" on JungleActivityMainMenu"
        std::set<std::string> seen;  // texts until then, and "the clock of " what counts down
    };

    explicit EndingRun(const Life& life);

    // Few: after the station before the last one with one ending, and after the later ones with
    // those that tell most. All: with each ending, and also wherever the screen changes, from the
    // second station on: who has not begun has won nothing.
    enum class Places { Few, All };
    std::vector<Loss> Play(Places places);

private:
    struct Ending;
    static const std::vector<Ending>& Endings();
    DateTime ReturnAfter(const Ending& ending) const;
    void Happen(const Ending& ending);
    std::string SaveForAnotherDevice();

    void ReadScreen();
    void AskWhereTheScreenChanges();
    int FindQuickOrder(const Ending& ending) const;
    void AskAt(const std::string& place, const std::function<bool(const Ending&)>& isAsked);
    GameCopy::Answer AskCopy(const Ending& ending, bool isInTime);
    void TakeAll();
    std::string WriteOwned(const Ending& ending) const;
    void Compare(const Ending& ending, const GameCopy::Answer& inTime,
                 const GameCopy::Answer& caught, const std::string& place);

    const Life& life;
    const DateTime over;
    LifeRun run;
    Living listener;
    bool isCopy = false, isAskedEverywhere = false;
    std::string station, screen;
    double screenBegan = 0;
    Ref<UIForm> formRead;
    int framesSinceRead = 0;
    std::set<std::string> screensAsked, seen;
    // Of the moment at which the game was copied.
    std::vector<int> orders, ordersShowingMore;
    int quickOrder = 0;
    // In a copy.
    int energyCredited = 0;
    Life::Amounts paidAtFirst;
    std::vector<Loss> losses;
};
