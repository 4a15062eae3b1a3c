// Plays the real game by hand, without a display, a network, a sound device or real time:
//
//   GameRun game;
//   game.Tap({540, 1700});
//   game.Pass(2);
//   game.Shot("build/board.png");        (with Settings::pictures)
//
// The outside services are scripted ones, unless Settings says otherwise:
//
//   GameRun::Settings with;
//   with.script->Fail("documents.Read");
//   GameRun game(with);
//   game.GetServices().ads->Finish();
//
// Points are layout units from the top left of the screen, as one reads them off a picture.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/base/DateTime.h"
#include "engine/base/Geometry.h"
#include "engine/services/Preferences.h"
#include "game/Features.h"

class Engine;
class HandClock;
class SceneObject;
class ScriptedServices;
class ServiceScript;

class GameRun {
public:
    enum class Begin {
        Screens,  // the services alone: any screen can be opened
        Splash,   // as players start
        Map       // after the whole way there
    };
    struct Settings {
        Begin begin = Begin::Screens;
        Vector2Int screen{1080, 1920};
        bool pictures = false;
        std::string assets;  // "": none, every screen is a generated one
        std::string data;    // "": all is kept in memory, and outlives a restart there
        std::string cloud;   // shared with other runs: the built-in cloud and settings.txt
        DateTime start = DateTime::Of(2026, 5, 4, 12);  // a Monday noon, UTC
        std::uint64_t seed = 1;
        Features::Choice features;  // beside the ground: {.names = {"Jungle"}}
        // With the feature Guide awake: false begins as a player who has finished the main
        // tutorial, and has the steps of events and of the album still ahead.
        bool isNewcomer = false;
        // How long a frame of waiting or dragging takes: fewer of them play a long life sooner.
        double frame = 1.0 / 60;
        std::shared_ptr<ServiceScript> script;  // none: the built-in services, as players have them
        Settings();
    };
    GameRun();
    explicit GameRun(Settings settings);
    ~GameRun();

    void Frame(double seconds = 1.0 / 60);
    void Pass(double seconds);  // as many frames as it takes
    // Runs frames until it is true; false when that took longer than `seconds`.
    template <class Condition>
    bool Until(Condition condition, double seconds = 10) {
        for (double passed = 0; !condition(); passed += settings.frame) {
            if (passed > seconds) return false;
            Frame(settings.frame);
        }
        return true;
    }
    // The device sleeps, or its date is turned on, for so long.
    void Sleep(double seconds);

    void Tap(Vector2 point);
    void TapAgain(Vector2 beside) { Tap(finger + beside); }  // from where the finger was last
    void TapOn(const SceneObject& object);
    void TapOn(const std::string& name);  // of an object; fails when there is none
    void Drag(Vector2 from, Vector2 to, double seconds = 0.3);
    void Drag(const SceneObject& object, const SceneObject& onto);
    // The parts of a drag, a frame each.
    void Press(Vector2 point);
    void Move(Vector2 point);
    void Release();
    bool IsTouched() const { return isTouched; }
    void Back();
    static Vector2 PointOf(const SceneObject& object);  // its middle

    // The player closes the game.
    void Leave();
    // Quits and starts anew with what was saved.
    void Restart() { RestartAfter(0); }
    void RestartAfter(double secondsAway);
    // The same without a word to the game, as when the device ends it.
    void KillAndRestart();
    void WakeAtNextStart(Features::Choice features) {
        settings.features = std::move(features);
        hasNewFeatures = true;
    }
    // What the player sees now, as a PNG file; false without `pictures`.
    bool Shot(const std::string& file);

    std::function<void()> afterFrame;  // for whoever watches the game; it may throw

    HandClock& GetClock() { return *clock; }
    ScriptedServices& GetServices() { return *services; }
    class ScriptedAds* GetRunningAd();  // null when none is shown
    static bool IsOnMap();
    // The step of the popup queue that plays; empty when there is none. Screens.h opens screens.
    static std::string OpenStep();

private:
    void Start();
    Settings settings;
    bool hasNewFeatures = false;
    Vector2 finger;  // where it was last
    bool isTouched = false;
    std::shared_ptr<HandClock> clock;
    std::shared_ptr<PreferenceStore> store;
    std::unique_ptr<Engine> engine;
    std::unique_ptr<ScriptedServices> services;
};
