/*
 * Carries a new day or a new version of the game through the parts of the record. IsRefreshData
 * compares the stored version and day with the present ones, stores the new values and then tells
 * the parts, the version before the day. It does not save: the result tells the caller whether
 * there was anything new.
 */
#include "player/behaviour/PlayerBehaviorModelData.h"

#include "engine/base/Guard.h"
#include "engine/base/Numbers.h"
#include "engine/frame/Device.h"
#include "player/GameDay.h"

// The pointers lead into this object, so the list must not outlive it. A part that is missing here
// is neither refreshed nor repaired.
std::array<PlayerDataBase*, 10> PlayerBehaviorModelData::GetPlayerDataList() {
    return {&LevelData,  &RateData,  &activityPackData, &ShopData,           &TaskPassData,
            &BubbleData, &LoginData, &RVData,           &DailyChallengeData, &diaPassData};
}

void PlayerBehaviorModelData::IsRefreshDataByVersion() {
    for (PlayerDataBase* part : GetPlayerDataList()) part->IsRefreshDataByVersion();
}
void PlayerBehaviorModelData::IsRefreshDataByNewDay() {
    for (PlayerDataBase* part : GetPlayerDataList())
        Safely("a new day", [&] { part->IsRefreshDataByNewDay(); });
}
void PlayerBehaviorModelData::Repair() {
    for (PlayerDataBase* part : GetPlayerDataList()) part->Repair();
}

bool PlayerBehaviorModelData::IsRefreshData() {
    const std::string version = Device::AppVersion();
    const int today = GameDay::Today();
    const bool isNewVersion = version != AppVersion;
    const bool isNewDay = today != RecordDateByDay;
    // With day 100 on record, day 92 starts the count again at 0, as 99 is below 100. Day 93 does
    // not: it only differs from the record, so it adds 1 like a day that has moved forward.
    if (today + 7 < RecordDateByDay)
        daysSinceClockWentBack = 0;
    else if (isNewDay)
        daysSinceClockWentBack = AddSaturated(daysSinceClockWentBack, 1);
    // Stored first: a part that asks for the record meanwhile does not begin all over.
    AppVersion = version;
    RecordDateByDay = today;
    if (isNewVersion) {
        IsRefreshDataByVersion();
        remoteAddressableCacheCleaned = false;
    }
    if (isNewDay) IsRefreshDataByNewDay();
    return isNewVersion || isNewDay;
}
