// Brings assets onto the device, three at a time, the most important first:
//
//   if (!AssetAddressUtils::IsReadyToLoad(area)) GameManager::Download->AddDownload(area);
//
// How it goes is told by events (DownloadEvents.h); each download ends with a success or a failure,
// unless it is removed. One that stands still for a minute has failed.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Value.h"
#include "framework/core/GameFrameworkEntry.h"
#include "framework/steps/TaskPool.h"

class DownloadManager : public GameFrameworkModule {
public:
    // Returns the download's serial id, that of the running one when it is on its way already, or 0
    // when there is nothing to do: the asset is here, or known nowhere.
    int AddDownload(const std::string& address, const std::string& tag = "", int priority = 0,
                    Value userData = {});
    // Waiting ones count.
    bool IsDownloading(const std::string& address) const;
    std::optional<TaskInfo> GetDownloadInfo(int serialId) const {
        return pool.GetTaskInfo(serialId);
    }
    // Of the latest download of that asset.
    std::optional<TaskInfo> GetDownloadInfo(const std::string& address) const;
    std::vector<TaskInfo> GetDownloadInfos(const std::string& tag) const {
        return pool.GetTaskInfos(tag);
    }

    // Without an event.
    bool RemoveDownload(int serialId) { return pool.RemoveTask(serialId); }
    int RemoveDownloads(const std::string& tag) { return pool.RemoveTasks(tag); }
    int RemoveAllDownloads() { return pool.RemoveAllTasks(); }

    // Real seconds without a further byte after which a download has failed.
    float Timeout() const { return timeout; }
    void SetTimeout(float seconds) { timeout = seconds; }

    void Update(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override { pool.RemoveAllTasks(); }

private:
    static constexpr int Agents = 3;
    TaskPool pool{Agents};
    std::unordered_map<std::string, int> assetDownloadingDic;  // the latest serial id of an address
    float timeout = 60;
};
