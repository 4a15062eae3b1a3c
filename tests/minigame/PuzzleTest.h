// The whole game with the cat puzzle awake.
#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <optional>

#include "minigame/RazizudiManager.h"
#include "minigame/RazizudiModel.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/PuzzlePlayer.h"
#include "tests/harness/Screens.h"
#include "tests/harness/ScriptedServices.h"
#include "tests/minigame/Boards.h"

struct PuzzleTest : testing::Test {
    PuzzleTest() {
        with.begin = GameRun::Begin::Map;
        with.assets = Device::AssetFolder();
        with.features.names = {"Puzzle", "Map", "Story"};
        // Install writes its settings here before any game exists, so the folder has to be there
        // first.
        std::filesystem::create_directories(folder);
    }
    ~PuzzleTest() override {
        // The game uses the folder as its cloud, so it must end before the folder is removed.
        game.reset();
        std::filesystem::remove_all(folder);
    }

    // A new install with the built-in services, which came from this ad set.
    void Install(const std::string& adSet) {
        // The ad set must be on disk before Start; the temporary stream closes with this
        // statement.
        std::ofstream(folder / "settings.txt") << "attribution.adset = " << adSet << "\n";
        with.script = nullptr;
        with.cloud = folder;
        Start();
    }
    // Each object is built on the one before it. A second call replaces all three, and a useScreen
    // hook set earlier is lost with the old visitor.
    void Start() {
        game.emplace(with);
        visitor.emplace(*game);
        player.emplace(*visitor);
    }
    void PlayWhatComes() {
        visitor->useScreen = [this](UIForm& form) { return player->PlayOn(form); };
        visitor->Settle();
    }

    static RazizudiModel& Model() { return RazizudiModel::Instance(); }
    static RazizudiManager& Manager() { return RazizudiManager::Instance(); }
    // Dereferences without a check, so call it only while the puzzle's menu is open.
    static RazizudiMenu& Menu() { return *PuzzlePlayer::Menu(); }
    bool AwaitBoard() {
        // The pointer is tested first because Menu() may not be called without a menu.
        return game->Until([] { return PuzzlePlayer::Menu() && Menu().TakesMoves(); });
    }

    // Beside the assets, so that they can be linked into it.
    const std::filesystem::path folder =
        Device::AssetFolder() + "-puzzle-test-" + std::to_string(::getpid());
    GameRun::Settings with;
    std::optional<GameRun> game;
    std::optional<Visitor> visitor;
    std::optional<PuzzlePlayer> player;
};
