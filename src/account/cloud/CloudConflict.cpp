/*
 * Orders two version texts, then turns that order, whose copy it is and the moment into the one
 * decision that the sync acts on.
 */
#include "account/cloud/CloudConflict.h"

#include "engine/base/Guard.h"

namespace {
// "1.2.10" is 10210.
std::int64_t NumberOf(const std::string& version) {
    std::int64_t parts[3];
    std::size_t from = 0;
    for (std::int64_t& part : parts) {
        // After the last part `from` is one past the end, so "1.2" throws here on its third round.
        // A fourth part is never read.
        if (from > version.size()) throw std::invalid_argument("no version: " + version);
        const std::size_t end = std::min(version.find('.', from), version.size());
        part = std::stoi(version.substr(from, end - from));
        from = end + 1;
    }
    // Keeps the order while the last two parts stay below 100: 1.0.100 and 1.1.0 both give 10100.
    return parts[0] * 10000 + parts[1] * 100 + parts[2];
}
}  // namespace

int CloudConflict::CheckVersion(const std::string& localVersion, const std::string& remoteVersion) {
    if (localVersion.empty()) return 0;
    if (remoteVersion.empty()) return 1;
    int order = 0;
    Safely("comparing versions", [&] {
        const std::int64_t local = NumberOf(localVersion), remote = NumberOf(remoteVersion);
        // Not reached when either text throws, which leaves `order` at 0.
        order = local < remote ? -1 : local > remote ? 1 : 0;
    });
    return order;
}

CloudDecision CloudConflict::Decide(int checkedVersion, bool isOwnCopy, Moment moment) {
    const bool isNewer = checkedVersion < 0;
    if (isNewer && (!isOwnCopy || moment == Moment::Playing)) return CloudDecision::UpdateApp;
    return isOwnCopy ? CloudDecision::Upload : CloudDecision::AskPlayer;
}
