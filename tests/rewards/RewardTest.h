// Rewards in the running game, which the test plays by hand.
#pragma once

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/frame/Device.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardPanel.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/Screens.h"

// The game is the first member, so it is running before the body reaches for Player() and is torn
// down after the other members.
struct RewardTest : testing::Test {
    GameRun game;

    explicit RewardTest(const GameRun::Settings& settings = GameRun::Settings()) : game(settings) {
        Player().Init();
    }
    // Static, like the helpers below, so that lambdas without a capture can call them.
    static PlayerDataComponent& Player() { return *GameManager::PlayerData; }
    static RewardManager& Rewards() { return RewardManager::Instance(); }
    static MergeItemData Coins(int count) { return MergeItemData::CointItemData(count); }
    static MergeItemData Diamonds(int count) { return MergeItemData::DiamondItemData(count); }

    // Appends a word to `told` when it runs.
    Action<> Tell(const std::string& word) {
        // The space after each word separates several callbacks, as in "taken next ".
        return On(&ear, [this, word] { told += word + " "; });
    }
    std::string told;
    // Handed to On with each callback. As the last member it is destroyed first, before `told`,
    // which the callbacks write to.
    Living ear;
};

// With the screens as they are laid out, but without pictures.
struct LaidOut {
    std::filesystem::path assets;
    LaidOut() {
        // mkdtemp replaces the six X in place, so the name has to be a writable array.
        char name[] = "/tmp/rewards-XXXXXX";
        assets = mkdtemp(name);
        std::filesystem::copy(Device::AssetFolder() + "/layout", assets / "layout");
    }
    ~LaidOut() { std::filesystem::remove_all(assets); }
    GameRun::Settings Settings() const {
        GameRun::Settings settings;
        settings.assets = assets;
        return settings;
    }
};
// The order of the bases matters: LaidOut creates the folder before RewardTest starts the game
// with it, and removes it after the game has ended.
struct LaidOutRewardTest : LaidOut, RewardTest {
    LaidOutRewardTest() : RewardTest(Settings()) {}
};
