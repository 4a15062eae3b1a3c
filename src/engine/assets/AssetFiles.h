// Which files stand behind an address, where they are, and which have to be downloaded first.
//
// The asset folder holds what comes with the game, and remote.txt, the catalog of what does not:
//
//   server https://example.com/murmelvale      or a folder, seen from this one; a second one may
//                                              stand in for the first
//   group Area3                                what is downloaded together
//   file atlas/Area3Atlas.txt 1234 SHA256      name, bytes, hash
//
// What the catalog names has to be downloaded even where it lies in the asset folder itself: a
// developer's machine is its own server, and plays as a phone does.
//
// A downloaded file lies under its own name in the cache folder, whose list.txt says which version
// it is. Only the asset system uses this class.
#pragma once

#include <atomic>
#include <cstdint>
#include <filesystem>
#include <map>
#include <mutex>
#include <set>
#include <string>
#include <string_view>
#include <vector>

enum class AssetKind;

struct RemoteFile {
    std::string name;
    std::int64_t size = 0;
    std::string hash;
    std::string group;
};

class AssetFiles {
public:
    static constexpr const char* PartEnding = ".part";  // of a file whose download is under way

    // Drops downloaded files that the catalog has in another version.
    void Open(const std::string& assets, const std::string& cache);

    // False for "", "..", absolute and drive names and whatever else is no plain relative name.
    static bool IsSafeName(std::string_view name);
    // The file of an address of that kind, if it is known at all; it may still be far away.
    std::string Find(AssetKind kind, const std::string& address) const;
    // Where a known file lies on this device; empty while it is not here.
    std::string PathOf(const std::string& name) const;

    // What has to be downloaded before this file can be used: itself and the rest of its group.
    std::vector<const RemoteFile*> MissingFor(const std::string& name) const;
    const std::string& GetServer() const;
    // 0 is the first; one that the catalog does not have changes nothing.
    void UseServer(std::size_t number);
    std::string CachePathOf(const std::string& name) const { return (cache / name).string(); }
    // After a download was checked. May be called on any thread.
    void Keep(const RemoteFile& file);
    // Removes downloaded files that the catalog does not name.
    void Clean();

private:
    bool IsKnown(const std::string& name) const { return local.count(name) || remote.count(name); }
    void ReadCatalog();
    void ReadCache();

    std::filesystem::path assets, cache;
    std::vector<std::string> servers;
    std::atomic<std::size_t> server = 0;  // the one in use; downloads read it on their thread
    std::set<std::string> local;
    std::map<std::string, RemoteFile> remote;
    std::map<std::string, std::vector<std::string>> groups;
    mutable std::mutex lock;                    // downloads end on worker threads
    std::map<std::string, std::string> cached;  // name and hash
};
