// Which of two saves counts, that of the device or that of the cloud.
#pragma once

#include <string>

enum class CloudDecision {
    Upload,     // the cloud's is this device's own, or there is none
    AskPlayer,  // another device has written it, or this one has lost something since
    UpdateApp   // a newer version of the game has written it
};

namespace CloudConflict {
// By version: -1 when the local one is older, 0, or 1 when it is newer. Texts that are no versions
// count as equal.
int CheckVersion(const std::string& localVersion, const std::string& remoteVersion);

// While a game is played, a newer version's save is left alone in any case. After a sign-in it is
// only when another device wrote it.
enum class Moment { Playing, AfterSignIn };
CloudDecision Decide(int checkedVersion, bool isOwnCopy, Moment moment);
}  // namespace CloudConflict
