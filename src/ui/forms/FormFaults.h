// Makes forms fail to load on purpose, as they do on a device that is offline. Tests use it to see
// that every opener recovers.
#pragma once

#include <set>
#include <string>

namespace FormFaults {
// The next load of each of these classes fails, with or without a skin's suffix. Replaces the
// earlier set.
void FailOnce(std::set<std::string> formNames);
// The same for every load.
void FailAlways(std::set<std::string> formNames);
// For the form manager: whether this load is one of them.
bool TakeFault(const std::string& formName);
}  // namespace FormFaults
