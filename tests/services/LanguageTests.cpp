/*
 * Checks how texts are found, filled and written in each language, and how the first language is
 * chosen. The fixture writes a small table of English and German texts as the game's own binary
 * asset and then starts the services on it. German lacks most of the terms and Russian has none,
 * so many tests are about what stands in for a missing text. Tests that pretend a device language
 * take it back at the end, because it is shared by the whole process.
 */
#include <unistd.h>

#include <fstream>

#include "engine/assets/Assets.h"
#include "engine/data/RecordBinary.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/services/local/Sheet.h"
#include "services/language/LocalizedText.h"
#include "services/language/NumberText.h"
#include "services/language/Phrasing.h"
#include "services/language/TranslationSource.h"
#include "tests/services/ServicesTest.h"

namespace {
struct LanguageTest : ServicesTest {
    LanguageTest() {
        // The process number keeps test programs that run side by side out of each other's files.
        assets = std::filesystem::temp_directory_path() / ("texts" + std::to_string(getpid()));
        std::filesystem::create_directories(assets);
        Write("DefaultLanguageData", {{{Language::English,
                                        {{"Hello", "Hello"},
                                         {"Days", "{0} of {1} days[i2p_One]One day"},
                                         {"Named", "{[CURRENT]}/{[TOTAL]} ({[CURRENT]})"},
                                         {"Broken", "{5}"},
                                         {"Silent", ""}}},
                                       {Language::German, {{"Hello", "Hallo"}}}}});
        Start();
        // Chosen before Init, so the tests begin in English whatever the device speaks.
        GameManager::Localization->SetLanguage(Language::English);
        GameManager::Localization->Init();
    }
    void Write(const std::string& name, const LanguageSourceData& data) const {
        // The stream is a temporary and closes at the end of the statement, so the file is
        // complete when the function returns.
        std::ofstream(assets / (name + ".bytes"), std::ios::binary) << RecordBinary::Write(data);
    }
    static LocalizationComponent& Texts() { return *GameManager::Localization; }
};

TEST_F(LanguageTest, WhatIsMissingNeverShowsNothing) {
    Texts().SetLanguage(Language::German);
    EXPECT_EQ(Texts().GetString("Hello"), "Hallo");
    // The search goes from German to English and then to the term itself. A text that exists but
    // is empty ends the search and stays empty.
    EXPECT_EQ(Texts().GetString("Days", {"1"}), "One day") << "the English text stands in";
    EXPECT_EQ(Texts().GetString("No such term"), "No such term");
    EXPECT_EQ(Texts().GetString("Silent"), "") << "empty on purpose";
}

TEST_F(LanguageTest, EnglishScreensOfThePlatformAreTranslatedWhereTheyCanBe) {
    Texts().SetLanguage(Language::German);
    EXPECT_EQ(Sheet::translate("Hello"), "Hallo");
    // Unlike GetString, this never gives an empty text: a platform screen keeps its English words.
    EXPECT_EQ(Sheet::translate("Silent"), "Silent");
}

TEST_F(LanguageTest, ATextThatStandsInKeepsItsOwnPlurals) {
    Texts().SetLanguage(Language::Russian);
    // In Russian 21 takes the form for one, as the plural test below shows. The words are English
    // here, so English rules apply and 21 is a plural.
    EXPECT_EQ(Texts().GetString("Days", {"21", "30"}), "21 of 30 days");
}

TEST_F(LanguageTest, PutsArgumentsInTheirPlaces) {
    EXPECT_EQ(Texts().GetString("Days", {"3", "7"}), "3 of 7 days");
    // Named places are numbered as they first appear: CURRENT takes the first argument, TOTAL the
    // second, and the repeated CURRENT the first again.
    EXPECT_EQ(Texts().GetString("Named", {"3", "7"}), "3/7 (3)");
    EXPECT_THAT(Texts().GetString("Broken", {"3"}), testing::StartsWith("<Error>Broken,{5},"));
    // Doubled braces stand for one brace each, and the pair inside is filled with the argument.
    EXPECT_EQ(Phrasing::Fill("{{{0}}}", {"a"}), "{a}");
}

TEST_F(LanguageTest, NumbersAreWrittenAsTheLanguageDoes) {
    EXPECT_EQ(PercentText(2 / 7.0, 2), "28.57%");
    EXPECT_EQ(PercentText(2 / 7.0), "29%");
    EXPECT_EQ(PercentText("80%"), "80%");
    EXPECT_EQ(DecimalText(5.5, 2), "5.50");
    Texts().SetLanguage(Language::German);
    // German puts a comma in the number and a space that cannot break before the sign. The sign is
    // also set apart in a percentage that arrives as finished text.
    EXPECT_EQ(PercentText(2 / 7.0, 2), "28,57\u00A0%");
    EXPECT_EQ(PercentText("80%"), "80\u00A0%");
    EXPECT_EQ(DecimalText(5.5, 2), "5,50");
    Texts().SetLanguage(Language::Russian);
    // With no Russian texts loaded the words around it would be English, so the number is written
    // the English way too.
    EXPECT_EQ(PercentText(1, 2), "100.00%") << "among English texts";
}

TEST_F(LanguageTest, ATextFollowsTheLanguageOnceItIsSeen) {
    auto& object = SceneObject::Create("title");
    auto& text = object.Add<LocalizedText>();
    text.SetTerm("Hello");
    text.SetParameterValue("1", "a");
    object.SetActive(false);
    Texts().SetLanguage(Language::German);
    // The frames give an update its chance, yet a hidden text keeps its old words. It catches up
    // at the moment it is activated, without a frame in between, so the old language is never
    // seen.
    Frame();
    Frame();
    EXPECT_EQ(text.Target().GetText(), "Hello");
    object.SetActive(true);
    EXPECT_EQ(text.Target().GetText(), "Hallo");
    Texts().SetLanguage(Language::English);
    Frame();
    Frame();
    EXPECT_EQ(text.Target().GetText(), "Hello");
}

TEST_F(LanguageTest, AFailedChapterIsTriedAgain) {
    // The chapter's file does not exist yet. Despite the name, a failed attempt must not count as
    // the one load, or the second call below would do nothing.
    Texts().LoadChapterStoryTermOnce(2);
    Frame();
    Frame();
    EXPECT_EQ(Texts().GetString("Story.1"), "Story.1");
    Write("Chapter2LD", {{{Language::English, {{"Story.1", "Once upon a time"}}}}});
    // The assets are opened again so that the new file is found.
    Assets::Open(assets.string(), "");  // it has been downloaded meanwhile
    Texts().LoadChapterStoryTermOnce(2);
    Frame();
    Frame();
    EXPECT_EQ(Texts().GetString("Story.1"), "Once upon a time");
}

struct Start {
    const char* saved;
    const char* device;
    Language language;
};
struct StartTest : testing::TestWithParam<Start> {};

TEST_P(StartTest, FirstLanguageIsTheDevicesIfTheGameHasIt) {
    // A saved language that the game offers wins over the device. A saved one that it does not
    // offer, or that is no language, leads to English and not to the German of the device.
    Device::PretendLanguage(GetParam().device);
    EXPECT_EQ(LocalizationComponent::ChooseLanguage(GetParam().saved), GetParam().language);
    Device::StopPretending();
}

INSTANTIATE_TEST_SUITE_P(Languages, StartTest,
                         testing::Values(Start{"", "de", Language::German},
                                         Start{"", "zh-Hant", Language::ChineseTraditional},
                                         Start{"", "hi", Language::English},
                                         Start{"French", "de", Language::French},
                                         Start{"Thai", "de", Language::English},
                                         Start{"Klingon", "de", Language::English}));

TEST(DeviceLanguage, IsNamedAlsoWhenTheGameDoesNotHaveIt) {
    // Polish is named here although the choice of the game's language is another matter. Codes
    // that are not known, and an empty one, give Unspecified.
    const std::pair<const char*, Language> cases[] = {
        {"pl", Language::Polish},      {"nb", Language::Norwegian},
        {"de", Language::German},      {"sr", Language::SerboCroatian},
        {"hi", Language::Unspecified}, {"", Language::Unspecified}};
    for (const auto& [code, language] : cases) {
        Device::PretendLanguage(code);
        EXPECT_EQ(LocalizationComponent::SystemLanguage(), language) << code;
    }
    Device::StopPretending();
}

TEST(Plurals, GoByTheLanguage) {
    using Case = std::tuple<Language, int, const char*>;
    // Russian goes by the last digits: 21 ends in 1 and is "One", but 11 and 112 end in the teens
    // and are "Plural". Arabic looks at the last two, so 100 is "Many" and 101 is "Plural".
    // Indonesian and Hindi have one form for every number tried.
    const Case cases[] = {
        {Language::Russian, 0, "Zero"},    {Language::Russian, 21, "One"},
        {Language::Russian, 22, "Few"},    {Language::Russian, 5, "Plural"},
        {Language::Russian, 11, "Plural"}, {Language::Russian, 112, "Plural"},
        {Language::English, 0, "Zero"},    {Language::Polish, 1, "One"},
        {Language::Arabic, 0, "Zero"},     {Language::Arabic, 1, "One"},
        {Language::Arabic, 2, "Two"},      {Language::Arabic, 3, "Few"},
        {Language::Arabic, 10, "Few"},     {Language::Arabic, 11, "Many"},
        {Language::Arabic, 100, "Many"},   {Language::Arabic, 101, "Plural"},
        {Language::Arabic, -1, "Plural"},  {Language::Indonesian, 1, "Plural"},
        {Language::Hindi, 0, "Plural"},
    };
    for (const auto& [language, number, form] : cases)
        EXPECT_STREQ(Phrasing::PluralForm(language, number), form)
            << EnumName(language) << " " << number;
    // The form is matched without regard to case. A form that has no section of its own gets the
    // text before the first mark.
    EXPECT_EQ(Phrasing::PluralSection("many[i2p_one]one[i2p_Few]few", "One"), "one");
    EXPECT_EQ(Phrasing::PluralSection("many[i2p_one]one[i2p_Few]few", "Zero"), "many");
}
}  // namespace
