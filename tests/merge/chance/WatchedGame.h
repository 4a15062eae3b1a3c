// The real game, in which every frame is checked: no error is logged, the books balance, the save
// has what the squares have, no square holds two props, and no mask stays up. What is wrong throws.
#pragma once

#include "tests/harness/GameRun.h"
#include "tests/harness/LoggedErrors.h"
#include "tests/harness/Promises.h"
#include "tests/harness/RestlessFinger.h"
#include "tests/merge/chance/Ledger.h"

class WatchedGame {
public:
    // Features that are awake, and a moment at which they run.
    struct Events {
        std::vector<std::string> features;
        DateTime start;
    };

    // `prepare` sets the stage on a new player's board; the books begin after it.
    WatchedGame(std::uint64_t seed, const std::function<void(GameRun&)>& prepare, Tally& tally,
                const std::optional<Events>& events = {});
    // With every feature awake at that moment. No books are kept: each pays in its own way.
    WatchedGame(std::uint64_t seed, DateTime start, const std::function<void(GameRun&)>& prepare);
    // At the very first start, with the tutorial on.
    WatchedGame(std::uint64_t seed, Tally& tally);

    void Pass(double seconds);
    void Press(Vector2 point);
    void Move(Vector2 point);
    void Release();
    void Back();
    void Sleep(double seconds);
    void TurnClock(double seconds);  // the date alone, also back
    void Restart();
    void KillAndRestart();
    class ScriptedAds* GetRunningAd();

    // The name of the screen that takes the touches.
    static std::string Front();
    // Left alone on the board, all must come to an end: flights, masks, steps. False when another
    // screen comes up meanwhile.
    bool ComeToRest();
    // A restless second hand is on the device until then (of the game with every feature).
    void WakeOtherHand() { otherHand->isAwake = true; }
    // Whatever was done before: every screen can be left, the board merges, and the map opens.
    void ExpectAnswers();

private:
    void Check(double seconds = 1.0 / 60);

    GameRun game;
    LoggedErrors errors;
    std::optional<Ledger> ledger;
    std::optional<RestlessFinger> otherHand;
    std::optional<Promises> promises;
    double maskedSeconds = 0;
};
