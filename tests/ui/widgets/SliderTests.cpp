/*
 * Sets bars, sliders and a round image to values, at once or over time, and compares their sizes,
 * fills and texts. The fixture counts two callbacks, which shows whether a motion that was
 * replaced by a newer one still reports its end. Values beyond the full range are tried as well,
 * since the widgets differ in what they do with them.
 */
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/ui/Button.h"
#include "tests/ui/widgets/WidgetsTest.h"
#include "ui/widgets/sliders/CircleProgressBar.h"
#include "ui/widgets/sliders/EasyProgressBar.h"
#include "ui/widgets/sliders/RectMaskSlider.h"
#include "ui/widgets/sliders/SimpleSlider.h"

namespace {
struct SliderTest : WidgetsTest {
    int first = 0, second = 0;
    Action<> First() {
        return On(&hearer, [this] { ++first; });
    }
    Action<> Second() {
        return On(&hearer, [this] { ++second; });
    }
};

TEST_F(SliderTest, TheMaskIsAsWideAsTheValueSays) {
    auto& bar = Make<RectMaskSlider>();
    bar.sliderBackRectTrans->SetSize({400, 40});
    const auto width = [&] { return bar.rectMask->GetTransform().GetWidth(); };
    bar.SetValue(1.5f);
    // This bar does not stop at full: 1.5 times 400 gives 600.
    EXPECT_EQ(width(), 600);
    bar.SetValue(0.25f);
    bar.DOValue(1, 0.5f, First());
    Pass(0.25);
    EXPECT_GT(width(), 100);
    EXPECT_LT(width(), 400);
    // Starts from wherever the first motion has got to.
    bar.DOValue(0.5f, 0.5f, Second());  // takes over; the first is never told
    Pass(0.6);
    EXPECT_EQ(width(), 200);
    EXPECT_EQ(first, 0);
    EXPECT_EQ(second, 1);
}

TEST_F(SliderTest, ABarGrowsBetweenItsTwoRectanglesAndNoFurther) {
    auto& bar = Make<EasyProgressBar>();
    bar.zeroRect->SetSize({40, 10});
    bar.oneRect->SetSize({240, 110});
    bar.bar->GetTransform().SetSize({1, 30});
    const auto size = [&] { return bar.bar->GetTransform().GetSize(); };
    bar.SetValue(0.5f);
    // Half way between the widths 40 and 240. The height of 30 is the bar's own and stays as it
    // was.
    EXPECT_EQ(size(), Vector2(140, 30));
    bar.SetValue(1.3f);
    EXPECT_EQ(size(), Vector2(240, 30));
    // Only the drawn size is held at full; the value itself is kept, and the next motion starts
    // from it.
    EXPECT_FLOAT_EQ(bar.GetValue(), 1.3f);

    float highest = 0;
    bar.SetValue(0, false, 0.3f, On(&hearer, [&](float now) { highest = std::max(highest, now); }),
                 First());
    Pass(0.4);
    EXPECT_GT(highest, 1) << "the way begins where the value was";
    EXPECT_EQ(size().x, 40);
    EXPECT_EQ(first, 1);
    bar.SetValueVertical(0.5f);
    // Now the height is set, half way between 10 and 110, and the width stays at 40.
    EXPECT_EQ(size(), Vector2(40, 60));
}

TEST_F(SliderTest, NumbersCountUpWithTheFill) {
    auto& slider = Make<SimpleSlider>();
    const auto shown = [&] { return slider.sliderText->GetText(); };
    slider.minValue = 0.1f;
    slider.TotalNum = 10;
    slider.SetCurrentNum(12);
    // The number shown is held at the total until exceeding it is allowed; 12 is kept all the
    // while and appears after the refresh.
    EXPECT_EQ(shown(), "10 / 10");
    slider.AllowExceedTotalNum = true;
    slider.Refresh();
    EXPECT_EQ(shown(), "12 / 10");
    slider.SetValue(0.01f);
    EXPECT_FLOAT_EQ(slider.slider->GetValue(), 0.1f) << "a small beginning can be seen";

    slider.DOValue(13, 12.5f, 0.4f, First());
    Pass(0.2);
    // Half way through, the text must still be counting and not show the final numbers yet.
    EXPECT_NE(shown(), "13 / 12.5");
    Pass(0.3);
    EXPECT_EQ(shown(), "13 / 12.5");
    EXPECT_EQ(first, 1);

    // With a total of 0 there is no share to work out, so the slider counts as full.
    slider.DOValue(0, 0, 0.1f);  // nothing to reach: reached
    Pass(0.2);
    EXPECT_EQ(slider.GetValue(), 1);
}

TEST_F(SliderTest, ASecondTurnOfACircleDropsTheFirst) {
    auto& circle = SceneObject::Create("circle").Add<Image>();
    UIEasyAnim::SetValueForCircleProgressBar(circle, 0.2f);
    EXPECT_FLOAT_EQ(circle.GetFill(), 0.2f);
    UIEasyAnim::SetValueForCircleProgressBar(circle, 1, false, 0.3f, {}, First());
    // Called on the same image while the first turn runs, so only the second may reach its end and
    // report it.
    UIEasyAnim::SetValueForCircleProgressBar(circle, 0.5f, false, 0.3f, {}, Second());
    Pass(0.5);
    EXPECT_FLOAT_EQ(circle.GetFill(), 0.5f);
    EXPECT_EQ(first, 0);
    EXPECT_EQ(second, 1);
}
}  // namespace
