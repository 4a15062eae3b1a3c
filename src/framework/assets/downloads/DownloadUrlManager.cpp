/*
 * Picks the download server by a stored preference. ChooseForThisRun reads the choice, sets the
 * server and notes the network under a second key, so that a switch for the next run leaves the
 * record of this one as it was.
 */
#include "framework/assets/downloads/DownloadUrlManager.h"

#include "engine/assets/Assets.h"
#include "engine/services/Preferences.h"
#include "framework/core/Log.h"

namespace {
constexpr const char* NextRun = "CDNType";  // 0: the first network
constexpr const char* ThisRun = "ThisTimeCDNType";
}  // namespace

const std::string& DownloadUrlManager::DownloadUrl() {
    return Assets::GetServer();
}

void DownloadUrlManager::ChangeToGoogleStorage() {
    Log::Warning("------------------- GoogleStorage -------------------");
    Assets::UseServer(0);
}

void DownloadUrlManager::ChangeToAliCloud() {
    Log::Warning("------------------- AliCloud -------------------");
    Assets::UseServer(1);
}

void DownloadUrlManager::ChooseForThisRun() {
    const int network = Preferences::GetInt(NextRun);
    if (network == 0) {
        ChangeToGoogleStorage();
    } else {
        ChangeToAliCloud();
    }
    Preferences::SetInt(ThisRun, network);
}

void DownloadUrlManager::SwitchForNextRun() {
    // Goes by this run's network and not by the stored choice, so a second call changes nothing:
    // with 0 in use, 1 is stored both times.
    Preferences::SetInt(NextRun, ThisRunUsesSecond() ? 0 : 1);
}

bool DownloadUrlManager::ThisRunUsesSecond() {
    return Preferences::GetInt(ThisRun) != 0;
}
