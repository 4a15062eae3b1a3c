/*
 * Compiles text files by language, looks terms up in the compiled assets and checks the messages
 * for faulty files. General and shop texts end up together in DefaultLanguageData, those of a
 * chapter in an asset of their own, so a story isn't found in the former.
 */
#include <gmock/gmock.h>

#include "services/language/TranslationSource.h"
#include "tests/content/ContentFolder.h"

namespace {
using testing::Contains;
using testing::HasSubstr;

struct TextStep : ContentFolder {
    std::string Find(const std::string& asset, const std::string& term, Language language) const {
        const TranslationSource source(content::ReadWhole(Asset(asset + ".bytes")));
        const std::string* text = source.Find(term, language);
        // Missing and empty must stay apart: UI.Silent is written without a text and gives an
        // empty one in English, but none in German.
        return text ? *text : "none";
    }
};

TEST_F(TextStep, GathersTheFilesOfALanguageAndKeepsStoriesApart) {
    // UI.Hello splits at its first equals sign, so the second stays in the text, and the written
    // backslash and n become a line break.
    Write("texts/English/General.txt", "# greetings\nUI.Hello = Hello,\\nyou = all\nUI.Silent =\n");
    Write("texts/English/Shop.txt", "Settings.Log out from Google? = Sure?\n");
    Write("texts/English/Chapter3.txt", "Story.1 = Once upon a time\n");
    Write("texts/German/General.txt", "UI.Hello = Hallo\n");
    Compile();
    EXPECT_TRUE(succeeded);
    EXPECT_EQ(Find("DefaultLanguageData", "UI.Hello", Language::English), "Hello,\nyou = all");
    EXPECT_EQ(Find("DefaultLanguageData", "UI.Silent", Language::English), "");
    EXPECT_EQ(Find("DefaultLanguageData", "UI.Hello", Language::German), "Hallo");
    EXPECT_EQ(Find("DefaultLanguageData", "UI.Silent", Language::German), "none");
    EXPECT_EQ(Find("DefaultLanguageData", "Settings.Log out from Google?", Language::English),
              "Sure?");
    EXPECT_EQ(Find("DefaultLanguageData", "Story.1", Language::English), "none");
    EXPECT_EQ(Find("Chapter3LD", "Story.1", Language::English), "Once upon a time");
}

struct Fault {
    const char* file;
    const char* text;
    const char* message;
};
// TextStep is a test fixture already; TestWithParam would bring in a second testing::Test base.
struct TextFaults : TextStep, testing::WithParamInterface<Fault> {};

TEST_P(TextFaults, AreNamedWithTheirPlace) {
    // Each case adds its file to this one, so its terms can repeat these, differ from them or
    // leave one out.
    Write("texts/English/General.txt", "UI.Left = {0} left\nUI.Other = Other\n");
    Write(GetParam().file, GetParam().text);
    EXPECT_THAT(Compile(), Contains(HasSubstr(GetParam().message)));
}

INSTANTIATE_TEST_SUITE_P(
    Texts, TextFaults,
    testing::Values(
        Fault{"texts/English/More.txt", "\nUI.Left = again",
              "English/More.txt:2: UI.Left has a text"},
        Fault{"texts/English/More.txt", "UI.Left", "More.txt:1: a text is written as TERM = text"},
        Fault{"texts/Klingon/More.txt", "UI.Left = x", "texts/Klingon: there is no language"},
        Fault{"texts/German/More.txt", "UI.Left = {1} übrig",
              "More.txt:1: UI.Left has other places"},
        Fault{"texts/German/More.txt", "UI.Left = {0} übrig", "German lacks 1 texts: UI.Other"},
        Fault{"layouts/AMenu.xml", "<Node>\n<Text term=\"UI.Gone\"/></Node>",
              "layouts/AMenu.xml:2: warning: there is no text for UI.Gone"}));
}  // namespace
