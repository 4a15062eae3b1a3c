/*
 * Keeps the record of days and versions current and answers from it. Refresh acts when Data
 * reports that something was due, and corrects the start of the welcome packs before saving. The
 * remote version text passes through Debug_SetVersionInfo into Data, where GetForceUpdateState
 * compares it with the running app, so a verdict needs no new fetch.
 */
#include "player/behaviour/PlayerBehaviorModel.h"

#include "engine/base/Numbers.h"
#include "engine/frame/Device.h"
#include "framework/core/Log.h"
#include "framework/util/Split.h"
#include "player/GameDay.h"
#include "player/Version3.h"
#include "player/WrongClock.h"
#include "services/remote/FirebaseComponent.h"

void PlayerBehaviorModel::Add(int& count, int num) {
    Change(count, AddSaturated(count, num));
}

void PlayerBehaviorModel::Refresh() {
    if (!Data.IsRefreshData()) return;
    // A clock that was ahead would offer the first welcome pack, and none that follow it, for months.
    std::int64_t& welcomePackBegin = Data.LoginData.playerReachLv5TimeStamp;
    if (WrongClock::HasOpened(welcomePackBegin))
        welcomePackBegin = TimeUtil::GetRecentTimeStampInSeconds();
    SaveToLocal();
}

bool PlayerBehaviorModel::IsDateTrusted() const {
    constexpr int DaysToTrust = 3;
    // Both must hold: with day 100 recorded and today 99, the date is refused however high the
    // counter is.
    return Data.daysSinceClockWentBack >= DaysToTrust && Data.RecordDateByDay <= GameDay::Today();
}

int PlayerBehaviorModel::OneVersionOpenRateCount() {
    return ToInt(GameManager::Firebase->GetLong("Can_Open_Rate_MaxCount_ByVersion", 3));
}

void PlayerBehaviorModel::TryUpdateRemoteVersionInfo() {
    if (!GameManager::Firebase) return;
    const std::string versions =
        GameManager::Firebase->GetString("WarningVersionAndDisableVersion", "");
    Log::Write(GameFrameworkLogLevel::Info, "TryUpdateRemoteVersionInfo remoteConfigString:{0}",
               versions);
    Debug_SetVersionInfo(versions);
}

void PlayerBehaviorModel::Debug_SetVersionInfo(const std::string& versions) {
    const std::vector<std::string_view> parts = SplitAll(versions, '|');
    // Text without '|' gives fewer than two parts, and the versions recorded earlier stay in
    // force.
    if (parts.size() < 2) return;
    Change(Data.RecordedWarningVersion, std::string(parts[0]));
    Change(Data.RecordedPlayableVersion, std::string(parts[1]));
}

void PlayerBehaviorModel::PrintVersionInfo() const {
    Log::Write(GameFrameworkLogLevel::Info,
               "Data.RecordedWarningVersion={0} , Data.RecordedPlayableVersion={1}",
               Data.RecordedWarningVersion, Data.RecordedPlayableVersion);
}

int PlayerBehaviorModel::GetForceUpdateState() const {
    const std::string app = Device::AppVersion();
    if (Data.RecordedPlayableVersion.empty() || Data.RecordedWarningVersion.empty() || app.empty())
        return 0;
    int state = 0;
    Safely("the test for an update", [&] {
        const int warned = Version3(Data.RecordedWarningVersion);
        const int version = Version3(app);
        // The stricter limit is tested first, as a refused version is usually below the warning
        // limit too. With "1.2.0|1.1.5", 1.1.4 gives 2, 1.1.5 gives 1 and 1.2.0 gives 0.
        if (version < Version3(Data.RecordedPlayableVersion)) {
            state = 2;
        } else if (version < warned) {
            state = 1;
        }
    });
    return state;
}
