// Whatever the game's sources call by name is in its content. Names that are put together at run
// time are beyond this; tests/harness/MissingContent.h hears of those.
#include <gmock/gmock.h>

#include <regex>

#include "tests/content/ContentFolder.h"

namespace {
namespace fs = std::filesystem;
using Names = std::set<std::string>;

std::vector<fs::path> FilesIn(const fs::path& folder) {
    std::vector<fs::path> files;
    for (auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) files.push_back(entry.path());
    return files;
}

// The words before the "=" of each line, in all files of a folder.
Names Defined(const char* folder) {
    Names names;
    for (const fs::path& file : FilesIn(folder)) {
        std::istringstream lines(content::ReadWhole(file));
        for (std::string line; std::getline(lines, line);)
            names.insert(line.substr(0, line.find(" =")));
    }
    return names;
}

Names Compiled(const char* kind) {
    Names names;
    for (const fs::path& file : FilesIn(fs::path("build/assets") / kind))
        names.insert(file.stem().string());
    return names;
}

Names Sprites() {
    Names addresses;
    for (const fs::path& file : FilesIn("build/assets/atlas")) {
        if (file.extension() != ".txt") continue;
        std::istringstream lines(content::ReadWhole(file));
        for (std::string line; std::getline(lines, line);)
            addresses.insert(file.stem().string() + "[" + line.substr(0, line.find(' ')) + "]");
    }
    return addresses;
}

// The lines of the game that hold a string, apart from comments and the log.
const std::vector<std::string>& SourceLines() {
    static std::vector<std::string> all;
    if (!all.empty()) return all;
    for (const fs::path& file : FilesIn("src")) {
        if (file.string().starts_with("src/engine/") || file.string().starts_with("src/game/"))
            continue;
        std::istringstream lines(content::ReadWhole(file));
        for (std::string line; std::getline(lines, line);) {
            line = line.substr(0, line.find("//"));
            if (line.find('"') != line.npos && !line.starts_with('#')) all.push_back(line);
        }
    }
    return all;
}

Names Lacking(const std::string& pattern, const Names& there) {
    const std::regex name(pattern);
    Names named;
    for (const std::string& line : SourceLines())
        for (std::sregex_iterator each(line.begin(), line.end(), name), end; each != end; ++each)
            named.insert((*each)[1]);
    EXPECT_FALSE(named.empty()) << pattern << " finds nothing";
    std::erase_if(named, [&](const std::string& each) { return there.contains(each); });
    return named;
}

TEST(NamedInSources, TermsAreWritten) {
    const Names terms = Defined("content/texts/English");
    EXPECT_THAT(Lacking(R"re((?:Term|ization->GetString|Hint\w*)\(\s*"([^"{]+)"\s*[,)])re", terms),
                testing::IsEmpty());
    // Those that wait in a table or a constant are known by their first word.
    EXPECT_THAT(
        Lacking(R"re("((?:UI|Merge|WeakHint|Guide|Activity|Item|Prop)\.(?!On)[\w.]*\w)"(?! \+))re",
                terms),
        testing::IsEmpty());
}

TEST(NamedInSources, SoundsAreMade) {
    EXPECT_THAT(Lacking(R"re("((?:SFX|BGM|merge)_\w*[A-Za-z0-9])"(?! \+))re", Compiled("sound")),
                testing::IsEmpty());
}

TEST(NamedInSources, EffectsHaveLayouts) {
    EXPECT_THAT(
        Lacking(R"re("((?:FX|Effect)_\w+|(?!SFX_)[A-Z]\w+Effect)"(?! \+))re", Compiled("layout")),
        testing::IsEmpty());
}

TEST(NamedInSources, SpritesAreDrawn) {
    EXPECT_THAT(Lacking(R"re("(\w+\[[\w-]+\])")re", Sprites()), testing::IsEmpty());
}
}  // namespace
