/*
 * Takes the zone from TZ if that is set and not empty, otherwise from the target of the
 * /etc/localtime link.
 */
#include "engine/frame/TimeZone.h"

#include <cstdlib>
#include <filesystem>
#include <string_view>

std::string LocalTimeZoneId() {
    if (const char* chosen = std::getenv("TZ"); chosen && *chosen) return chosen;
    constexpr std::string_view folder = "zoneinfo/";
    std::error_code noLink;
    const std::string file = std::filesystem::read_symlink("/etc/localtime", noLink).string();
    // "/usr/share/zoneinfo/Europe/Berlin" gives "Europe/Berlin". A failed read leaves an empty
    // path, which ends in "UTC".
    const std::size_t at = file.find(folder);
    return at == std::string::npos ? "UTC" : file.substr(at + folder.size());
}
