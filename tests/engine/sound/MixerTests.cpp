/*
 * Mixes voices of constant height, so that a seam, a jump or a gap shows in the numbers at once.
 * Each case adds voices to the fixture's mixer, mixes a stretch and reads single frames of the
 * interleaved stereo result, which lasts until the next mix. The cases with sound files write a
 * temporary file first and compare what the engine reads from it with a plain decode by
 * libsndfile. A voice is shared with the mixer, so fields changed here count from the next mix on.
 */
#include "engine/sound/Mixer.h"

#include <gtest/gtest.h>
#include <sndfile.h>
#include <unistd.h>

namespace {
// A 16-bit height is divided by 32768 on its way to the output: the usual 8192 is heard as 0.25.
// The samples keep their default rate and single channel, at which one of their frames makes one
// mixed frame.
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
        // The 9 lies far outside the output's range, so a frame that the mixer failed to write
        // cannot pass for silence.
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
    // One pass now takes 100 / 1.37, about 73 frames, so the thirteen wraps within 1000 frames
    // fall between two samples. A blend with anything but the loop's first frame would dip below
    // 0.25 there.
    loop->pitch = 1.37f;
    mixer.Add(loop);
    Mix(1000);
    for (std::size_t i = 0; i < 1000; ++i) ASSERT_NEAR(Left(i), 0.25f, 1e-5) << i;
    EXPECT_TRUE(loop->playing);
}

// At pitch 2 the 100 samples are used up after 50 frames, so frame 50 is the first silent one. Pan
// 1 leaves the right side at its full 0.25.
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
    // The output has to sink from 0.25 to 0.05. Done in one frame that is a step of 0.2, twenty
    // times what is allowed below.
    voice->volume = 0.2f;
    for (int i = 0; i < 2; ++i) {
        Mix(480);
        for (std::size_t frame = 0; frame < 480; ++frame) {
            ASSERT_LT(std::abs(Left(frame) - last), 0.01f);
            last = Left(frame);
        }
        // Stopping between the two mixes makes the second one fade the voice to zero. Only after
        // that fade may the mixer drop it.
        voice->playing = false;
    }
    EXPECT_EQ(last, 0);
    EXPECT_EQ(mixer.VoiceCount(), 0u);
}

TEST_F(MixerTest, TooManySoundsSilenceTheLeastImportantAndNeverOverflow) {
    std::vector<std::shared_ptr<Voice>> voices;
    // One voice more than can be heard: the first is loud but least important, the others are
    // silent. Any sound in the output therefore comes from the first.
    for (std::size_t i = 0; i <= Mixer::HeardVoices; ++i) {
        voices.push_back(Tone(48'000, i == 0 ? 32'000 : 0));
        voices.back()->importance = i == 0 ? -1 : 0;
        mixer.Add(voices.back());
    }
    Mix(480);
    EXPECT_EQ(Left(479), 0);
    // An unheard voice goes on playing, so it can come back when its importance rises.
    EXPECT_TRUE(voices[0]->playing);
    voices[0]->importance = 1;
    // Now each voice is loud, at 32000 / 32768 or about 0.98. Their plain sum would leave the
    // range, and the output must still end between 0.9 and 1.
    for (auto& voice : voices) voice->samples = voices[0]->samples;
    Mix(480);
    EXPECT_GT(Left(479), 0.9f);
    EXPECT_LE(Left(479), 1);
}

struct SoundFileTest : MixerTest {
    // The process number keeps test processes that run side by side from writing to the same file.
    const std::string file = testing::TempDir() + "sound" + std::to_string(getpid());
    ~SoundFileTest() override { std::remove(file.c_str()); }
    void Write(int format, int rate, const std::vector<short>& stereo) const {
        SF_INFO info{.samplerate = rate, .channels = 2, .format = format};
        SNDFILE* sound = sf_open(file.c_str(), SFM_WRITE, &info);
        // libsndfile counts frames here, not values, and a stereo frame has two values.
        sf_writef_short(sound, stereo.data(), std::ssize(stereo) / 2);
        sf_close(sound);
    }
    // Decodes the complete file at once, as the measure for what ReadSamples streams.
    std::shared_ptr<Samples> ReadWhole() const {
        // libsndfile wants this zeroed before it opens a file for reading, and then fills it in.
        SF_INFO info{};
        SNDFILE* sound = sf_open(file.c_str(), SFM_READ, &info);
        auto samples = std::make_shared<Samples>();
        samples->rate = info.samplerate;
        samples->channels = info.channels;
        samples->data.resize(static_cast<std::size_t>(info.frames * info.channels));
        sf_readf_short(sound, samples->data.data(), info.frames);
        sf_close(sound);
        return samples;
    }
};

TEST_F(SoundFileTest, ALengthIsReadWithoutTheSound) {
    Write(SF_FORMAT_WAV | SF_FORMAT_PCM_16, 44'100, std::vector<short>(2 * 30'000, 1000));
    EXPECT_NEAR(ReadLength(file)->Length(), ReadSamples(file)->Length(), 0.001);
    std::remove(file.c_str());
    // The file is gone by now, so this also shows the empty result for a file that cannot be
    // opened.
    EXPECT_FALSE(ReadLength(file));
}

// It is decoded while it plays, and nobody hears that: not where its pieces meet, not at the loop's
// seam and not behind a jump.
TEST_F(SoundFileTest, ALongSoundTakesLittleMemoryAndSoundsAsWhenItIsWhole) {
    constexpr int Rate = 8000, Frames = 12 * Rate;
    std::vector<short> melody;
    for (int i = 0; i < Frames; ++i) {
        const double time = static_cast<double>(i) / Rate;
        // The left side rises and the right side falls, so a piece taken from a wrong place or
        // with its sides swapped differs from the expected one.
        for (const double pitch : {300 + 40 * time, 700 - 30 * time})
            melody.push_back(static_cast<short>(9000 * std::sin(6.2832 * pitch * time)));
    }
    Write(SF_FORMAT_OGG | SF_FORMAT_VORBIS, Rate, melody);
    const auto samples = ReadSamples(file);
    const auto whole = ReadWhole();
    ASSERT_EQ(samples->FrameCount(), whole->FrameCount());
    EXPECT_LT(samples->data.size() + samples->file.size(), whole->data.size());

    auto streamed = Tone(0), expected = Tone(0);
    streamed->samples = samples;
    expected->samples = whole;
    // A second mixer, so that both voices can be mixed on their own and compared frame by frame.
    Mixer other;
    for (const auto& voice : {streamed, expected}) {
        voice->loop = true;
        voice->pitch = 0.9f;
    }
    mixer.Add(streamed);
    other.Add(expected);
    std::vector<float> wanted(2 * 1000);
    // At pitch 0.9 the 12 s last 13.33 s, which is 640 pieces at 48000 frames a second. The loop's
    // seam is thus passed before the jump at piece 650, and 50 pieces follow the jump.
    for (int piece = 0; piece < 700; ++piece) {  // 14.6 s
        if (piece == 650) streamed->position = expected->position = 50'000;
        Mix(1000);
        other.Mix(wanted.data(), 1000);
        ASSERT_EQ(stereo, wanted) << "after " << piece * 1000 << " frames";
    }
}

TEST_F(MixerTest, WithoutADeviceASoundEndsWhenItWouldHaveEnded) {
    auto voice = Tone(48'000);
    mixer.Add(voice);
    // The voice lasts one second: 0.9 s leave it playing, and 1.1 s in all are past its end.
    mixer.Skip(0.9);
    EXPECT_TRUE(voice->playing);
    mixer.Skip(0.2);
    EXPECT_FALSE(voice->playing);
}
}  // namespace
