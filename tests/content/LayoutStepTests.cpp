/*
 * Writes small layouts into a content folder, compiles them and compares the complaints. Other
 * steps of the compiler report into the same list, so a test first picks out the lines on layouts
 * or looks for one phrase.
 */
#include "tests/content/ContentFolder.h"

namespace {
using LayoutStep = ContentFolder;
using Lines = std::vector<std::string>;

// A missing picture is a warning, while a wrong value or an unknown attribute is an error and
// makes the compilation fail. The order of the lines is compared, too. The asset lies directly in
// layout, without the packs folder of its source.
TEST_F(LayoutStep, ChecksLayoutsAgainstTheGamesClassesAndPictures) {
    Write("art/general.art", "atlas GeneralAtlas\nplate 32x32 = plate fill=white\n");
    Write("layouts/styles.xml", "<styles>\n<Text font='big'/>\n</styles>");
    Write("layouts/packs/GiftPopUp.xml",
          "<Node>\n<Image picture='GeneralAtlas[plate]'/>\n<Image picture='GeneralAtlas[plaid]'/>\n"
          "<Text name='a'/><Text name='b' colr='#ffffff'/></Node>");
    Lines lines = Compile();
    std::erase_if(lines,
                  [](const std::string& line) { return !line.starts_with("content/layouts/"); });
    EXPECT_EQ(lines, (Lines{"content/layouts/packs/GiftPopUp.xml:3: warning: there is no picture "
                            "GeneralAtlas[plaid]",
                            "content/layouts/styles.xml:2: font=\"big\" is not possible here",
                            "content/layouts/packs/GiftPopUp.xml:4: Text has no \"colr\""}));
    EXPECT_FALSE(succeeded);
    EXPECT_TRUE(std::filesystem::exists(Asset("layout/GiftPopUp.xml"))) << "what is sound is shown";
}

// The style has a child called guides, so two of them are a fault. Two called own are none, as the
// style has no such child, and a single back is fine as well.
TEST_F(LayoutStep, SeveralChildrenOfANameThatTheirStyleHasAreAFault) {
    Write("layouts/styles.xml",
          "<styles><rules><Node name='guides'/><Node name='back'/></rules></styles>");
    Write("layouts/GiftPopUp.xml",
          "<Node style='rules'>\n<Node name='guides'/>\n<Node name='guides'/>\n"
          "<Node name='back'/>\n<Node name='own'/><Node name='own'/></Node>");
    const Lines lines = Compile();
    EXPECT_FALSE(succeeded);
    EXPECT_EQ(
        std::ranges::count_if(
            lines, [](const std::string& line) { return line.find("a style has") != line.npos; }),
        1);
}

// One line names all screens without a layout. The two names can be told apart by a plain search,
// since neither contains the other.
TEST_F(LayoutStep, TheCheckNamesTheScreensThatAreGenerated) {
    Write("layouts/GeneralConfirmPopup.xml", "<GeneralConfirmPopup/>");
    Lines lines = Compile(true);
    std::erase_if(lines, [](const std::string& line) {
        return line.find("have no layout") == std::string::npos;
    });
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_NE(lines[0].find("GeneralConfirmCancelPopup"), std::string::npos);
    EXPECT_EQ(lines[0].find("GeneralConfirmPopup"), std::string::npos);
}
}  // namespace
