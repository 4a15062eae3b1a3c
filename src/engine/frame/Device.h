// What the game asks about the device it runs on, and the few things it asks of it.
#pragma once

#include <cstdint>
#include <string>

namespace Device {
std::string AppVersion();  // "1.0.0"
std::string AppId();
std::string AssetFolder();  // what the content compiler wrote, beside the program
std::string DataFolder();   // the player's own
std::string Model();
std::string OperatingSystem();
std::string Processor();
std::string GraphicsName();  // the interface that pictures are drawn through: "opengl"
std::int32_t MemoryMegabytes();
std::int32_t GraphicsMegabytes();  // for pictures; a part of the other where the two share
std::string SystemLanguage();      // "en", "de", "zh-Hant" ...
std::string Region();              // two letters: "DE"; empty when the device does not say
bool IsPhone();                    // false on a desktop machine
bool HasDisplay();                 // false: nobody sees the window or can touch it
bool NetworkReachable();
void OpenUrl(const std::string& url);  // http, https, market and mail links only
void KeepAwake(bool on);
void SetClipboard(const std::string& text);
std::string GetClipboard();

// Tests: a device without a network, of a size or language.
void PretendNetwork(bool reachable);
void PretendLanguage(const std::string& code);
void PretendMemory(std::int32_t megabytes, std::int32_t graphics = 1024);
void StopPretending();
}  // namespace Device
