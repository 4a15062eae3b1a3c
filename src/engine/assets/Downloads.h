// Brings files of the catalog onto the device, from a web server or from a folder that plays one.
// A file counts only once its size and hash are the catalog's.
#pragma once

#include "engine/assets/AssetFiles.h"
#include "engine/assets/Assets.h"

class Downloads {
public:
    explicit Downloads(std::shared_ptr<AssetFiles> files) : files(std::move(files)) {}
    std::uint64_t Start(std::vector<RemoteFile> wanted, Action<DownloadProgress> progress);
    // Nothing more is told to who asked; what is whole already stays.
    void Cancel(std::uint64_t id);

private:
    struct Job;
    static void Fetch(Job& job, const RemoteFile& file);
    static void FetchNext(const std::shared_ptr<Job>& job);
    static void Watch(const std::shared_ptr<Job>& job);
    static void Tell(Job& job, bool done);

    std::shared_ptr<AssetFiles> files;
    std::vector<std::weak_ptr<Job>> jobs;
    std::uint64_t lastId = 0;
};
