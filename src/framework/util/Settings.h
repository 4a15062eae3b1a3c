// What belongs to an installation and not to the source: addresses of services, the cipher's
// values, names that open the developer console. One file of "name = value" lines, read at run
// time.
#pragma once

#include <string>
#include <string_view>

namespace Settings {
// Reads the file, if there is one; lines that begin with "#" are remarks.
void Load(const std::string& file);
// Empty when the file has no such value.
std::string Get(std::string_view name);
// A value that nobody may guess. Where the file has none, one is drawn and written to it, so that
// no two installations share a secret by accident.
std::string GetSecret(std::string_view name, int length);
}  // namespace Settings
