// Twenty achievements of the platform's games service. The game counts by itself, signed in or not,
// and reports what is reached as soon as the platform has said what it still shows as locked.
#pragma once

#include <map>
#include <string>

#include "map/MapFronts.h"
#include "player/fronts/AlbumAchievements.h"
#include "player/saves/BaseModel.h"

struct AchievementModelData : BaseModelData {
    int recordedTaskFinishedNum = 0;
    int recordedDecorationAreaID = 0;
    int recordedLoginDays = 0;
    int recordedCardCollectionFinishedNum = 0;
    int recordedPlayerLevel = 0;
    bool inited = false;
    FIELDS(AchievementModelData, recordedTaskFinishedNum, recordedDecorationAreaID,
           recordedLoginDays, recordedCardCollectionFinishedNum, recordedPlayerLevel, inited)
};

class AchievementModel : public BaseModel<AchievementModel, AchievementModelData>,
                         public AchievementsOnMap,
                         public AlbumAchievements {
public:
    // Once for a save: the counters begin with what the player has done so far.
    void Init();
    // Asks the platform, and then reports.
    void GetCurrentAchievementProgress();
    bool AchievementLoaded() const;
    void PushAchievementProgress();

    void OnTaskFinished();
    void OnLogin();
    void OnPlayerLevelUp();
    void OnEnterNewDecorationArea() override;
    void OnCardCollectionFinished() override;

private:
    void Note(int& counter, int value);
    void PushAchievementProgress(const std::string& achievementID, int value, int target);

    std::map<std::string, bool> currAchievementProgress;  // whether each is unlocked
    bool loadingAchievementProgress = false;
};
