/*
 * Tests how boxes are packed onto pages and what the drawn pictures look like. The Packing cases
 * call the packer alone on lists of boxes, while the Atlas tests write art sources, compile them
 * and read pixels back from the PNG files. The first sprite of an atlas begins at 2, 2 because of
 * the padding, so a point of that sprite lies 2 further right and down on its page. Offsets in the
 * art sources count from the middle of the sprite, with y going up, while pixels count down from
 * the top.
 */
#include <png.h>

#include <random>
#include <sstream>

#include "ContentFolder.h"
#include "tools/content/pictures/AtlasPacker.h"

using content::Box;
using content::Page;

namespace {

// One case of Packing. The name becomes part of the test's name, so it has to be made of letters,
// digits or underscores.
struct Pack {
    const char* name;
    std::vector<Box> boxes;
};

// Both limits can occur: 5 to 90 is 5 plus a remainder of 0 to 85. The fixed seed and the plain
// remainder give the same boxes with any standard library, which its distributions do not promise.
std::vector<Box> Mixed(int count, int smallest, int largest) {
    std::mt19937 random(5);
    std::vector<Box> boxes;
    for (int i = 0; i < count; ++i) {
        const auto side = [&] {
            return smallest + int(random() % unsigned(largest - smallest + 1));
        };
        // Braces fix the order of the two calls, so width and height do not trade places between
        // compilers.
        boxes.push_back({side(), side()});
    }
    return boxes;
}

class Packing : public testing::TestWithParam<Pack> {};

TEST_P(Packing, KeepsBoxesApartAndInside) {
    constexpr int PAGE = 512, PADDING = 2;
    std::vector<Box> boxes = GetParam().boxes;
    const std::vector<Page> pages = content::PackBoxes(boxes, PAGE, PADDING);
    double used = 0, whole = 0;
    for (const Page& page : pages) whole += double(page.width) * page.height;
    for (std::size_t i = 0; i < boxes.size(); ++i) {
        const Box& a = boxes[i];
        // Has to stop the test, as the page number is an index in the lines below.
        ASSERT_LT(a.page, int(pages.size()));
        EXPECT_GE(std::min(a.x, a.y), PADDING);
        EXPECT_LE(a.x + a.width + PADDING, pages[a.page].width);
        EXPECT_LE(a.y + a.height + PADDING, pages[a.page].height);
        used += double(a.width + 2 * PADDING) * (a.height + 2 * PADDING);
        for (std::size_t j = 0; j < i; ++j) {
            const Box& b = boxes[j];
            // Each box brings its own padding, so 4 pixels lie between neighbours: after a box at
            // x 2 with width 100, the next one in that row may begin at 106. One free direction is
            // enough.
            const bool apart = a.page != b.page || a.x + a.width + 2 * PADDING <= b.x ||
                               b.x + b.width + 2 * PADDING <= a.x ||
                               a.y + a.height + 2 * PADDING <= b.y ||
                               b.y + b.height + 2 * PADDING <= a.y;
            ASSERT_TRUE(apart) << i << " and " << j;
        }
    }
    // Padding counts as used, and more than half of all page area has to be. This also makes pages
    // shrink to their content: the single box of 7 by 300 uses 11 by 304, far below half of a page
    // of 512 by 512.
    EXPECT_GT(used, whole * 0.5);
}

// A box of 512 by 512 belongs to the large ones, since its padding makes it 516. Such boxes have
// to get a page that is larger than the usual size.
INSTANTIATE_TEST_SUITE_P(
    Boxes, Packing,
    testing::Values(Pack{"Alike", std::vector<Box>(60, {100, 100})},
                    Pack{"Mixed", Mixed(300, 5, 90)}, Pack{"ManyPages", Mixed(60, 150, 300)},
                    Pack{"LargerThanAPage", {{900, 40}, {30, 30}, {40, 1200}, {512, 512}}},
                    Pack{"One", {{7, 300}}}),
    [](const auto& info) { return info.param.name; });

class Atlas : public ContentFolder {
protected:
    struct Pixel {
        int r, g, b, a;
        bool operator==(const Pixel&) const = default;
    };
    // A pixel of a page, as the game reads it.
    Pixel At(const std::string& page, int x, int y) {
        png_image image{};
        // libpng refuses to read into an image whose version is not set.
        image.version = PNG_IMAGE_VERSION;
        if (!png_image_begin_read_from_file(&image, Asset(page).c_str()))
            throw std::runtime_error(page);
        // Has to be set before the size of the buffer is asked for, which depends on it. It gives
        // four bytes for a pixel, in the order that the result is read in.
        image.format = PNG_FORMAT_RGBA;
        std::vector<png_byte> bytes(PNG_IMAGE_SIZE(image));
        png_image_finish_read(&image, nullptr, bytes.data(), 0, nullptr);
        // Rows follow each other without gaps: on a page 24 wide, the pixel 12, 1 begins at byte
        // (24 + 12) * 4 = 144. The point has to lie on the page, as nothing checks it.
        const png_byte* at = &bytes[(std::size_t(y) * image.width + x) * 4];
        return {at[0], at[1], at[2], at[3]};
    }
};

// The scale of 2 turns 20x10 into 40 20 and the borders 3,4,1,2 into 6 8 2 4. The 2 2 before the
// size is the corner of the sprite, just inside the padding.
TEST_F(Atlas, ListsSpritesWithBordersInPixels) {
    Write("art/a.art", "atlas A scale=2\nx 20x10 border=3,4,1,2 = plate fill=red radius=0\n");
    Compile();
    EXPECT_EQ(content::ReadWhole(Asset("atlas/A.txt")), "x 0 2 2 40 20 6 8 2 4 2\n");
}

// Scaled drawing mixes neighbours: seams show where transparent pixels have no colour, and between
// squares whose edges fade.
TEST_F(Atlas, GoesOnBeyondTheEdgesOfShapesAndSprites) {
    // The sprite covers 2 to 21 on the page, and the shape in its middle covers 7 to 16 across and
    // the full height. Half of 255 is rounded up to 128.
    Write("art/a.art", "atlas A\nx 20x20 = plate fill=red@50 radius=0 size=10x20\n");
    Compile();
    EXPECT_EQ(At("atlas/A-0.png", 12, 12), (Pixel{255, 0, 0, 128}));  // plain alpha
    EXPECT_EQ(At("atlas/A-0.png", 5, 12), (Pixel{255, 0, 0, 0}));     // beside the shape
    EXPECT_EQ(At("atlas/A-0.png", 12, 0), (Pixel{255, 0, 0, 128}));   // above the sprite
}

// The shape covers 12 to 51 on the page, so 13 and 50 lie just inside its edges. Pure red has no
// green, so green at the upper left can only come from the light, and a loss of red at the lower
// right from the shade.
TEST_F(Atlas, ReliefLightsTheUpperLeftEdgeOfAFlatShapeAndShadesTheLowerRight) {
    Write("art/a.art", "atlas A relief=8\nx 60x60 = plate fill=red radius=0 size=40x40\n");
    Compile();
    const Pixel lit = At("atlas/A-0.png", 13, 13), flat = At("atlas/A-0.png", 32, 32),
                shaded = At("atlas/A-0.png", 50, 50);
    EXPECT_EQ(flat, (Pixel{255, 0, 0, 255}));
    EXPECT_GT(lit.g, 20);
    EXPECT_LT(shaded.r, 235);
    EXPECT_EQ(At("atlas/A-0.png", 5, 5).a, 0);  // no shadow was asked for
}

// The bar shows 40x20 of its 100x100. At 80% its visible part becomes 80 wide and so 40 high, and
// stand=-40 puts its foot 40 below the middle. It thus covers 10 to 90 across and 50 to 90 down,
// wherever it lay in its own sprite.
TEST_F(Atlas, WhatStandsIsMeasuredByWhatOneSeesOfIt) {
    Write("art/a.art",
          "atlas Parts parts\nbar 100x100 = plate fill=red radius=0 size=40x20 at=20,30\n"
          "atlas A\nx 100x100 = sprite Parts[bar] size=80% stand=-40\n");
    Compile();
    EXPECT_TRUE(succeeded);
    const auto alpha = [&](int x, int y) { return At("atlas/A-0.png", x + 2, y + 2).a; };
    for (const int x : {13, 50, 86}) {
        EXPECT_EQ(alpha(x, 86), 255) << x;
        EXPECT_EQ(alpha(x, 54), 255) << x;
        EXPECT_EQ(alpha(x, 46), 0) << x;
        EXPECT_EQ(alpha(x, 94), 0) << x;
    }
    EXPECT_EQ(alpha(6, 70), 0);
    EXPECT_EQ(alpha(94, 70), 0);
    // An atlas marked as parts serves other atlases and is not written out.
    EXPECT_FALSE(std::filesystem::exists(Asset("atlas/Parts.txt")));
}

// Shapes have options of their own, which must mean nothing to the layer that draws them.
TEST_F(Atlas, AHillFillsItsBoxWhereverItsFootLies) {
    // The box is 40 high and its middle lies 30 below that of the sprite, so it covers 60 to 100.
    // The points checked are 97 and 64 inside, and 54 above it.
    Write("art/a.art",
          "atlas A\nx 100x100 = hill fill=red low=red foot=70% size=100x40 at=0,-30\n");
    Compile();
    EXPECT_EQ(At("atlas/A-0.png", 52, 99).a, 255);
    EXPECT_EQ(At("atlas/A-0.png", 52, 66).a, 255);
    EXPECT_EQ(At("atlas/A-0.png", 52, 56).a, 0);
}

// A smaller copy has the edge between the two within a pixel.
TEST_F(Atlas, NoSkyShowsBetweenAHillAndTheMeadowBelowIt) {
    // The red hill ends and the red meadow begins at 50 of 100. At three quarters that is 37.5, or
    // 39.5 on the page, in the middle of a pixel row. The plate behind them is white, so any green
    // in these rows is the plate shining through.
    Write("art/a.art",
          "atlas Parts parts\nland 100x100 = plate fill=white radius=0 size=100x100"
          " + hill fill=red low=red foot=0% size=100x30 at=0,15"
          " + fade colours=red size=100x50 at=0,-25\n"
          "atlas A\nx 75x75 = sprite Parts[land] size=75x75\n");
    Compile();
    for (int y = 36; y < 44; ++y) EXPECT_EQ(At("atlas/A-0.png", 40, y).g, 0) << y;
}

TEST_F(Atlas, AChainHasASpriteForEachThingAndNamesTheLineOfAMissingGround) {
    const std::string ground =
        "atlas GroundAtlas parts\nrays = plate\nprize = plate\nhay = plate\n";
    Write("art/a.art", ground + "hay-rich = plate\natlas A\nchain Farm on=hay = cow horse llama\n");
    EXPECT_EQ(Compile().size(), 1u);  // the icons are not installed
    std::istringstream index(content::ReadWhole(Asset("atlas/A.txt")));
    std::string names;
    for (std::string line; std::getline(index, line);)
        names += line.substr(0, line.find(' ')) + " ";
    EXPECT_EQ(names, "Farm_1 Farm_2 Farm_3 ");

    Write("art/a.art", ground + "atlas A\nchain Farm on=hay = cow horse llama\n");
    EXPECT_GT(std::ranges::count(
                  Compile(), "content/art/a.art:6: there is no sprite \"GroundAtlas[hay-rich]\""),
              0);
}

// A sprite A_0_n shows a spot before step n, and A_1_n after it. The left half waits for step 10
// and the right one for step 2, so After9 still has the old left half. Compared as text, 10 would
// come before 2 and the pictures would differ. The picture without a suffix shows all steps done.
TEST_F(Atlas, AnAreaIsAlsoDrawnAsItIsBeforeEachStep) {
    Write("art/a.art",
          "atlas A size=10x10\n"
          "A_0_2 = plate fill=red radius=0\nA_1_2 = plate fill=white radius=0\n"
          "A_0_10 = plate fill=red radius=0\nA_1_10 = plate fill=white radius=0\n"
          "picture Area 20x10 steps=11 = sprite A[A_1_10] at=-5,0 + sprite A[A_1_2] at=5,0\n");
    Compile();
    const Pixel before{255, 0, 0, 255}, after{255, 255, 255, 255};
    const auto shows = [&](const std::string& state, const Pixel& tenth, const Pixel& second) {
        EXPECT_EQ(At("picture/Area" + state + ".png", 5, 5), tenth) << state;
        EXPECT_EQ(At("picture/Area" + state + ".png", 15, 5), second) << state;
    };
    shows("_After0", before, before);
    shows("_After2", before, after);
    shows("_After9", before, after);
    shows("_After10", after, after);
    shows("", after, after);
}

// Three icons are missing, yet there is one line, and it does not make the compilation fail.
TEST_F(Atlas, DrawsPlaceholdersWithOneWarningWhenTheIconsAreNotInstalled) {
    Write("art/a.art", "atlas A\nx = icon tulip\ny = icon rose + badge star\n");
    const auto lines = Compile();
    EXPECT_TRUE(succeeded);
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_NE(lines[0].find("npm install"), std::string::npos);
    EXPECT_EQ(At("atlas/A-0.png", 50, 20).a, 255);
}

// Each sprite has an atlas of its own, so all three lie at the same place on their pages and one
// point can be compared. The files of the two flower levels have to differ although their colour
// is the same there.
TEST_F(Atlas, PlaceholdersTellChainsByColourAndLevelsByTheirNumber) {
    Write("art/a.art",
          "atlas A\nFlowerMaker_1 100x100 = icon tulip\n"
          "atlas B\nFlowerMaker_2 100x100 = icon rose size=30% + badge star\n"
          "atlas C\nFruitMaker_1 100x100 = icon lemon\n");
    Compile();
    EXPECT_EQ(At("atlas/A-0.png", 18, 40), At("atlas/B-0.png", 18, 40));
    EXPECT_NE(At("atlas/A-0.png", 18, 40), At("atlas/C-0.png", 18, 40));
    EXPECT_NE(content::ReadWhole(Asset("atlas/A-0.png")),
              content::ReadWhole(Asset("atlas/B-0.png")));
}

TEST_F(Atlas, AFaultIsSaidOnceThoughOtherSpritesUseItsSprite) {
    Write("art/a.art", "atlas A\nx = plate size=big\ny = sprite A[x]\n");
    EXPECT_EQ(std::ranges::count(Compile(), "content/art/a.art:2: \"size=big\" is not a number"),
              1);
}

}  // namespace
