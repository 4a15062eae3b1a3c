/*
 * Starts a game for one player at a chosen moment and wave, then moves its clock by an offset and
 * reads points back from the shown text, so Begin must run before a test touches the game.
 */
#include "tests/events/kit/contest/ContestTest.h"

#include "engine/draw/Text.h"
#include "engine/frame/Device.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"
#include "rewards/CreditEffects.h"

void ContestTest::Begin(DateTime moment, int wave, std::vector<std::string> awake) {
    GameRun::Settings settings;
    settings.begin = GameRun::Begin::Map;
    settings.assets = Device::AssetFolder();
    settings.start = moment;
    settings.features.names = std::move(awake);
    game = std::make_unique<GameRun>(settings);
    Visitor(*game).BecomePlayer(7, wave);
    // Added after the player is set up, so that only later credits reach paid.
    RewardCredited().Add(
        On(listening, [this](const MergeItemData& item, const std::string& source) {
            paid[source] += item.itemNum;
        }));
}

void ContestTest::Wait(int seconds) {
    TimeUtil::SetLocalTimeOffset(TimeUtil::LocalTimeOffsetInSenconds() + seconds);
}

int ContestTest::PointsIn(const PointsBubble& bubble) {
    const bool isPlayer = bubble.myBubbleRoot->IsActive();
    return std::stoi((isPlayer ? bubble.myTokenNumText : bubble.competitorTokenNumText)->GetText());
}
