/*
 * Sends three analytics events in a row: how the request to the time server stands, a profile of
 * the player and a description of the device. The behaviour string is read once and goes both into
 * the player's event and into the crash reports, so the two agree. The helpers only gather values,
 * and nothing is kept between calls.
 */
#include "startup/StartReports.h"

#include "engine/frame/Device.h"
#include "engine/services/CrashReports.h"
#include "engine/services/Services.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "services/account/PlayerLoginModel.h"
#include "services/device/SystemInfoManager.h"
#include "services/experiments/ABTestManager.h"
#include "services/experiments/PlayerActivityLevelModel.h"
#include "services/remote/AdCounters.h"
#include "services/remote/FirebaseComponent.h"

namespace {
// Flags are sent as these words and not as Json booleans.
const char* TrueOrFalse(bool value) {
    return value ? "True" : "False";
}

const char* TimeServerState() {
    // Asked first, because without a server time alone a request still under way could not be told
    // from one that failed.
    if (!TimeUtil::RequestFinished()) return "TimeServerNotFinished";
    return TimeUtil::HasServerTime() ? "TimeServerFinishAndSuccess" : "TimeServerFinishAndFail";
}

Json::Object PlayerInfo(const std::string& behaviour) {
    PlayerDataComponent& player = *GameManager::PlayerData;
    const AdCounters::Profile ads = AdCounters::Get().GetProfile();
    return {{"LevelNum", player.GetLevel()},
            {"SingleWaveNum", player.GetOrderSingleWaveRewardIndex()},
            {"PlayerName", player.GetPlayerName()},
            {"PlayerID", PlayerLoginModel::Instance().GetGUIDShort()},
            {"BehaviourString", behaviour},
            {"Language", SystemInfoManager::GetCultureAndLanguageInfo()},
            {"PlayerGroup", ads.playerGroup},
            {"AdsIdentity", ads.identity},
            {"AdsState", ads.state},
            {"ActiveIndex", PlayerActivityLevelModel::Instance().GetActivityLevel()},
            {"IAPScheme", TrueOrFalse(ABTestManager::PlayerIsIAPScheme())},
            {"UserPortraitID", player.GetHeadPortrait()}};
}

Json::Object DeviceInfo() {
    std::string model = Device::Model();
    // Only the letters A to Z change, whatever the locale: "Model-5X" becomes "model-5x". Digits,
    // signs and the bytes of other alphabets stay as they are.
    for (char& letter : model)
        if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter - 'A' + 'a');
    return {{"DeviceModel", model},
            {"RAM", std::to_string(Device::MemoryMegabytes())},
            {"IsLowEndDevice", TrueOrFalse(SystemInfoManager::IsLowEndDevice())},
            {"supportASTC", TrueOrFalse(false)}};  // the engine draws uncompressed pictures
}
}  // namespace

void StartReports::Send() {
    FirebaseComponent& analytics = *GameManager::Firebase;
    const std::string behaviour = AdCounters::Get().GetIAPIAADebugString();
    analytics.RecordMessageByEvent(TimeServerState());
    analytics.RecordMessageByEvent("PlayerInfo", PlayerInfo(behaviour));
    Services::Get().crashReports->SetKey("BehaviourString", behaviour);
    analytics.RecordMessageByEvent("DeviceInfo", DeviceInfo());
}
