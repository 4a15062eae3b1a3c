/*
 * Turns an address into a task that downloads it and reports through the event pool. AddDownload
 * files the task's serial id under the address. The task starts the download, passes on its
 * progress in Hear, and ends with a success there or in Fail. Update drives the pool with real
 * time, which the timeout is measured in.
 */
#include "framework/assets/downloads/DownloadManager.h"

#include "engine/assets/Assets.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/assets/downloads/DownloadEvents.h"
#include "framework/core/FrameworkError.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TimeWaited.h"

namespace {
template <class T>
void Tell(T event) {
    // Without an event component the news is dropped, and the download goes on.
    if (GameManager::Event) GameManager::Event->Fire(std::move(event));
}

class DownloadTask : public TaskBase {
public:
    DownloadTask(std::string address, float timeout)
        : address(std::move(address)), timeout(timeout) {}

    StartTaskStatus Start() override {
        Tell(DownloadStartEventArgs{SerialId(), address, userData});
        download = Assets::Download(
            {address}, On(&asker, [this](const DownloadProgress& progress) { Hear(progress); }));
        return StartTaskStatus::CanResume;
    }
    void Update(float, float realElapseSeconds) override {
        if (done) return;
        // Hear sets this back to 0 whenever more bytes have come, so a slow download lives on as
        // long as it moves.
        waited += realElapseSeconds;
        if (waited >= timeout) Fail("Timeout");
    }
    void Stop() override {
        // Retired before the cancelling, so that no further answer reaches a task that has been
        // stopped.
        asker.Retire();
        Assets::CancelDownload(download);
    }

private:
    void Hear(const DownloadProgress& progress) {
        if (progress.failed) return Fail(progress.error);
        if (progress.bytes > length) waited = 0;
        length = progress.bytes;
        // 512 of 2048 bytes give 0.25; a total of 0 counts as complete.
        const float part = progress.total > 0
                               ? static_cast<float>(static_cast<double>(length) /
                                                    static_cast<double>(progress.total))
                               : 1;
        Tell(DownloadUpdateEventArgs{SerialId(), address, length, part, userData});
        if (!progress.done) return;
        // From here on Update returns early, so no timeout can follow the success.
        done = true;
        Log::Warning("Download {0} Success", address);
        Tell(DownloadSuccessEventArgs{SerialId(), address, userData});
    }
    void Fail(const std::string& error) {
        Stop();
        done = true;
        Log::Warning(
            "Download failure, download serial id '{0}', download key '{1}', error message '{2}'.",
            SerialId(), address, error);
        Tell(DownloadFailureEventArgs{SerialId(), address, error, userData});
    }

    std::string address;
    float timeout;
    float waited = 0;  // since the last byte came
    std::int64_t length = 0;
    std::uint64_t download = 0;
    Living asker;
};
}  // namespace

int DownloadManager::AddDownload(const std::string& address, const std::string& tag, int priority,
                                 Value userData) {
    if (address.empty()) throw FrameworkError("Download Key is invalid.");
    if (AssetAddressUtils::IsReadyToLoad(address)) return 0;
    // Entries stay in the dictionary after their downloads have ended, so the id is handed out
    // again only while its task is not done. Otherwise a new task takes over the entry.
    if (IsDownloading(address)) return assetDownloadingDic[address];
    if (!Assets::Exists(address)) return 0;
    // The task copies the timeout, so SetTimeout affects only downloads that are added later.
    auto task = std::make_unique<DownloadTask>(address, timeout);
    task->tag = tag;
    task->priority = priority;
    task->userData = std::move(userData);
    return assetDownloadingDic[address] = pool.AddTask(std::move(task));
}

std::optional<TaskInfo> DownloadManager::GetDownloadInfo(const std::string& address) const {
    const auto found = assetDownloadingDic.find(address);
    return found == assetDownloadingDic.end() ? std::nullopt : GetDownloadInfo(found->second);
}

bool DownloadManager::IsDownloading(const std::string& address) const {
    const auto info = GetDownloadInfo(address);
    return info && info->status != TaskStatus::Done;
}

void DownloadManager::Update(float elapseSeconds, float realElapseSeconds) {
    pool.Update(elapseSeconds, TimeWaited(realElapseSeconds));
}
