// What the game remembers of how the player plays, and of what it has shown and offered: one record
// with a part for each theme.
#pragma once

#include <array>

#include "player/behaviour/MergePlayerLoginData.h"
#include "player/behaviour/PlayerBubbleData.h"
#include "player/behaviour/PlayerRVData.h"
#include "player/behaviour/PlayerShopData.h"
#include "player/behaviour/PlayerSmallRecords.h"
#include "player/behaviour/PlayerTaskPassData.h"

struct PlayerBehaviorModelData : PlayerDataBase {
    std::string AppVersion;   // of the last refresh
    int RecordDateByDay = 0;  // its GameDay
    // The lowest versions that may still be played, and that need no update.
    std::string RecordedPlayableVersion;
    std::string RecordedWarningVersion;
    PlayerLevelData LevelData;
    PlayerRateData RateData;
    ActivityPackData activityPackData;
    PlayerShopData ShopData;
    PlayerTaskPassData TaskPassData;
    PlayerBubbleData BubbleData;
    MergePlayerLoginData LoginData;
    PlayerRVData RVData;
    PlayerDailyChallengeTaskData DailyChallengeData;
    PlayerDiaPassData diaPassData;
    bool remoteAddressableCacheCleaned = false;  // in this version of the game
    int daysSinceClockWentBack = 0;  // by over a week; game days on which the player came
    HAS_FIELDS

    // The parts, in the order in which they are refreshed.
    std::array<PlayerDataBase*, 10> GetPlayerDataList();
    void IsRefreshDataByVersion() override;
    void IsRefreshDataByNewDay() override;
    void Repair() override;

    // Begins a new day or version if there is one; whether there was.
    bool IsRefreshData();
};
