// How strong the device is. Weak ones get fewer effects, pictures and frames.
#pragma once

#include <string>

enum class DeviceType { None = 0, SurpLow = 1, Low = 2, Normal = 3, High = 4 };

namespace SystemInfoManager {
// By memory, found out once a run.
DeviceType GetDeviceType();
bool IsLowPerformanceMachine();  // below Normal
bool IsSurpLowMenorySize();      // below Low
// The rule itself, for sizes in megabytes.
DeviceType ClassifyDevice(int systemMemory, int graphicsMemory);

// 10 or 30 frames a second while a loading screen covers the game, 30 or 60 otherwise.
void SetToLowFrameRate();
void SetToNormalFrameRate();

// Models known to need special care, whatever their memory.
bool IsLowEndDevice();
bool IsSuperLowEndDevice();
bool IsNeedLessAnalyticsDevice();

// For reports: the device's language, its code, and the player's choice. "German|de|English"
std::string GetCultureAndLanguageInfo();
// Tells analytics, by the class of the device.
void ReportLowMemory();
}  // namespace SystemInfoManager
