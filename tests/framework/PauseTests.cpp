/*
 * Checks that waiting times computed from stored timestamps come out right, and count as over when
 * the stored value cannot be true. The clock stands still at a fixed moment, so exact results can
 * be expected.
 */
#include <gtest/gtest.h>

#include "engine/frame/Clock.h"
#include "engine/services/Preferences.h"
#include "framework/core/Pauses.h"
#include "framework/core/Singleton.h"

namespace {
constexpr std::int64_t Hour = 3600, TenWeeks = 70 * 86'400;

struct Pauses : testing::Test {
    std::int64_t now = DateTime::Of(2026, 5, 4, 12).UnixSeconds();
    void SetUp() override {
        Singletons::DestroyAll();
        Preferences::Use(std::make_shared<PreferenceStore>());
        Clock::Start(std::make_shared<HandClock>(DateTime::FromUnixSeconds(now)));
    }
    void TearDown() override { Singletons::DestroyAll(); }
};

TEST_F(Pauses, LastAsLongAsTheyShould) {
    EXPECT_EQ(SecondsSince(now - Hour), Hour);
    EXPECT_EQ(SecondsUntil(now + Hour, 2 * Hour), Hour);
    EXPECT_EQ(SecondsUntil(now - Hour, 2 * Hour), 0);
}

TEST_F(Pauses, AreOverWhenAClockThatWasAheadNotedThem) {
    // A start in the future would give a negative age, so it is reported as long past instead.
    EXPECT_GT(SecondsSince(now + TenWeeks), 2 * Hour);
    EXPECT_EQ(SecondsUntil(now + TenWeeks, 2 * Hour), 0);
}

TEST_F(Pauses, AreOverWhenTheRecordIsAbsurd) {
    // Subtracting such extremes from the present can overflow 64 bits, so they have to be caught
    // beforehand.
    for (const std::int64_t absurd : {INT64_MIN, INT64_MAX}) {
        EXPECT_GT(SecondsSince(absurd), 2 * Hour);
        EXPECT_EQ(SecondsUntil(absurd, 2 * Hour), 0);
    }
}
}  // namespace
