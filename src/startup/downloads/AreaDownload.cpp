/*
 * Finds the missing assets, requests them and keeps the outstanding addresses in one set. Download
 * events take addresses out of it, after a success as after a failure, and the wait is over when
 * it is empty.
 */
#include "startup/downloads/AreaDownload.h"

#include "engine/frame/Device.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/assets/downloads/DownloadComponent.h"
#include "framework/assets/downloads/DownloadEvents.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "player/PlayerDataComponent.h"
#include "services/remote/FirebaseComponent.h"

namespace {
void Report(const char* outcome) {
    // Outcome and network become part of the event's name, as in DownloadAreaSuccess_GP.
    const char* network = DownloadUrlManager::ThisRunUsesSecond() ? "Ali" : "GP";
    GameManager::Firebase->RecordMessageByEvent(Format("DownloadArea{0}_{1}", outcome, network));
}
}  // namespace

std::vector<std::string> AreaDownload::FindMissing() {
    if (!Device::NetworkReachable()) return {};
    return AssetAddressUtils::GetNeedDownLoadAssets(
        GameManager::PlayerData->GetNeedDownloadByMenu());
}

void AreaDownload::Start(const std::vector<std::string>& addresses) {
    using Success = DownloadSuccessEventArgs;
    using Failure = DownloadFailureEventArgs;
    GameManager::Event->Subscribe<Success>(
        On(this, [this](const Success& event) { Settle(event.DownloadKey, true); }));
    GameManager::Event->Subscribe<Failure>(
        On(this, [this](const Failure& event) { Settle(event.DownloadKey, false); }));
    Log::Warning("{0} assets to download from {1}", addresses.size(),
                 DownloadUrlManager::DownloadUrl());
    // A result of 0 means that no download was begun. Waiting for such an address would hold the
    // start until the time-out, as no event would remove it.
    for (auto& address : addresses)
        if (GameManager::Download->AddDownload(address) != 0) waiting.insert(address);
}

void AreaDownload::Settle(const std::string& address, bool success) {
    // For an address that is not waited for erase gives 0, so failures of other downloads are not
    // logged here.
    if (waiting.erase(address) > 0 && !success)
        Log::Error("{0} could not be downloaded at the start", address);
}

void AreaDownload::OnSettled() const {
    Report("Success");
}

void AreaDownload::OnTimeOut() const {
    Report("Failed");
    DownloadUrlManager::SwitchForNextRun();
}
