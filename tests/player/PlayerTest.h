// The player's records with all that they need, and no screen.
#pragma once

#include <gtest/gtest.h>

#include "engine/base/EngineLog.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "engine/services/Preferences.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/steps/TaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/energy/MergeEnergyComponent.h"
#include "player/energy/MergePlayerDataComponent.h"
#include "tables/DataTableComponent.h"

// Runs an engine without display or threads on a clock moved by hand. Clock, store and error list
// belong to the fixture and not to the engine, so they carry over when Start begins another run.
// Tests use that to see what was really saved.
class PlayerTest : public testing::Test {
protected:
    std::shared_ptr<HandClock> time =
        std::make_shared<HandClock>(DateTime::Of(2026, 5, 4, 12));  // a Monday noon, UTC
    std::shared_ptr<PreferenceStore> store = std::make_shared<PreferenceStore>();
    std::string folder;  // where the store is a file
    std::unique_ptr<Engine> engine;
    // Not emptied by Start, so errors of earlier runs in the same test still count.
    std::vector<std::string> errors;

    // A derived constructor has not yet run here, so folder is empty and the first engine uses the
    // memory store.
    PlayerTest() { Start(); }
    ~PlayerTest() override { Stop(); }

    // The engine goes first, so errors logged while it shuts down are still heard.
    void Stop() {
        engine.reset();
        EngineLog::Heard().Clear();
    }
    // Begins a run with what the last one saved; the player's day begins at `Player().Init()`.
    void Start() {
        Stop();
        EngineSettings settings;
        settings.display = Display::None;
        settings.threads = false;
        settings.time = time;
        settings.dataFolder = folder;
        // Either the folder or the shared memory store is in use, not both.
        settings.store = folder.empty() ? store : nullptr;
        engine = std::make_unique<Engine>(settings);
        EngineLog::PrintFrom(LogLevel::Error);
        // Added before the components are built, so errors from their setup are collected too.
        EngineLog::Heard().Add(On(&ear, [this](LogLevel level, const std::string& line) {
            if (level == LogLevel::Error) errors.push_back(line);
        }));
        GameManager::Build({&KindOf<EventComponent>(), &KindOf<TaskComponent>(),
                            &KindOf<DataTableComponent>(), &KindOf<PlayerDataComponent>(),
                            &KindOf<MergePlayerDataComponent>(), &KindOf<MergeEnergyComponent>()});
    }
    // Moves the clock before the frame, so the frame sees the new time.
    void Frame(double seconds = 1.0 / 60) {
        time->Advance(seconds);
        engine->Frame(Engine::Drawing::Off);
    }
    static PlayerDataComponent& Player() { return *GameManager::PlayerData; }

    // Notes the changes that counters are told of: "coin+5 energy-1 ".
    void HearCounters() {
        Hear<CoinNumChangeEventArgs>("coin");
        Hear<DiamondNumChangedEventArgs>("diamond");
        Hear<EnergyNumChangeEventArgs>("energy");
        Hear<MurmelCoinNumChangeEventArgs>("murmel");
    }
    // Runs a frame first to let waiting events through, then returns the notes and empties them.
    // Each call thus covers what happened since the last.
    std::string Told() {
        Frame();
        return std::exchange(told, "");
    }

private:
    template <class Args>
    void Hear(const char* name) {
        GameManager::Event->Subscribe<Args>(On(&ear, [this, name](const Args& args) {
            // A negative number brings its own minus, and zero is written as +0.
            told += Format("{0}{1}{2} ", name, args.ChangeNum < 0 ? "" : "+", args.ChangeNum);
        }));
    }
    Living ear;
    std::string told;
};
