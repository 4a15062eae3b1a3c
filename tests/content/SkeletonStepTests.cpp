/*
 * Compiles one skeleton with an unknown part in its clip and a part without a picture, then checks
 * the messages, the failure and the file that is written all the same.
 */
#include "tests/content/ContentFolder.h"

namespace {
using SkeletonStep = ContentFolder;
using Lines = std::vector<std::string>;

TEST_F(SkeletonStep, BringsFiguresAndTellsWhatIsWrongByLine) {
    Write("art/general.art", "atlas GeneralAtlas\nplate 32x32 = plate fill=white\n");
    Write("skeletons/box.skeleton",
          "part box GeneralAtlas[plate]\npart lid GeneralAtlas[lid]\n"
          "clip open 1\n  lidd turn 0=1\n");
    Lines lines = Compile();
    // Other steps may report on the same folder; only lines about skeletons are compared, in their
    // order.
    std::erase_if(lines,
                  [](const std::string& line) { return !line.starts_with("content/skeletons/"); });
    EXPECT_EQ(
        lines,
        (Lines{
            "content/skeletons/box.skeleton:4: there is no part lidd above this line",
            "content/skeletons/box.skeleton:2: warning: there is no picture GeneralAtlas[lid]"}));
    EXPECT_FALSE(succeeded);
    EXPECT_TRUE(std::filesystem::exists(Asset("skeleton/box.skeleton")));
}
}  // namespace
