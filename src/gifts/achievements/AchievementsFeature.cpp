// Achievements at the platform's games service.
#include "gifts/achievements/AchievementModel.h"
#include "plugins/Feature.h"
#include "services/device/GooglePlayServiceManager.h"

namespace {
AchievementModel& Model() {
    return AchievementModel::Instance();
}

// Before the platform's sign-in, which follows in the same preparation.
void Prepare(PendingWorks&) {
    // Comes before the request, because no progress is pushed until the counters are initialised.
    Model().Init();
    const Action<> load = On(&Model(), &AchievementModel::GetCurrentAchievementProgress);
    auto& signedIn = GooglePlayServiceManager::Instance().signedIn;
    // Removing before adding keeps a single subscription when the map is prepared again; otherwise
    // each sign-in would start the request several times.
    signedIn.Remove(load);
    signedIn.Add(load);
}
}  // namespace

void AddAchievements(Feature& achievements) {
    achievements.Model<AchievementModel>();
    // Map and album code each see only their own interface, but both reach the same model.
    achievements.Implements<AchievementsOnMap, AchievementModel>();
    achievements.Implements<AlbumAchievements, AchievementModel>();
    achievements.OnMapPreparation(Prepare);
    achievements.OnSignIn([] { Model().OnLogin(); });
    // Both numbers are ignored, as the model reads the level from the player's data.
    achievements.OnLevelShown([](int, int) { Model().OnPlayerLevelUp(); });
    achievements.OnOrderFinished([](int) { Model().OnTaskFinished(); });
}
