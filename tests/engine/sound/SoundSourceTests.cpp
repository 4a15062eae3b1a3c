/*
 * Drives a sound source through whole engine frames with a clock that is moved by hand, without
 * display or threads. Each case calls the source, advances the clock and reads back whether it
 * plays and where it stands. All of them start with a clip of one second, set by the fixture.
 */
#include "engine/sound/Sound.h"

#include <gtest/gtest.h>

#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/Mixer.h"

namespace {
struct SoundSourceTest : testing::Test {
    std::shared_ptr<HandClock> clock = std::make_shared<HandClock>(DateTime::Of(2026, 5, 1));
    Engine engine{{.display = Display::None, .time = clock, .threads = false}};
    // Members are made in the order they are declared: the clock goes into the engine, and the
    // object is created while the engine exists.
    SoundSource& source = SceneObject::Create("radio").Add<SoundSource>();
    SoundSourceTest() {
        auto samples = std::make_shared<Samples>();
        samples->data.assign(48'000, 1000);
        source.SetClip(std::make_shared<SoundClip>("second", samples));
    }
    void Frame(double seconds) {
        clock->Advance(seconds);
        engine.Frame();
    }
};

TEST_F(SoundSourceTest, PlaysPausesAndEndsInGameTimeWithoutADevice) {
    EXPECT_FLOAT_EQ(source.GetClip()->GetLength(), 1);
    source.Play();
    Frame(0.4);
    source.Pause();
    EXPECT_FALSE(source.IsPlaying());
    // These five seconds pass while the source is paused and do not count. Played are 0.4, then
    // 0.9 and at last 1.1 seconds, which is past the end.
    Frame(5);
    EXPECT_NEAR(source.GetTime(), 0.4, 1e-3);
    source.Resume();
    Frame(0.5);
    EXPECT_TRUE(source.IsPlaying());
    Frame(0.2);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundSourceTest, StartsWhereItWasMovedAndLoops) {
    source.SetTime(0.75f);
    source.SetLoop(true);
    source.Play();
    Frame(0.5);
    EXPECT_TRUE(source.IsPlaying());
    // 0.75 and 0.5 make 1.25, and the loop takes the whole second off.
    EXPECT_NEAR(source.GetTime(), 0.25, 1e-3);
    source.Stop();
    // Resume continues a paused sound only. After Stop there is nothing to continue.
    source.Resume();
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundSourceTest, AMissingSoundIsOverAtOnce) {
    source.SetClip(std::make_shared<SoundClip>("missing"));
    // No frame runs between Play and the check: a clip without samples never counts as playing.
    source.Play();
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_FLOAT_EQ(source.GetClip()->GetLength(), 0);
}
}  // namespace
