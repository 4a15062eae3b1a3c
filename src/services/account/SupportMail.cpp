/*
 * Builds a mailto link with the details of device and player and lets the device open it. Open
 * collects the text and passes it to Write, which escapes it; the address comes from the settings.
 */
#include "services/account/SupportMail.h"

#include <cstdio>

#include "engine/base/Format.h"
#include "engine/frame/Device.h"
#include "framework/util/AES.h"
#include "framework/util/Settings.h"
#include "player/PlayerDataComponent.h"
#include "services/account/PlayerLoginModel.h"
#include "services/device/SystemInfoManager.h"
#include "services/remote/AdCounters.h"
#include "tables/GameConfig.h"

namespace {
// Percent-encodes byte by byte all but letters, digits and "-_.~", so a space becomes "%20" and a
// line break "%0A".
std::string Escape(std::string_view text) {
    std::string escaped;
    for (const char letter : text) {
        const bool isPlain = (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') ||
                             (letter >= '0' && letter <= '9') || std::strchr("-_.~", letter);
        char code[4];
        // Without the cast, a byte above 127 could be negative and print as more than two digits.
        // "é" in UTF-8 comes out as "%C3%A9".
        std::snprintf(code, sizeof code, "%%%02X", static_cast<unsigned char>(letter));
        escaped += isPlain ? std::string(1, letter) : code;
    }
    return escaped;
}

std::string Mailbox() {
    return Settings::Get("support.mail");
}

std::string KindOfDevice() {
    return Device::IsPhone() ? "Handheld" : "Desktop";
}
}  // namespace

bool SupportMail::IsOffered() {
    return !Mailbox().empty();
}

// Both directions take the password from GameConfig, so changing it makes the codes in earlier
// mails unreadable.
std::string SupportMail::GetIAPIAAStatusEncodedString() {
    return AES::Encrypt(AdCounters::Get().GetIAPIAADebugString(), GameConfig::EncryptPW());
}

std::string SupportMail::DecryptIAPIAAStatusString(const std::string& status) {
    return AES::Decrypt(status, GameConfig::EncryptPW());
}

void SupportMail::Open() {
    // The empty lines at the top leave the player room to write. The arguments fill {0} to {9} by
    // position, so keep both in the same order. GameManager::PlayerData must be set by now.
    const std::string body = Format(
        "\n\n\n\nThe following information is valuable for us to analyze and solve your issues."
        "Please keep it.\n"
        " Murmel ValeGame Version:{0}\nDevice info:{1}\nOS info:{2}\nCPU info:{3}\nGPU info:{4}\n"
        "Language info:{5}\nPlayerID:{6}\nStatusCode:{7}\nLevel:{8}\nSingleWaveNum:{9}\n",
        Device::AppVersion(), Device::Model() + KindOfDevice(), Device::OperatingSystem(),
        Device::Processor(), Device::GraphicsName(), SystemInfoManager::GetCultureAndLanguageInfo(),
        PlayerLoginModel::Instance().GetGUIDShort(), GetIAPIAAStatusEncodedString(),
        GameManager::PlayerData->GetLevel(),
        GameManager::PlayerData->GetOrderSingleWaveRewardIndex());
    Write(Mailbox(), "Murmel Vale Support Request", body);
}

void SupportMail::Write(const std::string& to, const std::string& subject,
                        const std::string& body) {
    // Escaping keeps an "&" or a line break in the text from ending its field. The address goes in
    // as it is, so it must already fit into a link.
    Device::OpenUrl("mailto:" + to + "?subject=" + Escape(subject) + "&body=" + Escape(body));
}
