/*
 * Signs the player in to the games service and passes on requests about achievements. Authenticate
 * has to succeed first; until then the other methods answer at once with nothing or false and do
 * not ask the service.
 */
#include "services/device/GooglePlayServiceManager.h"

#include "engine/services/Services.h"
#include "framework/core/Log.h"

void GooglePlayServiceManager::Authenticate() {
    if (isAuthenticated) return Log::Warning("已登录");
    Services::Get().games->SignIn(On(this, [this](const ServiceAnswer& answer) {
        // Set before signedIn is raised, so a listener can load achievements right away. A failure
        // leaves it false, and the next Authenticate asks again.
        isAuthenticated = answer.IsDone();
        Log::Warning(isAuthenticated ? "登录成功" : "登录失败");
        if (isAuthenticated) signedIn();
    }));
}

void GooglePlayServiceManager::LoadAchievements(Action<Achievements> answer) {
    if (!isAuthenticated) {
        Log::Error("未登录");
        return answer(std::nullopt);
    }
    Services::Get().games->ListAchievements(On(this, [=](const Achievements& achievements) {
        if (!achievements) Log::Error("获取成就失败");
        answer(achievements);
    }));
}

// The answer is false both without a sign-in and when the service fails.
void GooglePlayServiceManager::ReportAchievementCompleted(const std::string& achievementId,
                                                          Action<bool> answer) {
    if (!isAuthenticated) {
        Log::Error("未登录");
        return answer(false);
    }
    Services::Get().games->Complete(achievementId, On(this, [=](const ServiceAnswer& completed) {
                                        answer(completed.IsDone());
                                    }));
}
