/*
 * Checks how Pictures finds sprites through the index files of atlases. The fixture writes pages
 * and an index into a temporary folder, starts listening to the log and then opens two asset
 * folders, of which the first is still empty. The tests look sprites up by addresses such as
 * Fruit[apple] and check their measures, what was logged and what is drawn. The last test needs
 * only the Canvas and checks pictures drawn much smaller than they are.
 */
#include <filesystem>
#include <fstream>

#include "Canvas.h"
#include "engine/draw/Pictures.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
// Two asset folders; the second one has an atlas with a red and a green sprite on two pages.
class PicturesTest : public Canvas {
protected:
    PicturesTest()
        : folder(std::filesystem::temp_directory_path() / ("pictures" + std::to_string(getpid()))) {
        std::filesystem::create_directories(folder / "b/atlas");
        for (auto [page, colour] : {std::pair{0, Red}, {1, Green}}) {
            Pixels pixels(32, 32);
            pixels.Fill(colour);
            pixels.Write(Path("b/atlas/Fruit-" + std::to_string(page) + ".png"));
        }
        // A line holds the name, page, place and size on it, four borders and a scale. The third
        // line ends too early, and the fourth reaches to 52 on a page of 32.
        Write("b/atlas/Fruit.txt",
              "apple 0 2 2 20 10 1 2 3 4 0.5\n"
              "lime 1 0 0 32 32 0 0 0 0 1\n"
              "broken 1 0 0\n"
              "outside 1 20 20 32 32 0 0 0 0 1\n");
        // Listening starts before Open, so that nothing logged while opening is missed.
        EngineLog::Heard().Add(
            On(owner, [this](LogLevel, std::string line) { log.push_back(line); }));
        Pictures::Open({Path("a"), Path("b")});
    }
    ~PicturesTest() override {
        Pictures::Close();
        std::filesystem::remove_all(folder);
    }
    std::string Path(const std::string& name) const { return (folder / name).string(); }
    void Write(const std::string& name, const std::string& text) const {
        std::ofstream(Path(name)) << text;
    }

    std::filesystem::path folder;
    std::vector<std::string> log;
    Living owner;
};
}  // namespace

TEST_F(PicturesTest, SpritesComeFromTheIndexOfTheirAtlas) {
    // Both bad lines are reported although this test asks for neither of them, since one lookup
    // reads the whole index.
    ExpectError("not a sprite: broken");
    ExpectError("outside its page: outside");
    const PicturePtr apple = Pictures::Find("Fruit[apple]");
    EXPECT_EQ(apple->part, (Rect{2, 2, 20, 10}));
    // The 20 by 10 pixels are divided by the scale of 0.5.
    EXPECT_EQ(apple->size, Vector2(40, 20));
    EXPECT_EQ(apple->borderLeft, 1);
    EXPECT_EQ(apple->borderBottom, 4);
    EXPECT_EQ(apple, Pictures::Find("Fruit[apple]"));
    AddImage({-100, 0}, {50, 50}).SetPicture(apple);
    AddImage({100, 0}, {50, 50}).SetPicture(Pictures::Find("Fruit[lime]"));
    Draw();
    EXPECT_TRUE(Near(At(-100, 0), Red));
    EXPECT_TRUE(Near(At(100, 0), Green));
}

TEST_F(PicturesTest, DamagedLinesAreNamedAndTheRestIsKept) {
    ExpectError("not a sprite: broken");
    ExpectError("outside its page: outside");
    EXPECT_TRUE(Pictures::Has("Fruit[lime]"));
    EXPECT_FALSE(Pictures::Has("Fruit[broken]"));
    EXPECT_FALSE(Pictures::Has("Fruit[outside]"));
    // Stops the test here if the count is wrong, since the next lines read both entries.
    ASSERT_EQ(log.size(), 2);
    EXPECT_NE(log[0].find("Fruit.txt:3"), std::string::npos);
    EXPECT_NE(log[1].find("Fruit.txt:4"), std::string::npos);
}

TEST_F(PicturesTest, AMissingPictureIsAPlateAndIsLoggedOnce) {
    ExpectError("not a sprite: broken");
    ExpectError("outside its page: outside");
    const PicturePtr missing = Pictures::Find("Fruit[pear]");
    ASSERT_TRUE(missing);
    // The second lookup gives the same plate, and the count below shows that it adds no line to
    // the log.
    EXPECT_EQ(missing, Pictures::Find("Fruit[pear]"));
    EXPECT_EQ(
        std::count_if(log.begin(), log.end(),
                      [](auto& line) { return line.find("Fruit[pear]") != std::string::npos; }),
        1);
    AddImage({0, 0}, {100, 100}).SetPicture(missing);
    Draw();
    // The wider tolerance makes this stricter: some channel must differ from the ground by more
    // than 0.2.
    EXPECT_FALSE(Near(At(0, 35), Ground, 0.2f));
}

TEST_F(PicturesTest, AnAtlasThatCameLaterIsFound) {
    // Asking first makes sure that an earlier miss does not hide the atlas after LookAgain.
    EXPECT_FALSE(Pictures::Has("Late[apple]"));
    std::filesystem::create_directories(folder / "a/atlas");
    std::filesystem::copy(folder / "b/atlas/Fruit-0.png", folder / "a/atlas/Late-0.png");
    Write("a/atlas/Late.txt", "apple 0 2 2 20 10 0 0 0 0 1\n");
    Pictures::LookAgain();
    EXPECT_TRUE(Pictures::Has("Late[apple]"));
}

TEST_F(PicturesTest, AddressesDoNotLeadOutOfTheFolder) {
    // A proper index and page lie where the first address would lead from b/atlas, so it is not
    // refused for want of a file.
    Write("secret.txt", "apple 0 0 0 8 8 0 0 0 0 1\n");
    std::filesystem::copy(folder / "b/atlas/Fruit-0.png", folder / "secret-0.png");
    for (auto* address :
         {"../../secret[apple]", "/etc/passwd[apple]", "Fruit", "[apple]", "Fruit[]", ""}) {
        EXPECT_FALSE(Pictures::Has(address)) << address;
        EXPECT_TRUE(Pictures::Find(address)) << address;
    }
}

TEST_F(Canvas, FineChequersDrawnSmallBecomeAnEvenTone) {
    // Without smaller copies every point would show one black or white pixel, at random.
    std::vector<std::vector<Colour>> rows(256, std::vector<Colour>(256));
    for (int y = 0; y < 256; ++y) {
        // The squares are two pixels wide: (0, 0) is black, (2, 0) white and (2, 2) black again.
        for (int x = 0; x < 256; ++x) rows[y][x] = (x / 2 + y / 2) % 2 ? White : Colour{0, 0, 0, 1};
    }
    AddImage({0, 0}, {80, 80}).SetPicture(Paint(rows, 1));
    Draw();
    // Steps of 7 meet the pattern at different places, so a lucky hit on one tone cannot pass.
    for (float x = -30; x < 30; x += 7)
        EXPECT_TRUE(Near(At(x, x / 2), {0.5f, 0.5f, 0.5f, 1}, 0.08f));
}
