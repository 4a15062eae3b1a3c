/*
 * Runs the countdown widgets against a clock that the tests move, and checks their texts, the time
 * left and the call at the end. The fixture's Update moves the clock by one frame and then hands
 * the same step to the timer, so both agree. Tests with parameters cover the spelling of the units
 * and the two nights on which the clocks change. The last ones turn to the hundredths, the three
 * labels and the clock bar.
 */
#include "framework/core/TimeUtil.h"
#include "tests/harness/TimeZone.h"
#include "tests/ui/widgets/WidgetsTest.h"
#include "ui/widgets/countdown/ClockBar.h"
#include "ui/widgets/countdown/MilliSecondCountdownTimer.h"

namespace {
constexpr std::int64_t Minute = 60, Hour = 3600, Day = 86400;

struct CountdownTest : WidgetsTest {
    CountdownTimer& timer = Make<CountdownTimer>();
    int told = 0;
    CountdownTest() {
        timer.timeText = &timer.GetObject().Add<Text>();
        // With an interval of 0 the timer need not wait between refreshes, so one Update is enough
        // to see a change.
        timer.refreshInterval = 0;
        timer.CountdownOver.Add(On(&hearer, [this] { ++told; }));
    }
    static std::int64_t Now() { return TimeUtil::GetRecentTimeStampInSeconds(); }
    void Update(double seconds = 1.0 / 64) {
        // The frame comes first, so the timer already reads the new time when it is updated.
        Frame(seconds);
        timer.OnUpdate(static_cast<float>(seconds), static_cast<float>(seconds));
    }
    const std::string& Shown() const { return timer.timeText->GetText(); }
};

// d, h, m and s stand for the words of the language.
struct Case {
    // Seconds from now to the target; a negative number is a target that has passed.
    std::int64_t left;
    const char *usual, *brief, *colons;
};
class CountdownTexts : public CountdownTest, public testing::WithParamInterface<Case> {
protected:
    // Replaces the four unit letters by the words of the current language and copies digits,
    // spaces and colons, so "2d 3h" becomes the text the timer should show. The expectations thus
    // hold in whatever language the test runs.
    std::string InWords(const char* letters) {
        std::string text;
        for (const char* each = letters; *each; ++each) {
            switch (*each) {
                case 'd':
                    text += words.Localized_d();
                    break;
                case 'h':
                    text += words.Localized_h();
                    break;
                case 'm':
                    text += words.Localized_m();
                    break;
                case 's':
                    text += words.Localized_s();
                    break;
                default:
                    text += *each;
            }
        }
        return text;
    }
};
TEST_P(CountdownTexts, ShowTheTwoLargestUnits) {
    const auto show = [&](bool colons, bool brief) {
        timer.useOldColonFormat = colons;
        timer.isShortVersion = brief;
        timer.timeText->SetText("");
        // The timer does not write the same units twice. Starting first with 400 more days changes
        // them, so the second start must fill the label that was just emptied.
        timer.StartCountdown(Now() + GetParam().left + 400 * Day);  // something else before
        timer.StartCountdown(Now() + GetParam().left);
        return Shown();
    };
    EXPECT_EQ(show(false, false), InWords(GetParam().usual));
    EXPECT_EQ(show(false, true), InWords(GetParam().brief));
    EXPECT_EQ(show(true, false), InWords(GetParam().colons));
}
// The smaller units are cut off, not rounded: a day less one second is "23h 59m", or "23h" in
// brief. The colons apply only below one day, and the hours disappear from them below one hour. A
// target in the past reads like 0.
INSTANTIATE_TEST_SUITE_P(
    , CountdownTexts,
    testing::Values(Case{2 * Day + 3 * Hour + 59 * Minute, "2d 3h", "2d", "2d 3h"},
                    Case{Day + 30 * Minute, "1d 0h", "1d", "1d 0h"},
                    Case{Day - 1, "23h 59m", "23h", "23:59:59"},
                    Case{2 * Hour, "2h 0m", "2h", "02:00:00"},
                    Case{Hour - 1, "59m 59s", "59m", "59:59"}, Case{Minute, "1m 0s", "1m", "01:00"},
                    Case{59, "59s", "59s", "00:59"}, Case{0, "0s", "0s", "00:00"},
                    Case{-5, "0s", "0s", "00:00"}));

TEST_F(CountdownTest, TheEndIsToldOnceAndNeverInsideTheStart) {
    const auto restart = On(&hearer, [this] { timer.StartCountdown(Now() + 10); });
    timer.StartCountdown(Now() - 1);
    // The target has already passed, yet the start itself stays silent. The end is told by the
    // next Update, when the caller has finished its own work.
    EXPECT_EQ(told, 0);
    Update();
    EXPECT_EQ(told, 1);
    EXPECT_FALSE(timer.IsStart());
    Update(5);
    EXPECT_EQ(told, 1);

    timer.CountdownOver.Add(restart);  // a handler may start it anew
    timer.StartCountdown(Now() + 2);
    // The end comes after two of these seconds and the handler starts another ten. The remaining
    // updates fall inside those, so the count stands at 2 and the timer runs.
    for (int i = 0; i < 5; ++i) Update(1);
    EXPECT_EQ(told, 2);
    EXPECT_TRUE(timer.IsStart());

    timer.OnReset();
    // Twenty seconds are longer than the restarted countdown had left, so a timer that survived
    // the reset would have told its end again.
    for (int i = 0; i < 20; ++i) Update(1);
    EXPECT_EQ(told, 2);
}

TEST_F(CountdownTest, AHandlerAddedTwiceIsToldOnce) {
    struct Screen : Living {
        int told = 0;
        void OnOver() { ++told; }
    } screen;
    timer.CountdownOver.Add(On(&screen, &Screen::OnOver));
    // The same object and the same method count as one handler, so adding the pair again changes
    // nothing.
    timer.CountdownOver.Add(On(&screen, &Screen::OnOver));
    timer.StartCountdown(Now());
    Update();
    EXPECT_EQ(screen.told, 1);
}

TEST_F(CountdownTest, TheIntervalCountsRealTime) {
    timer.refreshInterval = 1;
    timer.StartCountdown(Now() + 100);
    // Game time stands still from here. The reading must fall all the same, but only with the
    // fourth step of 0.4 s.
    Clock::SetScale(0);
    for (int i = 0; i < 3; ++i) Update(0.4);
    EXPECT_EQ(timer.LeftSeconds(), 100);
    Update(0.4);
    EXPECT_EQ(timer.LeftSeconds(), 99);
    // The scale belongs to the static Clock and not to this fixture, so it is put back by hand.
    Clock::SetScale(1);
}

TEST_F(CountdownTest, AnotherLanguageRewritesTheText) {
    // With 100 days left the label shows days and hours, which one short frame does not alter. The
    // emptied text therefore stays empty until the language changes.
    timer.StartCountdown(Now() + 100 * Day);
    timer.timeText->SetText("");
    Update();
    EXPECT_EQ(Shown(), "") << "the same units are not written again";
    words.SetLanguage(Language::German);
    Update();
    EXPECT_NE(Shown(), "");
}

// Clocks in Berlin go from 2:00 to 3:00 on 29 March 2026, and from 3:00 to 2:00 on 25 October.
struct Change {
    DateTime start, target;
    // The hours that really pass. From 1:00 to 5:00 the wall clock shows four, but the night in
    // March has three and the one in October five.
    std::int64_t hours;
};
class CountdownOverClockChange : public CountdownTest, public testing::WithParamInterface<Change> {
protected:
    // A member, so the zone is in force before the test body converts the local start to UTC.
    TimeZone berlin{TimeZone::Berlin};
};
TEST_P(CountdownOverClockChange, LastsAsLongAsItReallyIs) {
    clock->SetUtc(GetParam().start.ToUtc());
    Frame();
    timer.StartCountdown(GetParam().target);
    EXPECT_EQ(timer.LeftSeconds(), GetParam().hours * Hour);
    // One minute less than the whole, 179 steps in March and 299 in October, and the end must not
    // have been told yet.
    for (int i = 0; i < GetParam().hours * 60 - 1; ++i) Update(Minute);
    EXPECT_EQ(told, 0);
    Update(Minute);
    Update();
    EXPECT_EQ(told, 1);
}
INSTANTIATE_TEST_SUITE_P(
    , CountdownOverClockChange,
    testing::Values(Change{DateTime::Of(2026, 3, 29, 1, 0, 0, DateKind::Local),
                           DateTime::Of(2026, 3, 29, 5, 0, 0, DateKind::Local), 3},
                    Change{DateTime::Of(2026, 10, 25, 1, 0, 0, DateKind::Local),
                           DateTime::Of(2026, 10, 25, 5, 0, 0, DateKind::Local), 5}));

TEST_F(CountdownTest, HundredthsRunByThemselvesAndEndOnce) {
    auto& quick = Make<MilliSecondCountdownTimer>();
    quick.CountdownOver.Add(On(&hearer, [this] { ++told; }));
    quick.StartCountdown(Now() + 76);
    // No OnUpdate is called here; the frames alone drive this timer. 76 - 0.5 - 1/64 leaves 75.484
    // s, cut to 01:15.48.
    Frame(0.5);  // after the 1/64 s of the first frame
    EXPECT_EQ(quick.timeText->GetText(), "01:15.48");
    // Far beyond the end in one step: the text stops at zero instead of going negative, and the
    // further frame must not tell the end again.
    Frame(100);
    Frame();
    EXPECT_EQ(quick.timeText->GetText(), "00:00.00");
    EXPECT_EQ(told, 1);
}

TEST_F(CountdownTest, ThreeLabelsCountDaysAsHours) {
    auto& parts = Make<ThreePartCountDownTimer>();
    parts.StartCountdown(Now() + 2 * Day + 3 * Hour + 7);
    // Two days and three hours are 51 hours, followed by the minutes "00" and the seconds "07".
    EXPECT_EQ(parts.hourText->GetText() + parts.minuteText->GetText() + parts.secondText->GetText(),
              "510007");
}

TEST_F(CountdownTest, TheClockHandJumpsUntilTheFinish) {
    auto& bar = Make<ClockBar>();
    bar.OnReset();
    bar.StartCountdownTill_0_6_12_18();
    EXPECT_EQ(bar.timer->LeftSeconds(), 4 * Hour);  // it is noon
    for (int i = 0; i < 12; ++i) Frame(0.1), bar.OnUpdate(0.1f, 0.1f);
    // The bar is no longer updated in these frames, so a jump already under way can end before the
    // angle is read.
    for (int i = 0; i < 3; ++i) Frame(0.1);
    EXPECT_FLOAT_EQ(bar.pointer->GetAngles().z, -180);
    bar.SetFinishState();
    EXPECT_FALSE(bar.timer->IsStart());
}
}  // namespace
