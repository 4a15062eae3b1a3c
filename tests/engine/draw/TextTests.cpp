/*
 * Measures and draws pieces of text and checks where their letters end up. The tests on TextTest
 * put a Text into the scene, then either ask it for sizes, line counts and character boxes, or
 * call Draw and read the pixels of the picture in shown. Where a text is changed between checks,
 * the new answer is expected without any call in between. The tests after them need no picture:
 * they give letters to MayBreakBetween and strings to Markup and compare what comes back.
 */
#include "engine/draw/Text.h"

#include <filesystem>
#include <fstream>

#include "Canvas.h"
#include "engine/draw/text/Fonts.h"
#include "engine/draw/text/GlyphPages.h"
#include "engine/draw/text/LineBreaks.h"
#include "engine/draw/text/Markup.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
class TextTest : public Canvas {
protected:
    // Makes a new object on each call, so a test that calls this in a loop has several texts in
    // the scene at once. The reference belongs to the object, not to the caller.
    static Text& AddText(const std::string& words, Vector2 size = {400, 100}, float fontSize = 40) {
        auto& text = SceneObject::Create("text").Add<Text>();
        text.GetTransform().SetSize(size);
        text.SetFontSize(fontSize);
        text.SetText(words);
        return text;
    }
    // The box around everything that is not the ground, in units from the middle.
    Rect Inked() const {
        // The edges start the wrong way round so that the first inked pixel sets them all. If
        // nothing is inked the box comes out with a negative width and height.
        int left = shown.width, right = -1, top = shown.height, bottom = -1;
        for (int y = 0; y < shown.height; ++y) {
            for (int x = 0; x < shown.width; ++x) {
                // Only the first colour channel counts, so a text must be bright in it to be
                // found. This is why tests that use this box for exact places set a white colour
                // first.
                if (shown.At(x, y)[0] < 0x60) continue;
                left = std::min(left, x), right = std::max(right, x);
                top = std::min(top, y), bottom = std::max(bottom, y);
            }
        }
        // Rows count downwards but units count upwards, so the lowest inked row gives the y of the
        // box. In a picture 1920 high a lowest row of 959 gives 960 - 959 - 1 = 0, the middle.
        const float unit = 1 / Screen::PixelsPerUnit();
        return {static_cast<float>(left - shown.width / 2) * unit,
                static_cast<float>(shown.height / 2 - bottom - 1) * unit,
                static_cast<float>(right + 1 - left) * unit,
                static_cast<float>(bottom + 1 - top) * unit};
    }
};
}  // namespace

TEST_F(TextTest, SizesAndLinesAreRightAsSoonAsTheTextIsSet) {
    auto& text = AddText("Merge two");
    const Vector2 one = text.GetPreferredSize();
    EXPECT_GT(one.x, 100);
    text.SetText("Merge two and get something better");
    // The preferred size is that of the unwrapped text: it grows in width and keeps the height of
    // one line, although the 400 wide rectangle breaks the same words into two lines.
    EXPECT_GT(text.GetPreferredSize().x, 2 * one.x);
    EXPECT_EQ(text.GetPreferredSize().y, one.y);
    EXPECT_EQ(text.GetLineCount(), 2);
    EXPECT_GT(text.GetPreferredHeight(400), 1.9f * one.y);
    // A plain field, with no setter to announce the change, so the line count has to take it into
    // account when it is asked.
    text.wraps = false;
    EXPECT_EQ(text.GetLineCount(), 1);
    // Wrapping is still off here, so the three lines come from the tag and the newline alone.
    text.SetText("One<br>two\nthree");
    EXPECT_EQ(text.GetLineCount(), 3);
    text.SetText("");
    // An empty text has no height either, not that of one blank line.
    EXPECT_EQ(text.GetPreferredSize(), Vector2());
}

TEST_F(TextTest, ARectangleOfThePreferredSizeHoldsTheText) {
    for (auto* words : {"Claim", "1,240", "Der Bäcker backt süße Brötchen", "合并两个相同的物品"}) {
        auto& text = AddText(words);
        // With fitting on, a rectangle even slightly too small would show up as a size below 40,
        // which is the size AddText gives by default. Wrapping too early would show up in the line
        // count.
        text.fits = true;
        text.GetTransform().SetSize(text.GetPreferredSize());
        EXPECT_EQ(text.GetLineCount(), 1) << words;
        EXPECT_EQ(text.GetShownSize(), 40) << words;
    }
}

TEST_F(TextTest, FittedTextShrinksUntilItIsInsideButNotBelowItsSmallestSize) {
    auto& text = AddText("Congratulations, dear baker of the valley!", {300, 110}, 80);
    text.fits = true;
    Draw();
    const Rect inked = Inked();
    EXPECT_LE(inked.width, 300);
    EXPECT_LE(inked.height, 110);
    // Without a lower bound a text shrunk to almost nothing would pass the two checks above.
    EXPECT_GT(inked.height, 60);  // no smaller than needed
    // The limit wins over the rectangle: shrinking stops at exactly 70, whether or not the words
    // fit by then.
    text.smallestSize = 70;
    EXPECT_EQ(text.GetShownSize(), 70);
}

TEST_F(TextTest, ALastWordAloneGetsCompanyAndCentredLinesAreOfAboutTheSameLength) {
    auto& text = AddText("HHHH HHHH HHHH");
    // Wide enough for three words of four letters but not for more, so a fourth word has to go to
    // a second line.
    const float width = text.GetPreferredSize().x + 10;
    text.GetTransform().SetSize({width, 200});
    text.SetColour({1, 1, 1, 1});
    const struct {
        const char* words;
        TextAlign align;
        // True if words are expected to move down from a first line that could have held them.
        bool isSharedOut;
    } cases[]{{"HHHH HHHH HHHH H", TextAlign::Center, true},
              {"HHHH HHHH HHHH H", TextAlign::Left, true},
              {"HHHH HHHH HHHH HHHHHHH", TextAlign::Center, true},
              {"HHHH HHHH HHHH I I", TextAlign::Center, true},
              {"HHHH HHHH HHHH I I", TextAlign::Left, false}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.words);
        text.SetText(each.words);
        text.align = each.align;
        Draw();
        EXPECT_EQ(text.GetLineCount(), 2);
        // Filling the first line as far as it goes would ink nearly the whole width, since only 10
        // units were added. Moving one word down leaves "HHHH HHHH" over "HHHH H", about two
        // thirds of it. In the last case two words already stand on the second line and the text
        // is not centred, so nothing moves.
        EXPECT_EQ(Inked().width < 0.95f * width, each.isSharedOut);
    }
}

TEST_F(TextTest, ANumberStaysWithItsWordsUnlessThatTakesAnotherLine) {
    auto& text = AddText("HHHH HHHH 3 ");
    // Holds the first two words and the number, but not the word after them.
    text.GetTransform().SetSize({text.GetPreferredSize().x + 10, 200});
    text.align = TextAlign::Left;
    const struct {
        const char* words;
        // Counted in characters with spaces: the second word starts at 5, the number is at 10 and
        // what follows it at 12. The second line takes as much as fits. "HHHH 3 HH H" fits whole,
        // with six letters after the number only "3 HHHHHH" does, and with nine not even the
        // number, which then stays above rather than cause a third line.
        int firstOfSecondLine;
    } cases[]{{"HHHH HHHH 3 HH H", 5},         // with both
              {"HHHH HHHH 3 HHHHHH", 10},      // with what it counts
              {"HHHH HHHH 3 HHHHHHHHH", 12}};  // with the word before
    for (const auto& each : cases) {
        SCOPED_TRACE(each.words);
        text.SetText(each.words);
        EXPECT_EQ(text.GetLineCount(), 2);
        const std::vector<Rect> boxes = text.GetCharacterBoxes();
        // The character just before is the space at the break, so the comparison goes two back, to
        // the last letter of the first line. Lower lines have the smaller y.
        EXPECT_LT(boxes[each.firstOfSecondLine].y, boxes[each.firstOfSecondLine - 2].y);
    }
}

TEST_F(TextTest, LettersStandWhereTheAlignmentSaysAtEveryWindowSize) {
    // Inked answers in units, so the same numbers hold for both windows though one has half the
    // pixels per side.
    for (const Vector2Int window : {Vector2Int{540, 960}, Vector2Int{1080, 1920}}) {
        Renderer::Open("", Display::Offscreen, window);
        Scene::RunFrameHooks();
        auto& text = AddText("HHH", {400, 200}, 60);
        text.SetColour({1, 1, 1, 1});
        Draw();
        EXPECT_NEAR(Inked().Center().x, 0, 3);
        EXPECT_NEAR(Inked().Center().y, 0, 3);  // capitals stand in the middle
        // Capitals are taken to be about 0.66 of the font size high, here 39.6 units.
        EXPECT_NEAR(Inked().height, 60 * 0.66f, 6);
        text.align = TextAlign::Left;
        text.row = TextRow::Top;
        Draw();
        // The rectangle is 400 by 200 around the middle, so its left edge is at -200 and its top
        // at 100. The wider margin at the top leaves room for the space above capitals.
        EXPECT_NEAR(Inked().x, -200, 8);
        EXPECT_NEAR(Inked().Top(), 100, 25);
        // Otherwise the text of the first window would still be in the scene when the second one
        // is drawn.
        text.GetObject().Destroy();
        Scene::FreeDestroyed();
    }
}

TEST_F(TextTest, TypingShowsOneLetterAfterTheOtherAndTagsDoNotCount) {
    auto& text = AddText("<color=#ff0000>II</color>II", {400, 100}, 60);
    EXPECT_EQ(text.GetCharacterCount(), 4);
    const auto boxes = text.GetCharacterBoxes();
    // The boxes were taken with the whole text visible, so the place of the hidden fourth letter
    // is known and must show the ground.
    text.SetVisibleCharacters(3);
    Draw();
    EXPECT_TRUE(Near(At(boxes[1].Center().x, 0), Red));
    EXPECT_TRUE(Near(At(boxes[2].Center().x, 0), White));
    EXPECT_TRUE(Near(At(boxes[3].Center().x, 0), Ground));
    // A negative count shows the whole text again.
    text.SetVisibleCharacters(-1);
    // One shape for four letters: the first is moved up by 300 without turning or scaling, and
    // letters beyond the end of the list stay where they were.
    text.SetCharacterShapes({{1, 0, 0, 1, 0, 300}});
    Draw();
    EXPECT_TRUE(Near(At(boxes[0].Center().x, 300), Red));
    EXPECT_TRUE(Near(At(boxes[0].Center().x, 0), Ground));
    EXPECT_TRUE(Near(At(boxes[3].Center().x, 0), White));
}

TEST_F(TextTest, PicturesStandWithinTheLine) {
    auto& text = AddText("I<sprite=0>I", {400, 100}, 60);
    const float without = text.GetPreferredSize().x;
    text.SetSprites({Paint({{Green}})});
    // The tag takes no room until there is a picture for it. Then the line grows by 1.19 times the
    // font size, 71.4 units at 60.
    EXPECT_NEAR(text.GetPreferredSize().x, without + 60 * 1.19f, 2);
    Draw();
    // A picture counts as one character, so it has box 1, between the two letters.
    EXPECT_TRUE(Near(At(text.GetCharacterBoxes()[1].Center().x, 0), Green));
}

TEST_F(TextTest, TheXOfACountIsDrawnAsTheTimesSign) {
    const auto widthOf = [](const char* words) { return AddText(words).GetPreferredSize().x; };
    // What is drawn is judged by its width alone, so the checks below mean something only if the
    // two signs differ in width.
    ASSERT_NE(widthOf("x"), widthOf("×"));
    EXPECT_EQ(widthOf("x20"), widthOf("×20"));
    EXPECT_EQ(widthOf("Energy x 5"), widthOf("Energy × 5"));
    // Here the letter must stay a letter, because it ends a word, stands alone or is not followed
    // by a number. Writing the sign in its place must therefore change the width.
    for (const char* word : {"Max5", "x", "x-ray"}) {
        std::string replaced = word;
        replaced.replace(replaced.find('x'), 1, "×");
        EXPECT_NE(widthOf(word), widthOf(replaced.c_str())) << word;
    }
}

TEST_F(TextTest, RightToLeftTextRunsFromTheRightAndNumbersKeepTheirOrder) {
    // Boxes come in the order the text is written, not from left to right: 0 to 3 are the Hebrew
    // letters, 4 is the space, 5 and 6 are the digits.
    const auto boxes = AddText("שלום 12").GetCharacterBoxes();
    EXPECT_GT(boxes[0].x, boxes[3].x);
    EXPECT_GT(boxes[3].x, boxes[5].x);
    EXPECT_LT(boxes[5].x, boxes[6].x);
}

TEST_F(TextTest, LettersOfAllOurLanguagesHaveAFace) {
    for (const char32_t letter : U"Aßéñçłжщ合試あア가（！？×—…") {
        // The loop also meets the zero that ends the literal, which needs no face.
        if (letter)
            EXPECT_TRUE(Fonts::For(letter, 700).Has(letter)) << static_cast<unsigned>(letter);
    }
}

// A name may hold whatever a phone's keyboard offers.
TEST_F(TextTest, EachEmojiIsOneSignOfItsOwnFaceAndLeavesTheWordsAroundItAlone) {
    Fonts::Open({"build/assets"});
    ASSERT_TRUE(Fonts::For(U'\U0001F600', 700).Has(U'\U0001F600'))
        << "run tools/setup, tools/assets";
    const auto widthOf = [](const std::string& words) {
        return AddText(words, {900, 100}).GetPreferredSize().x;
    };
    // The width of one space, found as the difference it makes between two letters. It is needed
    // twice below, once for each side of the emoji.
    const float one = widthOf("\U0001F600"), blank = widthOf("a a") - widthOf("aa");
    // All but the first are made of several code points. The last one is three people and two
    // joiners, yet it has to be as wide as a single face.
    for (const char* emoji :
         {"\U0001F41D", "\u2764\uFE0F", "\u261D\U0001F3FD", "1\uFE0F\u20E3",
          "\U0001F469\U0001F3FD\u200D\U0001F33E", "\U0001F1E9\U0001F1EA",
          "\U0001F937\u200D\u2640\uFE0F", "\U0001F468\u200D\U0001F469\u200D\U0001F467"}) {
        EXPECT_FLOAT_EQ(widthOf(emoji), one) << emoji;
        EXPECT_NEAR(widthOf("Anna " + std::string(emoji) + " Bo"),
                    widthOf("Anna") + widthOf("Bo") + one + 2 * blank, 2)
            << emoji;
    }
    // The fonts are shared by the whole program, so the folder is given up again for the tests
    // that follow.
    Fonts::Open({});
}

TEST_F(TextTest, TheRedHeartIsFilledWithTheTextsColour) {
    Fonts::Open({"build/assets"});
    AddText("\u2764\uFE0F", {200, 200}, 100);
    Draw();
    // Samples a row through the body of the heart at 21 places. An empty shape with only a border,
    // or one in a colour of its own, would fail at some of them.
    for (float x = -20; x <= 20; x += 2) EXPECT_TRUE(Near(At(x, 10), White)) << x;
    Fonts::Open({});
}

TEST_F(TextTest, WithoutItsOwnFontsTheGameWritesWithTheMachines) {
    ExpectError("cannot be opened");
    ExpectError("no font here: Lost");
    // An array and not a pointer to a literal, because mkdtemp writes the chosen name into it.
    char name[] = "/tmp/fonts-XXXXXX";
    const std::filesystem::path assets = mkdtemp(name);
    std::filesystem::create_directory(assets / "font");
    // Two ways for a listed font to fail: the first file is never written, the second exists but
    // holds no font.
    std::ofstream(assets / "font/fonts.txt") << "Lost 700 lost.ttf\nTorn 700 torn.ttf\n";
    std::ofstream(assets / "font/torn.ttf") << "no font";
    Fonts::Open({assets});
    for (const char* language : {"en", "ja"}) {
        Fonts::SetLanguage(language);
        EXPECT_TRUE(Fonts::For(U'A', 700).Has(U'A')) << language;
    }
    Fonts::SetLanguage("en");
    std::filesystem::remove_all(assets);
}

TEST_F(TextTest, AGrowingTextDrawsNoNewLettersInEachFrame) {
    auto& text = AddText("Boing", {800, 300}, 200);
    Draw();
    const GlyphLook look{&Fonts::For('B', 700), 1, 31.4f};
    const auto before = GlyphPages::Find(look).page;
    for (int i = 0; i < 400; ++i) {
        // The scale swings between 0.7 and 1.3 in steps that do not repeat, so nearly every frame
        // asks for a size not seen before.
        text.GetTransform().SetScale(1 + 0.3f * std::sin(static_cast<float>(i) * 0.137f));
        Renderer::DrawFrame();
    }
    // New glyphs for every step would have filled the pages and thrown the first ones away.
    EXPECT_EQ(GlyphPages::Find(look).page, before);
}

TEST_F(TextTest, AWideOutlineFillsTheEyesOfDigits) {
    auto& text = AddText("", {300, 300}, 90);
    text.outline = Colour();
    text.outlineWidth = 20;
    for (const char* digit : {"0", "4", "6", "8", "9"}) {
        text.SetText(digit);
        Draw();
        int holes = 0, inked = 0;
        for (int y = 0; y < shown.height; ++y) {
            int first = shown.width, last = -1;
            for (int x = 0; x < shown.width; ++x) {
                // The commas make this one statement, so the condition governs all three parts.
                // Rows without a bright pixel keep last below first and are skipped by the next
                // loop.
                if (shown.At(x, y)[0] > 0xf0) first = std::min(first, x), last = x, ++inked;
            }
            // Counts dark pixels between the outermost bright ones of a row. Values from 0xa0 to
            // 0xf0 count neither as ink nor as a hole, which leaves room for soft edges.
            for (int x = first; x < last; ++x) holes += shown.At(x, y)[0] < 0xa0;
        }
        // An empty picture has no holes either, so there must be ink as well.
        EXPECT_GT(inked, 1000) << digit;
        EXPECT_EQ(holes, 0) << digit;
    }
}

struct BreakCase {
    const char* name;
    std::u32string_view text;  // | marks where a line may break
};
class Breaks : public ::testing::TestWithParam<BreakCase> {};

TEST_P(Breaks, LinesBreakOnlyWhereTheLanguageAllows) {
    std::u32string letters;
    std::set<std::size_t> expected, found;
    for (const char32_t letter : GetParam().text) {
        // A mark is not a letter itself but stands for the index of the letter after it. "two
        // |words, |well-|known" gives 5, 12 and 17.
        if (letter == '|')
            expected.insert(letters.size());
        else
            letters += letter;
    }
    // Starts at 1 because a break needs a letter on both sides.
    for (std::size_t i = 1; i < letters.size(); ++i) {
        if (MayBreakBetween(letters[i - 1], letters[i])) found.insert(i);
    }
    // Comparing whole sets catches breaks that are missing as well as those that are too many.
    EXPECT_EQ(found, expected);
}

INSTANTIATE_TEST_SUITE_P(Scripts, Breaks,
                         ::testing::Values(BreakCase{"Words", U"two  |words, |well-|known"},
                                           BreakCase{"Numbers", U"10-20 |x"},
                                           BreakCase{"Dash", U"one — |two"},
                                           BreakCase{"Chinese", U"合|并|两|个，|好|吗？"},
                                           BreakCase{"Japanese", U"「ア|イ|テ|ム」|を|もっ|と"},
                                           BreakCase{"Korean", U"같은 |물건"},
                                           BreakCase{"Thai", U"ที่|เหมือนกัน"},
                                           BreakCase{"NoBreakSpace", U"5\u00A0km"}),
                         [](const auto& each) { return std::string(each.param.name); });

struct MarkupCase {
    const char* name;
    const char* text;
    std::u32string_view letters;
};
class MarkupTags : public ::testing::TestWithParam<MarkupCase> {};

TEST_P(MarkupTags, LeaveTheirText) {
    std::u32string letters;
    for (auto& letter : Markup(GetParam().text).letters) letters += letter.code;
    EXPECT_EQ(letters, GetParam().letters);
}

// A tag that is unknown or has a value that makes no sense stays in the text as written, but a
// closing tag is removed even if its opening one was refused. Bytes that are no whole UTF-8 letter
// become one replacement sign, and the letter after them survives. The literal there is split
// because "\x90b" would be read as one longer number.
INSTANTIATE_TEST_SUITE_P(
    Texts, MarkupTags,
    ::testing::Values(MarkupCase{"Nested", "<b>a<color=#112233>b</b>c</color>d", U"abcd"},
                      MarkupCase{"Unknown", "1 < 2 <3 <wow>", U"1 < 2 <3 <wow>"},
                      MarkupCase{"ShortColour", "<#112233>a</color><#12>", U"a<#12>"},
                      MarkupCase{"Damaged", "<color=red>x</color><size=-5%>",
                                 U"<color=red>x<size=-5%>"},
                      MarkupCase{"Unclosed", "<b>x<", U"x<"},
                      MarkupCase{"HalfALetter",
                                 "a\xE5\x90"
                                 "b\xFF",
                                 U"a\uFFFD"
                                 U"b\uFFFD"},
                      MarkupCase{"Breaks", "a<br>b\r\nc", U"a\nb\nc"}),
    [](const auto& each) { return std::string(each.param.name); });

TEST(Markup, TagsStyleWhatTheyEnclose) {
    const Markup markup(
        "a<b>b<color=#ff000080>c</b>d</color><voffset=0.2em><size=150%>e</size></voffset>f");
    // Letters do not hold a style themselves but the index of one in the list of the markup.
    const auto style = [&](int letter) { return markup.styles[markup.letters[letter].style]; };
    EXPECT_EQ(style(0), LetterStyle());
    EXPECT_TRUE(style(1).bold && !style(1).colour);
    EXPECT_TRUE(style(2).bold);
    // The last two digits of the tag are the opacity: hexadecimal 80 is 128 of 255.
    EXPECT_EQ(style(2).colour, Colour::Hex(0xff0000, 128 / 255.0f));
    // Tags may overlap: closing the bold ends only that, and the colour opened inside it goes on.
    EXPECT_TRUE(!style(3).bold && style(3).colour);
    EXPECT_EQ(style(4).size, 1.5f);
    EXPECT_EQ(style(4).raise, 0.2f);
    EXPECT_EQ(style(5), LetterStyle());
}
