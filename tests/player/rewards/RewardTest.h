// Rewards in the running game, which the test plays by hand.
#pragma once

#include <gtest/gtest.h>

#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "player/PlayerDataComponent.h"
#include "player/rewards/RewardManager.h"
#include "player/rewards/RewardPanel.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/Screens.h"

struct RewardTest : testing::Test {
    GameRun game;

    // Init runs in the body because the game, which Player() relies on, has to be built first.
    explicit RewardTest(const GameRun::Settings& settings = GameRun::Settings()) : game(settings) {
        Player().Init();
    }
    static PlayerDataComponent& Player() { return *GameManager::PlayerData; }
    static RewardManager& Rewards() { return RewardManager::Instance(); }
    static MergeItemData Coins(int count) { return MergeItemData::CointItemData(count); }
    static MergeItemData Diamonds(int count) { return MergeItemData::DiamondItemData(count); }

    // Appends a word to `told` when it runs.
    Action<> Tell(const std::string& word) {
        // The word is copied, as the action can run long after Tell returned. The space after it
        // shows repeats: two calls give "taken taken ".
        return On(&ear, [this, word] { told += word + " "; });
    }
    std::string told;
    // Declared last and so destroyed first, before `told` and the game.
    Living ear;
};
