// The content compiler's frame. A step (pictures, fonts, sounds, ...) reads its part of the source
// folder, reports what is wrong in it, and hands over jobs: "these assets come from exactly this".
// A job runs only when what it comes from differs from its last good run.
#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "Report.h"

namespace content {

// A number for everything that an asset depends on.
class Fingerprint {
public:
    Fingerprint& Add(std::string_view bytes);
    // Size and time of a large file, in place of its content.
    Fingerprint& AddIdentity(const std::filesystem::path& file);
    std::string Text() const;

private:
    std::uint64_t hash = 14695981039346656037u;
};

struct Job {
    std::string name;  // "atlas/GeneralAtlas"
    Fingerprint from;
    // Writes the assets with Compiler::Write and lists them with it. Reported errors make the
    // job run again next time.
    std::function<void(class Output&)> make;
};

// The files that one job writes. Each appears under its name only once it is whole.
class Output {
public:
    explicit Output(std::filesystem::path assets) : assets(std::move(assets)) {}
    void Write(const std::string& name, std::string_view bytes);
    // For writers that need a path: fill the given file, it takes its name when `fill` returns.
    void WriteFile(const std::string& name,
                   const std::function<void(const std::filesystem::path&)>& fill);
    const std::vector<std::string>& Names() const { return names; }

private:
    std::filesystem::path assets;
    std::vector<std::string> names;
};

struct Wording {
    std::string text;
    Place place;
};

// What the steps so far have to offer, for those after them that name it.
struct Catalogue {
    std::set<std::string> pictures;  // by address: "PropAtlas[Bread_1]"
    std::set<std::string> sounds;
    std::set<std::string> terms;                           // that have an English text
    std::map<std::string, std::vector<Wording>> wordings;  // by term, one for each language
};

class Compiler {
public:
    Compiler(std::filesystem::path source, std::filesystem::path assets, bool checkOnly,
             Report& report);

    const std::filesystem::path& Source() const { return source; }
    const std::filesystem::path& Assets() const { return assets; }
    // Third-party art and fonts, as npm installs them beside the source folder.
    std::filesystem::path Package(std::string_view name) const;
    bool CheckOnly() const { return checkOnly; }
    Report& Errors() { return report; }
    Catalogue& Offers() { return offers; }

    // The files beneath a folder of the source with this ending, sorted by name.
    std::vector<std::filesystem::path> Files(std::string_view folder,
                                             std::string_view ending) const;
    // How messages name a file: relative to where the source folder stands.
    std::string NameOf(const std::filesystem::path& file) const;

    // Runs the jobs that have something new, several at a time.
    void Run(std::vector<Job> jobs);
    // Removes the assets of jobs that no longer exist and remembers the rest.
    void Finish();

    int MadeJobs() const { return made; }

private:
    struct Past {
        std::string fingerprint;
        std::vector<std::string> outputs;
    };
    void ReadPast();
    void WritePast() const;
    bool IsUpToDate(const Job& job) const;

    std::filesystem::path source, assets;
    bool checkOnly;
    Report& report;
    Catalogue offers;
    std::map<std::string, Past> past, present;
    int made = 0;
};

// Every step in its order; add yours to the list in Steps.cpp.
struct Step {
    const char* name;
    void (*run)(Compiler&);
};
const std::vector<Step>& Steps();

// Compiles everything; false when something was wrong.
bool CompileContent(const std::filesystem::path& source, const std::filesystem::path& assets,
                    bool checkOnly, Report& report);

std::string ReadWhole(const std::filesystem::path& file);

// Calls `each` with 0 to count-1 on several threads and returns when all are done.
void InParallel(std::size_t count, const std::function<void(std::size_t)>& each);

}  // namespace content
