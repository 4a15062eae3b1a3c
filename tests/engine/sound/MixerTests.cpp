#include "engine/sound/Mixer.h"

#include <gtest/gtest.h>
#include <sndfile.h>
#include <unistd.h>

namespace {
std::shared_ptr<Voice> Tone(std::size_t frames, std::int16_t height = 8192) {
    auto samples = std::make_shared<Samples>();
    samples->data.assign(frames, height);
    auto voice = std::make_shared<Voice>();
    voice->samples = samples;
    voice->playing = true;
    return voice;
}

struct MixerTest : testing::Test {
    Mixer mixer;
    std::vector<float> stereo;
    void Mix(std::size_t frames) {
        stereo.assign(2 * frames, 9);
        mixer.Mix(stereo.data(), frames);
    }
    float Left(std::size_t frame) const { return stereo[2 * frame]; }
    float Right(std::size_t frame) const { return stereo[2 * frame + 1]; }
};

TEST_F(MixerTest, ASoundPlaysOnceAndALoopHasNoSeam) {
    auto once = Tone(100);
    mixer.Add(once);
    Mix(200);
    EXPECT_FLOAT_EQ(Left(99), 0.25f);
    EXPECT_FLOAT_EQ(Left(100), 0);
    EXPECT_FALSE(once->playing);
    EXPECT_EQ(mixer.VoiceCount(), 0u);

    auto loop = Tone(100);
    loop->loop = true;
    loop->pitch = 1.37f;
    mixer.Add(loop);
    Mix(1000);
    for (std::size_t i = 0; i < 1000; ++i) ASSERT_NEAR(Left(i), 0.25f, 1e-5) << i;
    EXPECT_TRUE(loop->playing);
}

TEST_F(MixerTest, PitchShortensAndPanSilencesTheOtherSide) {
    auto high = Tone(100);
    high->pitch = 2;
    high->pan = 1;
    mixer.Add(high);
    Mix(60);
    EXPECT_FLOAT_EQ(Left(10), 0);
    EXPECT_FLOAT_EQ(Right(10), 0.25f);
    EXPECT_FLOAT_EQ(Right(50), 0);
}

TEST_F(MixerTest, StoppingAndVolumeNeverClick) {
    auto voice = Tone(48'000);
    mixer.Add(voice);
    Mix(10);
    float last = Left(9);
    voice->volume = 0.2f;
    for (int i = 0; i < 2; ++i) {
        Mix(480);
        for (std::size_t frame = 0; frame < 480; ++frame) {
            ASSERT_LT(std::abs(Left(frame) - last), 0.01f);
            last = Left(frame);
        }
        voice->playing = false;
    }
    EXPECT_EQ(last, 0);
    EXPECT_EQ(mixer.VoiceCount(), 0u);
}

TEST_F(MixerTest, TooManySoundsSilenceTheLeastImportantAndNeverOverflow) {
    std::vector<std::shared_ptr<Voice>> voices;
    for (std::size_t i = 0; i <= Mixer::HeardVoices; ++i) {
        voices.push_back(Tone(48'000, i == 0 ? 32'000 : 0));
        voices.back()->importance = i == 0 ? -1 : 0;
        mixer.Add(voices.back());
    }
    Mix(480);
    EXPECT_EQ(Left(479), 0);
    EXPECT_TRUE(voices[0]->playing);
    voices[0]->importance = 1;
    for (auto& voice : voices) voice->samples = voices[0]->samples;
    Mix(480);
    EXPECT_GT(Left(479), 0.9f);
    EXPECT_LE(Left(479), 1);
}

TEST(Samples, ALengthIsReadWithoutTheSound) {
    const std::string file = testing::TempDir() + "length" + std::to_string(getpid()) + ".wav";
    SF_INFO info{.samplerate = 44'100, .channels = 2, .format = SF_FORMAT_WAV | SF_FORMAT_PCM_16};
    const std::vector<short> loud(2 * 30'000, 1000);
    SNDFILE* sound = sf_open(file.c_str(), SFM_WRITE, &info);
    sf_writef_short(sound, loud.data(), 30'000);
    sf_close(sound);
    EXPECT_NEAR(ReadLength(file)->Length(), ReadSamples(file)->Length(), 0.001);
    std::remove(file.c_str());
    EXPECT_FALSE(ReadLength(file));
}

TEST_F(MixerTest, WithoutADeviceASoundEndsWhenItWouldHaveEnded) {
    auto voice = Tone(48'000);
    mixer.Add(voice);
    mixer.Skip(0.9);
    EXPECT_TRUE(voice->playing);
    mixer.Skip(0.2);
    EXPECT_FALSE(voice->playing);
}
}  // namespace
