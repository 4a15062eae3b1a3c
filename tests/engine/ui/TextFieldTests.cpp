#include "engine/ui/TextField.h"

#include "tests/engine/ui/WidgetTest.h"

namespace {
using TextFieldTest = WidgetTest;

TEST_F(TextFieldTest, ItCountsCharactersNotBytes) {
    auto& field = MakePlate("name", {}, {200, 40}).Add<TextField>();
    field.characterLimit = 4;
    std::vector<std::string> ended;
    field.onEndEdit.Add(Always([&](std::string text) { ended.push_back(text); }));
    Input::FeedText("lost");
    Step();
    Tap({});
    Input::FeedText("Z\xC3\xBCrich");
    Step();
    EXPECT_EQ(field.GetText(), "Z\xC3\xBCri");
    for (int i = 0; i < 3; ++i) Input::FeedKey(8), Step();
    EXPECT_EQ(field.GetText(), "Z");
    Tap({0, 300});
    EXPECT_FALSE(field.IsFocused());
    EXPECT_EQ(ended, std::vector<std::string>{"Z"});
}
}  // namespace
