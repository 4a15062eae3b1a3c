// How many bubbles came, and what the player gave for them. Times are Unix seconds.
#pragma once

#include "player/behaviour/PlayerDataBase.h"
#include "player/saves/RepairBounds.h"

struct PlayerBubbleData : PlayerDataBase {
    int todayBubbleAdsBuyNum = 0;
    std::int64_t firstBubbleSpawnTimeStamp = 0;
    int bubbleCountSinceFirstBubbleSpawn = 0;
    std::int64_t lastAdsBoxBubbleSpawnTimeStamp = 0;
    int accumulatedBoxBubbleMergeTimes = 0;  // merges toward the next bubble with an ads box
    int totalDiaSpentToBuyBubble = 0;
    int totalRVWatchedToBuyBubble = 0;
    int totalDiaSpentToBuyAdsBoxBubble = 0;
    int totalRVWatchedToBuyAdsBoxBubble = 0;
    std::int64_t firstCoinTimeStamp = 0;
    int coinCountSinceFirstCoin = 0;  // coins that broken bubbles left behind
    HAS_FIELDS

    void IsRefreshDataByNewDay() override { todayBubbleAdsBuyNum = 0; }
    void Repair() override {
        BoundMoments(
            {&firstBubbleSpawnTimeStamp, &lastAdsBoxBubbleSpawnTimeStamp, &firstCoinTimeStamp});
    }
};
