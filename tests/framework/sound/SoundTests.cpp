/*
 * Plays recordings that it writes itself and looks at the sources behind the sound manager. A play
 * call returns a serial id, with 0 for a refusal, and Find looks up the playing source by that id.
 * Frames move fades and playing positions on, so the frame lengths are chosen to fall inside or
 * after a fade or a recording. The last part checks, on a group of its own, which sound gives way
 * when no player is free.
 */
#include <sndfile.h>

#include "framework/sound/SoundExtension.h"
#include "tests/framework/assets/AssetWorld.h"

namespace {
struct SoundTest : AssetWorld {
    // A sound of so many seconds.
    void Record(const std::string& name, int seconds) {
        std::filesystem::create_directories(folder / "assets/sound");
        SF_INFO info{.samplerate = 8000, .channels = 1, .format = SF_FORMAT_WAV | SF_FORMAT_PCM_16};
        SNDFILE* file =
            sf_open((folder / "assets/sound" / (name + ".wav")).c_str(), SFM_WRITE, &info);
        // At 8000 samples a second and one channel, 2 seconds are 16000 samples. With one channel
        // the count of samples is also the count of frames.
        const std::vector<short> samples(static_cast<std::size_t>(seconds * 8000), 100);
        sf_write_short(file, samples.data(), seconds * 8000);
        // Closing completes the file's header, so it has to happen before the game reads the
        // recording.
        sf_close(file);
    }
    SoundTest() {
        Record("BGM_Area1", 30);
        Record("BGM_Board", 30);
        Record("pop", 2);
        Write("assets/NoUnloadSounds.txt", R"(["pop"])");
        Start();
        Frames(2);
    }
    static SoundManager& Sounds() { return *GameManager::Sound; }
    // The player that plays this sound, or none.
    static const SoundSource* Find(int serialId) {
        // Paused and stopped sounds are not found either, so a check across a pause has to keep
        // the source it got before.
        for (auto* agent : GameManager::Sound->GetObject().FindAllBeneath<SoundAgent>())
            if (agent->SerialId() == serialId && agent->IsPlaying()) return &agent->Source();
        return nullptr;
    }
};

TEST_F(SoundTest, MusicFadesInAndMakesWayForTheNext) {
    const int area = SoundExtension::PlayAreaMusic();
    Frames(2);
    ASSERT_TRUE(Find(area));
    EXPECT_EQ(Find(area)->GetClip()->GetName(), "BGM_Area1");
    EXPECT_LT(Find(area)->GetVolume(), 0.1f);
    for (int i = 0; i < 5; ++i) Frame(0.25);
    const float full = Find(area)->GetVolume();
    EXPECT_GT(full, 0.3f);
    // Longer than the 30 seconds of the recording, so a source that still plays must have begun
    // again.
    Frame(40);
    EXPECT_TRUE(Find(area)) << "it plays again and again";

    const int board = SoundExtension::PlayMusic("BGM_Board");
    Frames(2);
    EXPECT_FALSE(Find(area));
    // A fade-out of 1 second: after half a second the music is quieter but still there, after 1.5
    // seconds it is gone.
    SoundExtension::StopMusic(1);
    Frame(0.25);
    Frame(0.25);
    ASSERT_TRUE(Find(board));
    EXPECT_LT(Find(board)->GetVolume(), full);
    for (int i = 0; i < 4; ++i) Frame(0.25);
    EXPECT_FALSE(Find(board));
}

TEST_F(SoundTest, SwitchesSilenceWhatPlaysAndStartNothingNew) {
    const int area = SoundExtension::PlayAreaMusic();
    Frames(2);
    SoundExtension::MuteMusic(true);
    EXPECT_TRUE(Find(area)->IsMute());
    // A refused request gives 0 and doesn't push out the silenced music, which is heard again when
    // the switch is turned back.
    EXPECT_EQ(SoundExtension::PlayMusic("BGM_Board"), 0);
    EXPECT_TRUE(Find(area));
    SoundExtension::MuteMusic(false);
    EXPECT_FALSE(Find(area)->IsMute());
    SoundExtension::MuteAudio(true);
    EXPECT_EQ(SoundExtension::PlayAudio("pop"), 0);
}

TEST_F(SoundTest, ASoundCanBeStoppedWhileItLoads) {
    const int music = SoundExtension::PlayMusic("BGM_Board");
    EXPECT_TRUE(Sounds().IsLoadingSound(music));
    // The id is valid from the call on, before the recording is loaded. Stopping it now keeps the
    // sound from starting when the load is done.
    EXPECT_TRUE(Sounds().StopSound(music));
    Frames(3);
    EXPECT_FALSE(Find(music));
    EXPECT_FALSE(Sounds().StopSound(99));
}

TEST_F(SoundTest, APausedSoundGoesOnWhereItWasAndAsLoud) {
    const int pop = SoundExtension::PlayAudio("pop");
    Frames(2);
    const SoundSource& source = *Find(pop);
    const float full = source.GetVolume();
    // Without a fade the source stops at once and comes back at full volume. With 0.4 seconds it
    // plays on while it fades and comes back from 0. In both rounds together it plays about 1.5
    // seconds, which has to stay below the 2 seconds of "pop".
    for (const float fade : {0.0f, 0.4f}) {
        Sounds().PauseSound(pop, fade);
        EXPECT_EQ(source.IsPlaying(), fade > 0);
        for (int i = 0; i < 2; ++i) Frame(0.25);
        const float place = source.GetTime();
        Frame(5);
        EXPECT_FALSE(source.IsPlaying());
        Sounds().ResumeSound(pop, fade);
        ASSERT_TRUE(source.IsPlaying());
        EXPECT_EQ(source.GetTime(), place);
        EXPECT_EQ(source.GetVolume(), fade > 0 ? 0 : full);
        for (int i = 0; i < 2; ++i) Frame(0.25);
        EXPECT_EQ(source.GetVolume(), full);
    }
}

TEST_F(SoundTest, AForbiddenSoundIsNotEvenLoaded) {
    Sounds().ForbidSound("pop", true);
    // Forbidding twice and allowing once is enough to play it again: the ban is a switch, not a
    // count.
    Sounds().ForbidSound("pop", true);
    EXPECT_EQ(SoundExtension::PlayAudio("pop"), 0);
    Sounds().ForbidSound("pop", false);
    EXPECT_TRUE(Sounds().IsLoadingSound(SoundExtension::PlayAudio("pop")));
}

// Two players hold one recording; the end of one play must not cut the other off.
TEST_F(SoundTest, EndingOnePlayLeavesTheOtherOfTheSameSound) {
    const int first = SoundExtension::PlayAudio("pop");
    Frame();
    Frame(1);
    const int second = SoundExtension::PlayAudio("pop");
    ASSERT_TRUE(Find(second)) << "it is in memory";
    // The first play is now about 2.2 seconds old and over; the second is at 1.2 of its 2 seconds
    // and must keep its clip.
    Frame(1.2);
    Frame();
    EXPECT_FALSE(Find(first));
    EXPECT_TRUE(Find(second));
    EXPECT_TRUE(Find(second)->GetClip());
    Frame(1);
    EXPECT_FALSE(Find(second));
}

struct Replacement {
    std::vector<int> playing;  // priorities, oldest first
    int priority;
    bool avoidSame;
    int replaced;  // place in `playing`; -1: the new sound is dropped
};
struct ReplacementTest : SoundTest, testing::WithParamInterface<Replacement> {};
TEST_P(ReplacementTest, TheLeastImportantGivesWay) {
    const auto& [playing, priority, avoidSame, replaced] = GetParam();
    SoundGroup group("Test", avoidSame, false, 1);
    std::vector<SoundAgent*> agents;
    const auto clip = Assets::LoadNow(AssetKind::Sound, "BGM_Board").GetSound();
    for (std::size_t i = 0; i < playing.size(); ++i) {
        agents.push_back(&SceneObject::Create("agent").Add<SoundAgent>());
        group.AddAgent(*agents.back());
    }
    for (std::size_t i = 0; i < playing.size(); ++i) {
        // A frame after each play gives the sounds different ages, so that "oldest" is well
        // defined. Their ids are 1, 2 and so on, which leaves 9 for the new sound.
        group.Play(static_cast<int>(i) + 1, clip, {.priority = playing[i]});
        Frame();
    }
    // With a player still free the new sound would need no replacement, and the case would show
    // nothing.
    EXPECT_FALSE(group.HasAvailableSoundAgent());
    EXPECT_EQ(group.Play(9, clip, {.priority = priority}), replaced >= 0);
    for (std::size_t i = 0; i < agents.size(); ++i)
        EXPECT_EQ(agents[i]->SerialId() == 9, static_cast<int>(i) == replaced);
}
// 10 against 5 and 0 replaces the 0. Among equal priorities the oldest gives way, unless avoidSame
// is set, in which case the new sound is dropped. 3 against 4 and 6 is below both and is dropped
// as well.
INSTANTIATE_TEST_SUITE_P(Sounds, ReplacementTest,
                         testing::Values(Replacement{{5, 0}, 10, false, 1},
                                         Replacement{{3, 3, 3}, 3, false, 0},
                                         Replacement{{3, 3, 3}, 3, true, -1},
                                         Replacement{{4, 6}, 3, false, -1}));
}  // namespace
