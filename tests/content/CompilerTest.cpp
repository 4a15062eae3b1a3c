/*
 * Runs the content compiler on small recipes written into a folder and checks what it reports and
 * which assets it leaves behind. The fault tests write one bad recipe each and expect a single
 * line with file and line number. The incremental tests compile several times in the same folder,
 * so each step builds on the state left by the one before. The outcome in succeeded belongs to the
 * latest Compile and has to be read before the next.
 */
#include "ContentFolder.h"

using Lines = std::vector<std::string>;

namespace {

struct Fault {
    // Becomes the name of the test, so it has to be unique and made of letters and digits.
    const char* name;
    const char* file;
    const char* text;
    const char* said;  // the beginning of the only line
};

class FaultyRecipe : public ContentFolder, public testing::WithParamInterface<Fault> {};

TEST_P(FaultyRecipe, IsNamedWithFileAndLine) {
    Write(GetParam().file, GetParam().text);
    // Checking and real compiling have to report the fault alike.
    for (bool checkOnly : {true, false}) {
        Lines lines = Compile(checkOnly);
        // Notes name no file.
        std::erase_if(lines, [](const std::string& line) {
            // Keeps only lines that start with a content file and are no warnings.
            return !line.starts_with("content/") || line.find("warning") != line.npos;
        });
        EXPECT_FALSE(succeeded);
        // Stops here unless there is exactly one line, as lines[0] is read next.
        ASSERT_EQ(lines.size(), 1u) << testing::PrintToString(lines);
        EXPECT_TRUE(lines[0].starts_with(GetParam().said)) << lines[0];
    }
}

INSTANTIATE_TEST_SUITE_P(
    Recipes, FaultyRecipe,
    testing::Values(Fault{"Shape", "art/a.art", "atlas A\n\nx = blob\n",
                          "content/art/a.art:3: there is no shape \"blob\""},
                    Fault{"Option", "art/a.art", "atlas A\nx = plate raduis=3\n",
                          "content/art/a.art:2: \"raduis\" means nothing here"},
                    Fault{"Number", "art/a.art", "atlas A\nx = plate radius=wide\n",
                          "content/art/a.art:2: \"radius=wide\" is not a number"},
                    Fault{"Colour", "art/a.art", "atlas A\nx = plate fill=mauve rim=red edge=red\n",
                          "content/art/a.art:2: the palette has no colour \"mauve\""},
                    Fault{"Twice", "art/a.art", "atlas A\nx = plate\nx = plate\n",
                          "content/art/a.art:3: \"x\" is already drawn at content/art/a.art:2"},
                    Fault{"Border", "art/a.art", "atlas A\nx 20x20 border=11 = plate\n",
                          "content/art/a.art:2: the borders of \"x\" are larger"},
                    Fault{"PartOfItself", "art/a.art", "atlas A size=8\nx = sprite A[x]\n",
                          "content/art/a.art:2: \"x\" is a part of itself"},
                    Fault{"Continued", "art/a.art", "atlas A\nx = plate\n  + sprite B[y]\n",
                          "content/art/a.art:2: there is no sprite \"B[y]\""},
                    Fault{"AtlasName", "art/a.art", "atlas ../../A\nx = plate\n",
                          "content/art/a.art:1: \"../../A\" is no name for an atlas"},
                    Fault{"SoundName", "sound/a.sound", "../step = tone 440\n",
                          "content/sound/a.sound:1: \"../step\" is no name for a sound"},
                    Fault{"Layer", "sound/a.sound", "# steps\nstep = click\n",
                          "content/sound/a.sound:2: a sound is made of"},
                    Fault{"Note", "sound/a.sound", "step = notes C5,H5\n",
                          "content/sound/a.sound:1: \"H5\" is not a note"},
                    Fault{"Bars", "sound/a.music",
                          "a = | C5 |\nb = | C4 | C4 |\nc = | C3 | C3 | C3 |\nbell : b\nharp : c\n",
                          "content/sound/a.music:4: this voice has 2 bars"},
                    Fault{"Weight", "fonts.txt", "Baloo2 heavy a.ttf\n",
                          "content/fonts.txt:1: a font is"}),
    [](const auto& info) { return info.param.name; });

class Incremental : public ContentFolder {};

TEST_F(Incremental, OnlyWhatChangedIsMadeAnew) {
    Write("art/a.art",
          "atlas A\nx = plate\natlas B\ny = plate fill=red\natlas UsesB\nz = sprite B[y]\n");
    Write("sound/a.sound", "step = tone 440\n");
    Compile();
    ASSERT_TRUE(succeeded);
    // Results are gathered in this order, so the expected lists below have to follow it.
    const Lines all = {"atlas/A.txt", "atlas/B.txt", "atlas/UsesB.txt", "sound/step.ogg"};
    // Makes all assets look old, compiles, and returns those that are new again. What the compiler
    // leaves alone stays old.
    const auto madeAnew = [&] {
        for (const auto& name : all) Age(name);
        Compile();
        Lines made;
        for (const auto& name : all) {
            if (IsNew(name)) made.push_back(name);
        }
        return made;
    };
    // Nothing was written since the last compile, so nothing may be made.
    EXPECT_EQ(madeAnew(), Lines());
    // A sprite is also a part of others, wherever they are drawn.
    Write("art/a.art",
          "atlas A\nx = plate\natlas B\ny = plate fill=dark\natlas UsesB\nz = sprite B[y]\n");
    // Only the fill of y changed. UsesB follows because z is drawn from B[y], though its own line
    // is the same; A and the sound stay.
    EXPECT_EQ(madeAnew(), Lines({"atlas/B.txt", "atlas/UsesB.txt"}));
    // The defaults of an atlas count, though the sprite's own line stays.
    Write(
        "art/a.art",
        "atlas A size=50\nx = plate\natlas B\ny = plate fill=dark\natlas UsesB\nz = sprite B[y]\n");
    EXPECT_EQ(madeAnew(), Lines({"atlas/A.txt"}));
}

TEST_F(Incremental, LostAssetsComeBackAndForgottenOnesGo) {
    Write("art/a.art", "atlas A\nx = plate\n");
    Write("art/b.art", "atlas B\nx = plate\n");
    Compile();
    // The recipe of A is untouched, so the compiler has to notice the missing file itself.
    std::filesystem::remove(Asset("atlas/A-0.png"));
    // Taking away a recipe takes its assets along at the next compile.
    Remove("art/b.art");
    Compile();
    EXPECT_TRUE(std::filesystem::exists(Asset("atlas/A-0.png")));
    EXPECT_FALSE(std::filesystem::exists(Asset("atlas/B-0.png")));
}

TEST_F(Incremental, AFaultIsSaidUntilItIsMendedAndLeavesGoodAssetsAlone) {
    Write("art/a.art", "atlas A\nx = plate\n");
    Write("art/b.art", "atlas B\nx = plate\n");
    Compile();
    // "plat" is no shape, so this compile fails, while b.art loses its sprites in the same step.
    Write("art/a.art", "atlas A\nx = plat\n");
    Write("art/b.art", "");
    // Both runs must say the same: a fault is not forgotten because the recipe has not changed
    // since it was last reported.
    EXPECT_EQ(Compile(), Compile());
    EXPECT_FALSE(succeeded);
    // B has no recipe any more, but its assets stay as long as the compile fails.
    EXPECT_TRUE(std::filesystem::exists(Asset("atlas/B.txt")));
    Write("art/a.art", "atlas A\nx = plate\n");
    Compile();
    EXPECT_TRUE(succeeded);
}

TEST_F(Incremental, CheckingWritesNothing) {
    Write("art/a.art", "atlas A\nx = plate\n");
    Write("sound/a.sound", "step = tone 440\n");
    // True asks for a check only. The folder has never been compiled before, so even an empty
    // assets directory would show that something was written.
    Compile(true);
    EXPECT_TRUE(succeeded);
    EXPECT_FALSE(std::filesystem::exists(root / "assets"));
}

}  // namespace
