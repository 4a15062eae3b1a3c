// The real game on the map, with one of the gift features awake and a player of some level.
#pragma once

#include <gtest/gtest.h>

#include <map>

#include "engine/frame/Device.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "rewards/CreditEffects.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/ServiceScript.h"
#include "tests/harness/Visitor.h"
#include "ui/GameUIComponent.h"

// Members are built in the order they are declared. With() reads script while game is being built,
// so script must stay above game, and visitor needs a finished game. listening stands last and is
// destroyed first, before the map its handler writes to.
struct GiftTest : testing::Test {
    static constexpr int Hour = 3600, Day = 24 * Hour;

    explicit GiftTest(const std::string& feature, int level = 7,
                      DateTime start = DateTime::Of(2026, 5, 4, 12))
        : game(With(feature, start)) {
        visitor.BecomePlayer(level, 3);
        // Added after BecomePlayer, so what is credited on the way to the wanted level does not
        // appear in paid.
        RewardCredited().Add(
            On(listening, [this](const MergeItemData& item, const std::string& source) {
                // Items keep the order in which they were credited, so a test can compare a whole
                // source with a vector and notice a second payment.
                paid[source].push_back(item);
            }));
    }

    GameRun::Settings With(const std::string& feature, DateTime start) {
        GameRun::Settings settings;
        settings.begin = GameRun::Begin::Map;
        settings.assets = Device::AssetFolder();
        settings.features.names = {feature};
        settings.start = start;
        settings.script = script;
        return settings;
    }
    static std::int64_t Now() { return TimeUtil::GetRecentTimeStampInSeconds(); }
    static PlayerDataComponent& Player() { return *GameManager::PlayerData; }

    std::shared_ptr<ServiceScript> script = std::make_shared<ServiceScript>();
    GameRun game;
    Visitor visitor{game};
    std::map<std::string, std::vector<MergeItemData>> paid;  // by source
    Living listening;
};
