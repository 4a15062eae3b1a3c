// The game's own texts: whatever a source shows by a term is written in English.
#include <gmock/gmock.h>

#include <regex>

#include "tests/content/ContentFolder.h"

namespace {
namespace fs = std::filesystem;

std::vector<fs::path> FilesIn(const char* folder) {
    std::vector<fs::path> files;
    for (auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) files.push_back(entry.path());
    return files;
}

std::set<std::string> EnglishTerms() {
    std::set<std::string> terms;
    for (const fs::path& file : FilesIn("content/texts/English")) {
        std::istringstream lines(content::ReadWhole(file));
        for (std::string line; std::getline(lines, line);)
            terms.insert(line.substr(0, line.find(" =")));
    }
    return terms;
}

TEST(GameTexts, EachTermThatASourceNamesIsWritten) {
    // A term that is put together at run time goes on behind its quotation mark.
    const std::regex call(
        R"re((?:SetTerm|ShowTerm|GetString|ShowWeakHint\w*)\(\s*"(\w+\.[^"{]+)"\s*[,)])re");
    const std::set<std::string> terms = EnglishTerms();
    std::set<std::string> missing;
    for (const fs::path& file : FilesIn("src")) {
        if (file.extension() != ".cpp") continue;  // headers have examples
        const std::string source = content::ReadWhole(file);
        for (std::sregex_iterator each(source.begin(), source.end(), call), end; each != end;
             ++each)
            if (!terms.contains((*each)[1]))
                missing.insert(file.string() + ": " + (*each)[1].str());
    }
    EXPECT_THAT(missing, testing::IsEmpty());
}
}  // namespace
