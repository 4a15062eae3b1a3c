/*
 * Answers questions about a desktop machine from SDL, system files and POSIX calls. Values set by
 * the Pretend functions take precedence over the device's until StopPretending. Where a source is
 * silent, most answers fall back to a plain default instead of reporting an error. Strings and
 * lists handed out by SDL are copied first and then released here.
 */
#include "engine/frame/Device.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/utsname.h>

#include <fstream>

#include "engine/base/EngineLog.h"

namespace Device {
namespace {
// An empty optional means that the device itself is asked.
struct Pretended {
    std::optional<bool> network;
    std::optional<std::string> language;
    std::optional<std::int32_t> megabytes, graphicsMegabytes;
    std::string clipboard;  // used where there is no window system
};
Pretended pretended;

// The value of the first line "KEY : VALUE" of a system file.
std::string LineOf(const char* file, std::string_view key) {
    // A file that cannot be opened yields no lines and so an empty result.
    std::ifstream in(file);
    for (std::string line; std::getline(in, line);) {
        if (line.compare(0, key.size(), key) != 0) continue;
        const auto colon = line.find(':');
        const auto from = line.find_first_not_of(" \t", colon + 1);
        // A line without a colon or without a value is passed over, and the search goes on.
        if (colon != std::string::npos && from != std::string::npos) return line.substr(from);
    }
    return "";
}

// Of graphics cards that say so.
std::int64_t BytesOfGraphicsCards() {
    std::int64_t all = 0;
    for (int card = 0; card < 4; ++card) {
        std::ifstream in("/sys/class/drm/card" + std::to_string(card) +
                         "/device/mem_info_vram_total");
        std::int64_t bytes = 0;
        // A card that is missing, or has no such file, fails to read and adds nothing.
        if (in >> bytes) all += bytes;
    }
    return all;
}

bool HasAddressBeyondThisMachine() {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return false;
    bool found = false;
    // Stops at the first match, as another round would overwrite `found`. The list is walked with
    // a second pointer because `all` is needed to free it.
    for (auto* each = all; each && !found; each = each->ifa_next) {
        const bool usable = (each->ifa_flags & IFF_UP) && !(each->ifa_flags & IFF_LOOPBACK);
        // An interface may come without an address, so the pointer is checked before its family is
        // read.
        const int family = each->ifa_addr ? each->ifa_addr->sa_family : AF_UNSPEC;
        found = usable && (family == AF_INET || family == AF_INET6);
    }
    freeifaddrs(all);
    return found;
}

// "zh" is written in two scripts, which are as good as two languages.
std::string WithScript(const std::string& language, const std::string& country) {
    if (language != "zh") return language;
    // Any other country, or none, gives the simplified script: "zh" with "TW" becomes "zh-Hant",
    // "zh" alone "zh-Hans".
    const bool traditional = country == "TW" || country == "HK" || country == "MO";
    return traditional ? "zh-Hant" : "zh-Hans";
}

bool StartsWith(std::string_view text, std::string_view start) {
    return text.substr(0, start.size()) == start;
}
}  // namespace

std::string AppVersion() {
    return "1.0.0";
}
std::string AppId() {
    return "com.murmelvale.game";
}

std::string AssetFolder() {
    char* program = SDL_GetBasePath();
    // SDL's path ends with a separator, as does the fallback, so "assets" is appended directly.
    const std::string folder = std::string(program ? program : "./") + "assets";
    SDL_free(program);
    return folder;
}

std::string DataFolder() {
    char* own = SDL_GetPrefPath("", "murmelvale");
    std::string folder = own ? own : "./murmelvale-data/";
    SDL_free(own);
    // Both the path from SDL and the fallback end with a slash, so there is one to remove.
    folder.pop_back();  // the slash
    return folder;
}

std::string Model() {
    std::ifstream in("/sys/class/dmi/id/product_name");
    std::string name;
    std::getline(in, name);
    // An unreadable file leaves the name empty and leads here too.
    return name.empty() ? "Computer" : name;
}

std::string OperatingSystem() {
    utsname system{};
    uname(&system);
    return std::string(system.sysname) + " " + system.release;
}

std::string Processor() {
    const auto name = LineOf("/proc/cpuinfo", "model name");
    utsname system{};
    uname(&system);
    // Without a model name the machine's architecture has to do, such as "x86_64".
    return name.empty() ? system.machine : name;
}

std::string GraphicsName() {
    SDL_RendererInfo info{};
    // Names the first driver in SDL's list, which needs no renderer to exist.
    return SDL_GetRenderDriverInfo(0, &info) == 0 ? info.name : "software";
}

std::int32_t MemoryMegabytes() {
    return pretended.megabytes.value_or(SDL_GetSystemRAM());
}

std::int32_t GraphicsMegabytes() {
    if (pretended.graphicsMegabytes) return *pretended.graphicsMegabytes;
    // Shifting by 20 turns bytes into megabytes: 8589934592 becomes 8192. When no card reports
    // memory of its own, half of the system's counts, so 16000 gives 8000.
    const std::int64_t own = BytesOfGraphicsCards() >> 20;
    return own > 0 ? static_cast<std::int32_t>(own) : SDL_GetSystemRAM() / 2;
}

std::string SystemLanguage() {
    if (pretended.language) return *pretended.language;
    std::string found = "en";
    if (SDL_Locale* locales = SDL_GetPreferredLocales()) {
        // "C" is the locale of a system without a language setting, so "en" stays. Only the first,
        // most preferred locale is looked at.
        if (locales->language && std::string_view(locales->language) != "C")
            found = WithScript(locales->language, locales->country ? locales->country : "");
        SDL_free(locales);
    }
    return found;
}

std::string Region() {
    std::string found;
    if (SDL_Locale* locales = SDL_GetPreferredLocales()) {
        if (locales->country) found = locales->country;
        SDL_free(locales);
    }
    return found;
}

bool IsPhone() {
    return false;
}

bool HasDisplay() {
    const char* driver = SDL_GetCurrentVideoDriver();
    // The driver is null until SDL's video is started, which counts as no display.
    return driver && std::string_view(driver) != "offscreen" && std::string_view(driver) != "dummy";
}

bool NetworkReachable() {
    return pretended.network ? *pretended.network : HasAddressBeyondThisMachine();
}

void OpenUrl(const std::string& url) {
    // The comparison is exact, so the scheme has to be in lower case. Other addresses are logged
    // and not opened.
    const bool allowed = StartsWith(url, "https://") || StartsWith(url, "http://") ||
                         StartsWith(url, "market://") || StartsWith(url, "mailto:");
    if (!allowed) {
        EngineLog::Warning("address not opened, it is no web, market or mail link: {0}", url);
    } else if (!HasDisplay()) {
        EngineLog::Info("a player would see {0}", url);
    } else if (SDL_OpenURL(url.c_str()) != 0) {
        EngineLog::Warning("cannot open {0}: {1}", url, SDL_GetError());
    }
}

void KeepAwake(bool on) {
    if (on) {
        SDL_DisableScreenSaver();
    } else {
        SDL_EnableScreenSaver();
    }
}

void SetClipboard(const std::string& text) {
    // Kept in any case, so that GetClipboard has an answer when SDL's video is not running.
    pretended.clipboard = text;
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
}

std::string GetClipboard() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return pretended.clipboard;
    char* text = SDL_GetClipboardText();
    const std::string found = text ? text : "";
    SDL_free(text);
    return found;
}

void PretendNetwork(bool reachable) {
    pretended.network = reachable;
}
void PretendLanguage(const std::string& code) {
    pretended.language = code;
}
void PretendMemory(std::int32_t megabytes, std::int32_t graphics) {
    pretended.megabytes = megabytes;
    pretended.graphicsMegabytes = graphics;
}
void StopPretending() {
    // Empties the stored clipboard text as well.
    pretended = {};
}
}  // namespace Device
