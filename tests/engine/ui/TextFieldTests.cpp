/*
 * Types into a text field through the fed input and checks what stays in it, how typing ends and
 * what the end tells. Text is UTF-8, so the cases use letters and emoji of several bytes, where
 * counting or deleting by bytes would give a broken text. A field takes input only while it is
 * focused, which is why taps come before the typing.
 */
#include "engine/ui/TextField.h"

#include <SDL_keycode.h>

#include "tests/engine/ui/WidgetTest.h"

namespace {
using TextFieldTest = WidgetTest;

TEST_F(TextFieldTest, ItCountsCharactersNotBytes) {
    auto& field = MakePlate("name", {}, {200, 40}).Add<TextField>();
    field.characterLimit = 4;
    std::vector<std::string> ended;
    field.onEndEdit.Add(Always([&](std::string text) { ended.push_back(text); }));
    // Nothing is focused yet, so this text must go nowhere and not wait for the tap.
    Input::FeedText("lost");
    Step();
    Tap({});
    Input::FeedText("Z\xC3\xBCrich");
    Step();
    // The limit of 4 lets five bytes through, as the second letter takes two of them.
    EXPECT_EQ(field.GetText(), "Z\xC3\xBCri");
    // Key 8 is Backspace. Three of them take three characters, and byte by byte one would be left
    // over.
    for (int i = 0; i < 3; ++i) Input::FeedKey(8), Step();
    EXPECT_EQ(field.GetText(), "Z");
    // A tap beside the field ends the typing, and the listener hears the final text once.
    Tap({0, 300});
    EXPECT_FALSE(field.IsFocused());
    EXPECT_EQ(ended, std::vector<std::string>{"Z"});
}

TEST_F(TextFieldTest, BothEntersAndEscapeEndTyping) {
    auto& field = MakePlate("name", {}, {200, 40}).Add<TextField>();
    for (const int key : {SDLK_RETURN, SDLK_KP_ENTER, SDLK_ESCAPE}) {
        Tap({});
        EXPECT_TRUE(field.IsFocused());
        Input::FeedKey(key), Step();
        EXPECT_FALSE(field.IsFocused()) << key;
    }
}

TEST_F(TextFieldTest, EmojiComeAndGoAsAWhole) {
    auto& field = MakePlate("name", {}, {200, 40}).Add<TextField>();
    Tap({});
    for (const std::string emoji :
         {"\U0001F41D", "\u261D\U0001F3FD", "1\uFE0F\u20E3", "\U0001F469\U0001F3FD\u200D\U0001F33E",
          "\U0001F1E9\U0001F1EA", "\U0001F937\u200D\u2640\uFE0F"}) {
        field.characterLimit = 0;
        // The flag in front is itself a pair of code points. When the emoji is the same flag,
        // Backspace has to see where one pair ends and the next begins.
        field.SetText("\U0001F1E9\U0001F1EA" + emoji);
        Input::FeedKey(8), Step();
        EXPECT_EQ(field.GetText(), "\U0001F1E9\U0001F1EA") << emoji;
        field.characterLimit = 3;
        // One place is left behind the two letters. The limit counts code points, so only an emoji
        // of a single one fits, and a longer one is left out whole and not cut.
        field.SetText("Bo" + emoji + emoji);
        EXPECT_EQ(field.GetText(), emoji == "\U0001F41D" ? "Bo" + emoji : "Bo") << emoji;
    }
}
}  // namespace
