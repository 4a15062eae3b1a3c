// content SOURCE_DIR ASSET_DIR [--check]
// Turns the readable files that designers edit into the assets that the game loads by address.
// With --check nothing is written: the files are only read and their faults named.
#include <cstdio>
#include <string_view>
#include <vector>

#include "Compiler.h"

int main(int count, char** arguments) {
    std::vector<std::string_view> folders;
    bool checkOnly = false;
    for (int i = 1; i < count; ++i) {
        const std::string_view argument = arguments[i];
        if (argument == "--check") {
            checkOnly = true;
        } else if (!argument.starts_with("--")) {
            folders.push_back(argument);
        } else {
            folders.clear();
            break;
        }
    }
    if (folders.size() != 2) {
        std::fprintf(stderr, "usage: content SOURCE_DIR ASSET_DIR [--check]\n");
        return 2;
    }
    content::Report report;
    return content::CompileContent(folders[0], folders[1], checkOnly, report) ? 0 : 1;
}
