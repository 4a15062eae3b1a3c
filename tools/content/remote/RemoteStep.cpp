/*
 * Reads remote.txt line by line, sorts the assets on disk into the groups whose patterns fit them,
 * and writes a catalog with the size and hash of each file. The lines only fill the lists of
 * servers and groups; a single job makes the catalog from them. Because it looks at the assets
 * folder as it is, the steps that write assets have to run before it.
 */
#include "RemoteStep.h"

#include <set>

#include "../Phrase.h"
#include "engine/assets/FileHash.h"

namespace fs = std::filesystem;

namespace content {
namespace {

struct Group {
    std::string name;
    std::vector<std::string> assets;
};

// Compares the text before the first "*", then tries the rest of the pattern at each later
// position. For "atlas/Petal1.png" and "atlas/Petal*" the rest is empty and fits only after
// "1.png" is used up, which is why i may reach name.size().
bool Fits(std::string_view name, std::string_view pattern) {
    const auto star = pattern.find('*');
    if (star == pattern.npos) return name == pattern;
    if (!name.starts_with(pattern.substr(0, star))) return false;
    name.remove_prefix(star);
    pattern.remove_prefix(star + 1);
    for (std::size_t i = 0; i <= name.size(); ++i)
        if (Fits(name.substr(i), pattern)) return true;
    return false;
}

std::vector<std::string> AllAssets(const fs::path& folder) {
    std::vector<std::string> names;
    if (!fs::is_directory(folder)) return names;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file())
            names.push_back(entry.path().lexically_relative(folder).generic_string());
    // A folder is listed in no fixed order; sorted, the same assets give the same catalog.
    std::ranges::sort(names);
    return names;
}

}  // namespace

void CompileRemote(Compiler& compiler) {
    const fs::path list = compiler.Source() / "remote.txt";
    if (!fs::exists(list)) return;
    const auto assets = AllAssets(compiler.Assets());
    std::vector<std::string> servers;
    std::vector<Group> groups;
    // Shared by all groups: an asset goes to the first group that names it and is listed once.
    std::set<std::string> taken;
    for (const SourceLine& line : ReadRecipeLines(compiler.NameOf(list), ReadWhole(list))) {
        Phrase phrase(line.place, line.text, compiler.Errors());
        const std::string what = phrase.Word();
        const std::string name = phrase.Word();
        if ((what != "server" && what != "group") || name.empty()) {
            phrase.Error("a line is \"server ADDRESS\" or \"group NAME ASSETS\"");
            continue;
        }
        if (what == "server") {
            servers.push_back(name);
            continue;
        }
        Group group{name, {}};
        for (std::string pattern = phrase.Word(); !pattern.empty(); pattern = phrase.Word()) {
            bool found = false;
            for (const std::string& asset : assets) {
                // The catalog may lie there from an earlier run, and it cannot list its own hash.
                if (!Fits(asset, pattern) || asset == "remote.txt") continue;
                // Set before the test for taken, so a pattern whose assets all went to earlier
                // groups is no error.
                found = true;
                if (taken.insert(asset).second) group.assets.push_back(asset);
            }
            if (!found && !compiler.CheckOnly()) phrase.Error("no asset is called " + pattern);
        }
        groups.push_back(std::move(group));
    }

    if (servers.empty()) servers.push_back(".");

    // The lambda holds copies of the lists, so the loops below can still use them and the job does
    // not depend on this function's variables.
    Job job{"remote", {}, [=, folder = compiler.Assets()](Output& output) {
                std::string text;
                for (const std::string& server : servers) text += "server " + server + "\n";
                for (const Group& group : groups) {
                    text += "group " + group.name + "\n";
                    for (const std::string& asset : group.assets) {
                        text += "file " + asset + " " +
                                std::to_string(fs::file_size(folder / asset)) + " " +
                                HashOfFile(folder / asset) + "\n";
                    }
                }
                output.Write("remote.txt", text);
            }};
    // Everything the catalog is made of must go into job.from: servers, group names, asset names
    // and the files themselves.
    for (const std::string& server : servers) job.from.Add(server);
    for (const Group& group : groups) {
        job.from.Add(group.name);
        for (const std::string& asset : group.assets)
            job.from.Add(asset).AddIdentity(compiler.Assets() / asset);
    }
    compiler.Run({std::move(job)});
}

}  // namespace content
