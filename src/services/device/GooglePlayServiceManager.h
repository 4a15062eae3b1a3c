// The player's achievements at the platform's games service.
#pragma once

#include <string>

#include "engine/base/Listeners.h"
#include "engine/services/Platform.h"
#include "framework/core/Singleton.h"

class GooglePlayServiceManager : public Singleton<GooglePlayServiceManager> {
public:
    bool IsAuthenticated() const { return isAuthenticated; }
    // Signs in, unless that was done. One that fails is tried again when the map is next prepared.
    void Authenticate();
    // The player just signed in.
    Listeners<> signedIn;

    // Each achievement and whether it is complete; none when that cannot be known now.
    using Achievements = std::optional<GamesClient::Achievements>;
    void LoadAchievements(Action<Achievements> answer);
    void ReportAchievementCompleted(const std::string& achievementId, Action<bool> answer);

private:
    bool isAuthenticated = false;
};
