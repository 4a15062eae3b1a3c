// A second hand on the device while somebody plays: in some frames it taps, drags, presses the back
// key or lets the device sleep, wherever the game stands. It never waits for anything.
//
//   RestlessFinger finger(game, seed);
//   finger.isAwake = true;
#pragma once

#include <deque>
#include <optional>
#include <random>
#include <string>

#include "engine/base/DateTime.h"
#include "engine/base/Geometry.h"
#include "tests/harness/GameRun.h"

class RestlessFinger {
public:
    // Takes its turn after each frame of the game, after whoever watches it already.
    RestlessFinger(GameRun& game, std::uint64_t seed);
    ~RestlessFinger();

    bool isAwake = false;
    // It does not let the device sleep beyond this moment.
    std::optional<DateTime> latest;
    // Its last doings, for whoever reports a fault.
    std::string LastMoves() const;

private:
    void AfterFrame();
    void Begin();
    void Lift();
    void Sleep(double seconds);
    int Below(int count) { return static_cast<int>(numbers() % static_cast<std::uint64_t>(count)); }
    void Note(std::string what);

    GameRun& game;
    std::function<void()> formerWatcher;
    std::mt19937_64 numbers;
    int framesToWait = 20, framesDown = 0;
    bool isDown = false;
    Vector2 at, step;
    std::deque<std::string> moves;
};
