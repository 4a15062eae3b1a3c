/*
 * Resolves asset addresses to file names and keeps account of which files are on the device. Open
 * lists the asset folder, then reads the catalog, then the cache list, each step building on the
 * one before. Find gives a name, PathOf its place, and MissingFor what must be fetched; Keep
 * records each finished download. The lock guards the cached map and the writing of its list; the
 * other tables are filled in Open and only read afterwards.
 */
#include "engine/assets/AssetFiles.h"

#include <fstream>
#include <sstream>

#include "engine/assets/Assets.h"
#include "engine/base/EngineLog.h"

namespace fs = std::filesystem;

namespace {
constexpr const char* ListName = "list.txt";

bool IsPart(const std::string& name) {
    return fs::path(name).extension() == AssetFiles::PartEnding;
}

std::vector<std::string> NamesOf(AssetKind kind, const std::string& address) {
    switch (kind) {
        case AssetKind::Picture: {
            // "Area3Atlas[tree]" is a picture inside an atlas and leads to atlas/Area3Atlas.txt;
            // without a bracket the address is a file of its own.
            const auto bracket = address.find('[');
            if (bracket == std::string::npos)
                return {"picture/" + address + ".png", address + ".png"};
            return {"atlas/" + address.substr(0, bracket) + ".txt"};
        }
        case AssetKind::Object:
            return {"layout/" + address + ".xml"};
        case AssetKind::Sound:
            return {"sound/" + address + ".ogg", "sound/" + address + ".wav"};
        case AssetKind::Skeleton:
            return {"skeleton/" + address + ".skeleton"};
        case AssetKind::Bytes:
            break;
    }
    // In order of preference, since Find takes the first known name.
    return {address + ".bytes", address + ".txt", address + ".json", address};
}

bool IsHash(const std::string& text) {
    // Lower case only, because hashes are compared as text.
    return text.size() == 64 && text.find_first_not_of("0123456789abcdef") == std::string::npos;
}

std::set<std::string> FilesIn(const fs::path& folder) {
    std::set<std::string> names;
    std::error_code error;
    // A folder that is missing or can't be read ends the loop through the error code, without an
    // exception.
    for (fs::recursive_directory_iterator each(folder, error), end; !error && each != end;
         each.increment(error)) {
        if (each->is_regular_file(error))
            names.insert(each->path().lexically_relative(folder).generic_string());
    }
    return names;
}
}  // namespace

bool AssetFiles::IsSafeName(std::string_view name) {
    if (name.empty() || name.front() == '/') return false;
    // The cast keeps letters beyond ASCII, whose bytes may be negative as char, from being taken
    // for control characters.
    for (char c : name)
        if (static_cast<unsigned char>(c) < 32 || c == ':' || c == '\\') return false;
    // Runs up to and including the end, so that "a/" yields an empty last part and is refused.
    for (std::size_t from = 0; from <= name.size();) {
        const auto to = std::min(name.find('/', from), name.size());
        const auto part = name.substr(from, to - from);
        if (part.empty() || part == "." || part == "..") return false;
        from = to + 1;
    }
    return true;
}

void AssetFiles::Open(const std::string& assetFolder, const std::string& cacheFolder) {
    assets = assetFolder;
    cache = cacheFolder;
    servers.clear();
    server = 0;
    remote.clear();
    groups.clear();
    local = assetFolder.empty() ? std::set<std::string>() : FilesIn(assets);
    std::lock_guard hold(lock);
    cached.clear();
    if (assetFolder.empty()) return;
    ReadCatalog();
    if (!cacheFolder.empty()) ReadCache();
}

void AssetFiles::ReadCatalog() {
    std::ifstream in(assets / "remote.txt");
    std::string group;
    int number = 0;
    for (std::string line; std::getline(in, line);) {
        ++number;
        std::istringstream words(line);
        std::string what;
        RemoteFile file;
        words >> what;
        if (what.empty() || what[0] == '#') continue;
        bool sound = false;
        if (what == "server") {
            std::string address;
            sound = static_cast<bool>(words >> address);
            // An address without "://" is a folder, taken relative to the asset folder.
            const bool folder = address.find("://") == std::string::npos;
            if (sound) servers.push_back(folder ? (assets / address).string() : address);
        } else if (what == "group") {
            sound = static_cast<bool>(words >> group);
        } else if (what == "file") {
            words >> file.name >> file.size >> file.hash;
            // The cache keeps its own list under ListName, so no download may have that name.
            sound = words && IsSafeName(file.name) && file.name != ListName && file.size >= 0 &&
                    IsHash(file.hash);
        }
        if (!sound) {
            EngineLog::Error("remote.txt:{0}: not understood: {1}", number, line);
        } else if (what == "file") {
            // Belongs to the latest group line above it, or to the group "" if there was none.
            file.group = group;
            // From here on PathOf no longer finds it in the asset folder, only in the cache.
            local.erase(file.name);
            groups[group].push_back(file.name);
            remote[file.name] = std::move(file);
        }
    }
}

const std::string& AssetFiles::GetServer() const {
    // Outlives the call, so that a reference can be returned even without servers.
    static const std::string none;
    return servers.empty() ? none : servers[server];
}

void AssetFiles::UseServer(std::size_t number) {
    if (number < servers.size()) server = number;
}

void AssetFiles::ReadCache() {
    std::ifstream in(cache / ListName);
    // A later line for the same name replaces the earlier one, which lets Keep simply append.
    for (std::string hash, name; in >> hash && std::getline(in >> std::ws, name);) {
        if (IsSafeName(name) && IsHash(hash)) cached[name] = hash;
    }
    std::error_code error;
    // Part files left from an earlier run are removed, so this must happen before new downloads
    // begin.
    for (auto& name : FilesIn(cache))
        if (IsPart(name)) fs::remove(cache / name, error);
    std::erase_if(cached, [&](auto& each) {
        const auto wanted = remote.find(each.first);
        // Not in the catalog: left here for Clean to remove.
        if (wanted == remote.end()) return false;
        const auto size = fs::file_size(cache / each.first, error);
        // Compares the noted hash and the size on disk; the content is not hashed again. A missing
        // file sets the error and loses its entry, so it counts as missing again.
        if (!error && wanted->second.hash == each.second &&
            size == static_cast<std::uintmax_t>(wanted->second.size)) {
            return false;
        }
        fs::remove(cache / each.first, error);
        return true;
    });
}

std::string AssetFiles::Find(AssetKind kind, const std::string& address) const {
    for (auto& name : NamesOf(kind, address))
        if (IsKnown(name)) return name;
    return "";
}

std::string AssetFiles::PathOf(const std::string& name) const {
    if (local.count(name)) return (assets / name).string();
    std::lock_guard hold(lock);
    // A cached file that the catalog no longer names is not given out.
    return remote.count(name) && cached.count(name) ? CachePathOf(name) : "";
}

std::vector<const RemoteFile*> AssetFiles::MissingFor(const std::string& name) const {
    std::vector<const RemoteFile*> missing;
    const auto found = remote.find(name);
    if (found == remote.end()) return missing;
    std::lock_guard hold(lock);
    // The group exists, because ReadCatalog fills both maps together. With three files in it and
    // one cached, two are returned. The pointers lead into remote and hold until the next Open.
    for (auto& each : groups.at(found->second.group))
        if (!cached.count(each)) missing.push_back(&remote.at(each));
    return missing;
}

void AssetFiles::Keep(const RemoteFile& file) {
    std::lock_guard hold(lock);
    cached[file.name] = file.hash;
    // Appends one line instead of rewriting the list. The file should already lie complete under
    // its name, since PathOf gives it out from now on.
    std::ofstream(cache / ListName, std::ios::app) << file.hash << ' ' << file.name << '\n';
}

void AssetFiles::Clean() {
    if (cache.empty()) return;
    // Held to the end, so that no Keep adds a line while the list is being rewritten.
    std::lock_guard hold(lock);
    std::error_code error;
    for (auto& name : FilesIn(cache)) {
        // Part files stay, as their downloads may be under way. A file that the catalog names but
        // that has no entry in cached is removed too.
        const bool inUse =
            name == ListName || IsPart(name) || (remote.count(name) && cached.count(name));
        if (!inUse) fs::remove(cache / name, error);
    }
    std::erase_if(cached, [&](auto& each) { return !remote.count(each.first); });
    // Written anew from the map, which leaves one line for each name and drops those that were
    // replaced.
    std::ofstream list(cache / ListName, std::ios::trunc);
    for (auto& [name, hash] : cached) list << hash << ' ' << name << '\n';
}
