// Starts the real program, with a real store in a scratch folder and without a display.
#include <sys/wait.h>

#include <cstdio>
#include <filesystem>

#include "engine/services/FolderLock.h"
#include "engine/services/Preferences.h"

namespace fs = std::filesystem;

namespace {
struct Program : testing::Test {
    fs::path home;
    std::string said;

    Program() {
        char name[] = "/tmp/murmelvale-home-XXXXXX";
        home = mkdtemp(name);
    }
    ~Program() override { fs::remove_all(home); }

    // Its exit status.
    int RunToTheMap() {
        const fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "murmelvale";
        const std::string command = Format(
            "XDG_DATA_HOME='{0}' SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy timeout 300 '{1}' "
            "--quit-on-map 2>&1",
            home.string(), program.string());
        FILE* output = popen(command.c_str(), "r");
        for (char line[512]; std::fgets(line, sizeof line, output);) said += line;
        return WEXITSTATUS(pclose(output));
    }
};

TEST_F(Program, ReachesTheMapSavesAndEndsWell) {
    EXPECT_EQ(RunToTheMap(), 0) << said;
    EXPECT_THAT(said, testing::Not(testing::HasSubstr("error:")));
    EXPECT_TRUE(PreferenceStore(home / "murmelvale/player.db").Has("MP.CommonModelData"));
}

TEST_F(Program, ASecondCopyOnTheSameStoreSaysSoAndEnds) {
    fs::create_directory(home / "murmelvale");
    const FolderLock firstCopy(home / "murmelvale");
    EXPECT_EQ(RunToTheMap(), 1);
    EXPECT_THAT(said, testing::HasSubstr("another copy of the game is running"));
}
}  // namespace
