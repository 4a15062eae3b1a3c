// The running game with its console, which tests press by the words on its buttons.
#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <optional>

#include "debug/frame/DebuggerComponent.h"
#include "engine/frame/Device.h"
#include "player/PlayerDataComponent.h"
#include "tests/debug/RecordingPage.h"
#include "tests/harness/GameRun.h"

class Console : public testing::Test {
protected:
    void SetUp() override {
        // Skipping here keeps the test body from running, so no test goes on to use a console that
        // is not there.
        if (!IsDeveloperBuild) GTEST_SKIP() << "a release build has no console";
    }
    ~Console() override {
        // The game goes before its folder does, because it was given that folder for its cloud and
        // its saves.
        game.reset();
        std::filesystem::remove_all(folder);
    }

    void Start(const std::string& settings = "", Features::Choice features = {.names = {"Console"}},
               DateTime date = DateTime::Of(2026, 5, 4, 12)) {
        std::filesystem::create_directories(folder);
        // The stream is a temporary and closes at the end of this statement, so the settings are
        // on disk before the game is made. The caller's settings are whole lines, each with its
        // own line break.
        std::ofstream(folder / "settings.txt") << "console.saves = " << folder.string() << '\n'
                                               << settings;
        GameRun::Settings with;
        with.start = date;
        with.begin = GameRun::Begin::Map;
        with.assets = Device::AssetFolder();
        with.cloud = folder;
        with.features = std::move(features);
        game.emplace(with);
    }
    static DebuggerComponent& Debugger() {
        return *GameManager::GetGameComponent<DebuggerComponent>();
    }
    static IDebuggerWindow& Window(const std::string& path) {
        return *Debugger().GetDebuggerWindow(path);
    }
    static PlayerDataComponent& Player() { return *GameManager::PlayerData; }
    static void Press(const std::string& words, const std::string& path = "Other/Operations") {
        EXPECT_TRUE(RecordingPage::Press(Window(path), words).hasPressed) << words;
    }

    // The process id keeps test programs that run side by side apart. Tests within one process
    // share the name, so each has to remove the folder when it ends.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("console-" + std::to_string(getpid()));
    // Empty until Start, which a test calls before it uses any of the helpers above.
    std::optional<GameRun> game;
};
