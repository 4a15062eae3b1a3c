/*
 * Sorts the device into a class by its memory and checks its model against fixed lists. Both
 * results are kept in Known and read by the functions below, which derive the frame rates and the
 * low-memory event from the class. The model lists do not affect the class.
 */
#include "services/device/SystemInfoManager.h"

#include <span>

#include "engine/frame/Device.h"
#include "engine/frame/Engine.h"
#include "framework/core/Singleton.h"
#include "player/PlayerDataComponent.h"
#include "services/account/PlayerLoginModel.h"
#include "services/language/LocalizationComponent.h"
#include "services/remote/FirebaseComponent.h"

namespace {
// Parts of model names, in lower case because IsListed lowers only the device's name.
constexpr const char* LocalLowEndDeviceModels[] = {
    "moto g pure", "lenovo tb-x306f", "lm-k410",       "lm-k200",        "zte blade l9",
    "moto e13",    "moto e(7)",       "vivo 1904",     "vivo 1906",      "vivo 2026",
    "v2065",       "rmx3063",         "infinix x6512", "infinix x6511e", "infinix x6823c",
    "rmx2185",     "tecno bg6m",      "itel a667l",    "itel a662lm",    "gfy-lx3",
    "gfy-lx2",     "gfy-lx2p",        "infinix x6525", "v2026",          "rmx1911",
    "rmx3201",     "nokia 1.3",       "sm-j260",
};
// Each entry also stands in the list above, so a super low-end device is a low-end one too. Keep
// that when adding models.
constexpr const char* LocalSuperLowEndDeviceModels[] = {
    "vivo 1904", "vivo 1906", "itel a667l", "infinix x6525", "moto g pure", "tecno bg6m",
};
// Independent of the other two: rmx3834 and rmx3830 stand only here.
constexpr const char* LessAnalyticsDeviceModels[] = {
    "rmx3834",
    "rmx3830",
    "infinix x6525",
    "tecno bg6m",
};

// Lowers the ASCII letters of the model and looks for each entry anywhere in it, so "SM-J260F"
// matches "sm-j260". A short entry therefore covers longer names as well.
bool IsListed(std::span<const char* const> models) {
    std::string model = Device::Model();
    for (char& letter : model)
        if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter - 'A' + 'a');
    return std::any_of(models.begin(), models.end(),
                       [&](const char* each) { return model.find(each) != std::string::npos; });
}

// What was found out stays true for the run.
struct Known : Singleton<Known> {
    DeviceType type =
        SystemInfoManager::ClassifyDevice(Device::MemoryMegabytes(), Device::GraphicsMegabytes());
    bool lowEnd = IsListed(LocalLowEndDeviceModels);
    bool superLowEnd = IsListed(LocalSuperLowEndDeviceModels);
    bool lessAnalytics = IsListed(LessAnalyticsDeviceModels);
};
}  // namespace

// The weaker of the two sizes decides. 3000 MB with 512 MB of graphics memory is Low, with 513 it
// is Normal, and from 4096 MB on it is High. A size of 0 gives SurpLow.
DeviceType SystemInfoManager::ClassifyDevice(int systemMemory, int graphicsMemory) {
    if (systemMemory < 1025 || graphicsMemory < 200) return DeviceType::SurpLow;
    if (systemMemory < 2049 || graphicsMemory < 513) return DeviceType::Low;
    return systemMemory < 4096 ? DeviceType::Normal : DeviceType::High;
}

DeviceType SystemInfoManager::GetDeviceType() {
    return Known::Instance().type;
}
bool SystemInfoManager::IsLowPerformanceMachine() {
    // Compares by the numbers of the enum, so DeviceType must stay ordered from weak to strong.
    return GetDeviceType() < DeviceType::Normal;
}
bool SystemInfoManager::IsSurpLowMenorySize() {
    return GetDeviceType() < DeviceType::Low;
}

void SystemInfoManager::SetToLowFrameRate() {
    App::SetTargetFrameRate(IsLowPerformanceMachine() ? 10 : 30);
}
void SystemInfoManager::SetToNormalFrameRate() {
    App::SetTargetFrameRate(IsLowPerformanceMachine() ? 30 : 60);
}

bool SystemInfoManager::IsLowEndDevice() {
    return Known::Instance().lowEnd;
}
bool SystemInfoManager::IsSuperLowEndDevice() {
    return Known::Instance().superLowEnd;
}
bool SystemInfoManager::IsNeedLessAnalyticsDevice() {
    return Known::Instance().lessAnalytics;
}

// Needs GameManager::PlayerData to be set.
std::string SystemInfoManager::GetCultureAndLanguageInfo() {
    return EnumName(LocalizationComponent::SystemLanguage()) + "|" + Device::SystemLanguage() +
           "|" + GameManager::PlayerData->GetLanguage();
}

void SystemInfoManager::ReportLowMemory() {
    // Indexed by the value of DeviceType, so both must keep the same order and a new class needs
    // an entry here. The null pointer at None means that nothing is sent.
    constexpr const char* events[] = {nullptr, "OnLowMemory_SuperLow", "OnLowMemory_Low",
                                      "OnLowMemory_Normal", "OnLowMemory_High"};
    if (const char* event = events[static_cast<int>(GetDeviceType())]) {
        GameManager::Firebase->RecordMessageByEvent(
            event, {{"PlayerID", PlayerLoginModel::Instance().GetGUIDShort()}});
    }
}
