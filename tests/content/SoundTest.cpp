#include <gtest/gtest.h>

#include <cmath>

#include "tools/content/sounds/Music.h"
#include "tools/content/sounds/SoundRecipe.h"
#include "tools/content/sounds/Voices.h"

using namespace content;

namespace {

// Crossings of the middle line count the pitch of a plain tone.
double PitchOf(const Samples& sound) {
    int crossings = 0;
    for (std::size_t i = 1; i < sound.size() / 2; ++i)
        crossings += sound[i - 1] < 0 && sound[i] >= 0;
    return crossings * 2.0 * SAMPLE_RATE / double(sound.size());
}

TEST(Sound, ASeriesRisesAlongItsScale) {
    Report report;
    const auto recipes =
        ReadSounds("a", "s_1..8 rise=major room=0 = tone C4 time=500 wave=sine hold\n", report);
    ASSERT_EQ(recipes.size(), 8u);
    EXPECT_EQ(recipes[7].names, std::vector<std::string>{"s_8"});
    const double first = PitchOf(RenderSound(recipes[0], report).Left());
    EXPECT_NEAR(first, 261.6, 6);
    EXPECT_NEAR(PitchOf(RenderSound(recipes[4], report).Left()) / first, 1.498, 0.03);  // a fifth
    EXPECT_NEAR(PitchOf(RenderSound(recipes[7], report).Left()) / first, 2, 0.03);      // an octave
    EXPECT_EQ(report.Errors(), 0);
}

TEST(Sound, IsAsLoudAsItSaysAndEndsSilently) {
    Report report;
    const auto recipes =
        ReadSounds("a", "a, b level=-12 = notes C5,E5 voice=bell + noise 900 time=90\n", report);
    ASSERT_EQ(recipes.size(), 1u);
    EXPECT_EQ(recipes[0].names, (std::vector<std::string>{"a", "b"}));
    const Track track = RenderSound(recipes[0], report);
    EXPECT_NEAR(20 * std::log10(track.Peak()), -12, 0.1);
    EXPECT_LT(std::abs(track.Left().back()), 0.001);
}

// The last note rings into the beginning, and so does the room around it.
TEST(Music, LoopsWithoutASeam) {
    Report report;
    const Track track = RenderMusic(
        "a", "tempo=120 beats=4 room=50%\na = | C4 . . G4 | E4 . . C5 |\nstrings : a\nbell : a\n",
        report);
    EXPECT_EQ(report.Errors(), 0);
    const Samples& sound = track.Left();
    ASSERT_EQ(sound.size(), std::size_t(4 * SAMPLE_RATE));  // two bars of four beats, to the sample
    float largest = 0, strongest = 0;
    for (std::size_t i = sound.size() - 2000; i < sound.size(); ++i) {
        largest = std::max(largest, std::abs(sound[i] - sound[i - 1]));
        strongest = std::max(strongest, std::abs(sound[i]));
    }
    EXPECT_LE(std::abs(sound.front() - sound.back()), largest * 1.5f);
    EXPECT_GT(strongest, 0.02f);  // a fade to silence would be a seam too
}

}  // namespace
