/*
 * Reads small figures from text, plays their clips on a skeleton and checks the pose, the
 * callbacks and the faults reported. PlayClip hands back a play to which callbacks are tied
 * afterwards. They run in a later step and not inside the call, so even an event at time 0 is not
 * missed. Several tests give no figure at all: a clip that cannot be found then lasts 0.3 s, and
 * the callbacks still come.
 */
#include "engine/motion/Skeleton.h"

#include "engine/motion/SkeletonData.h"
#include "tests/engine/motion/MotionTest.h"

namespace {
// A key is written time=value, with the ease that leads to it in front. The clip "open" lasts 1 s
// and turns the lid within its first half, and "nod" holds the lid at 45 degrees for 0.2 s.
constexpr const char* Chest = R"(
figure 200x100
part body ItemAtlas[chest] at=10,0
part lid ItemAtlas[lid] in=body at=0,20 alpha=0.5   # hangs on the body
skin gold
  body ItemAtlas[gold]
clip open 1
  body move Linear 0=0,0 1=0,100
  body scale 0=2
  lid turn 0=0 Linear 0.5=90
  lid picture 0.5=ItemAtlas[open]
  event creak 0
  event bang 0.5
clip nod 0.2
  lid turn 0=45
)";

class SkeletonTest : public MotionTest {
protected:
    // Hides the Frame of MotionTest: here the skeletons are stepped and the tweens are not.
    void Frame(double seconds) {
        clock->Advance(seconds);
        Clock::BeginFrame();
        Skeleton::StepAll();
        Scene::FreeDestroyed();
    }
    static std::shared_ptr<const SkeletonData> Read(const char* text) {
        std::vector<SkeletonData::Fault> faults;
        auto data = SkeletonData::Read(text, faults);
        // A fault fails the test but does not end it, and the data is returned all the same.
        for (auto& fault : faults) ADD_FAILURE() << fault.line << ": " << fault.text;
        return data;
    }
    std::string PictureOf(const char* part) {
        // A part holds the number of its picture, which is looked up in the figure's list of
        // names. The part must exist, as the result of FindPart is not checked.
        return chest.GetData()->pictures[static_cast<std::size_t>(chest.FindPart(part)->picture)];
    }

    Skeleton& chest = object.Add<Skeleton>();
};

TEST_F(SkeletonTest, PosesItsPartsAsTheClipSays) {
    chest.SetData(Read(Chest));
    chest.PlayClip("open");
    Frame(0.25);
    const Skeleton::Part& lid = *chest.FindPart("lid");
    // 25 up, and 20 more from the lid's own place, doubled by the body's scale.
    EXPECT_NEAR(lid.place.tx, 10, 1e-3);
    EXPECT_NEAR(lid.place.ty, 25 + 40, 1e-3);
    EXPECT_NEAR(lid.place.a, 2 * std::sqrt(0.5f), 1e-3);  // 45 degrees
    EXPECT_EQ(lid.colour.a, 0.5f);
    EXPECT_EQ(PictureOf("lid"), "ItemAtlas[open]");  // its only key holds from the start
    chest.SetSkin("gold");
    EXPECT_EQ(PictureOf("body"), "ItemAtlas[gold]");
    // An unknown skin brings back the figure's own pictures instead of keeping the last skin.
    chest.SetSkin("none such");
    EXPECT_EQ(PictureOf("body"), "ItemAtlas[chest]");
}

TEST_F(SkeletonTest, TheHigherTrackWinsAndLeavesTheRest) {
    chest.SetData(Read(Chest));
    chest.PlayClip("open");
    chest.PlayClip("nod", true, 1);
    Frame(0.3);
    EXPECT_NEAR(chest.FindPart("body")->place.ty, 30, 1e-3);
    // At 0.3 s "open" alone would have turned the lid by 90 * 0.3 / 0.5 = 54 degrees. The 45 of
    // "nod" replace them, while the body, which "nod" does not mention, goes on rising.
    EXPECT_NEAR(chest.FindPart("lid")->place.a, 2 * std::sqrt(0.5f), 1e-3);
}

TEST_F(SkeletonTest, SendsEventsAndOneCompletionInOrderWhateverTheFrames) {
    chest.SetData(Read(Chest));
    for (double frame : {0.01, 0.3, 1 / 3.0}) {
        auto play = chest.PlayClip("open");
        // Tied in another order than that of the clip, which has creak at 0 and bang at 0.5 s.
        play.OnEvent("bang", Say("bang")).OnEvent("creak", Say("creak")).OnComplete(Say("end"));
        // The clip has no such event. It is sent just before the completion, so whoever waits for
        // it is not left waiting.
        play.OnEvent("misspelt", Say("misspelt"));
        EXPECT_EQ(Said(), "");
        for (double time = 0; time < 1.5; time += frame) Frame(frame);
        EXPECT_EQ(Said(), "creak bang misspelt end");
        EXPECT_TRUE(play.IsCurrent());  // rests on its last frame
    }
}

TEST_F(SkeletonTest, ALoopCompletesEachTimeAndQueuedOnesFollowIt) {
    chest.SetData(Read(Chest));
    chest.PlayClip("nod", true).OnComplete(Say("nod"));
    for (int i = 0; i < 5; ++i) Frame(0.1);
    // Half a second holds two full rounds of 0.2 s.
    EXPECT_EQ(Said(), "nod nod");
    chest.Queue("open").OnComplete(Say("open"));
    for (int i = 0; i < 20; ++i) Frame(0.1);
    // The loop finishes the round it is in, at 0.6 s, and then makes way. "open" does not loop, so
    // it completes once.
    EXPECT_EQ(Said(), "nod open");
    EXPECT_EQ(chest.GetCurrent().GetClip(), "open");
}

// Without a figure, and with one that lacks the clip.
class StandInTest : public SkeletonTest, public ::testing::WithParamInterface<const char*> {};

TEST_P(StandInTest, CompletesAfterAShortWhileAndSendsWhatIsWaitedFor) {
    if (GetParam()) chest.SetData(Read(GetParam()));
    // Without a figure the answer is yes for any name.
    EXPECT_EQ(chest.HasClip("fly"), !GetParam());  // one that is still to be loaded may have it
    auto play = chest.PlayClip("fly").OnEvent("land", Say("land")).OnComplete(Say("end"));
    EXPECT_EQ(play.GetDuration(), 0.3f);
    Frame(0.2);
    EXPECT_EQ(Said(), "");
    Frame(0.1);
    EXPECT_EQ(Said(), "land end");
    Frame(1);
    EXPECT_EQ(Said(), "");
}
INSTANTIATE_TEST_SUITE_P(Figures, StandInTest, ::testing::Values(nullptr, Chest));

TEST_F(SkeletonTest, AReplacedOrClearedPlayNeverCompletes) {
    chest.PlayClip("a").OnComplete(Say("a"));
    // Waits behind "a" and is dropped along with it when "c" is played on the same track.
    chest.Queue("b").OnComplete(Say("b"));
    Frame(0.1);
    auto play = chest.PlayClip("c").OnComplete(Say("c"));
    chest.PlayClip("d", false, 1).OnComplete(Say("d"));
    chest.ClearTrack(1);
    for (int i = 0; i < 9; ++i) Frame(0.1);
    EXPECT_EQ(Said(), "c");
    chest.ClearTracks();
    // "c" has completed but was still resting on its track until now.
    EXPECT_FALSE(play.IsCurrent());
}

TEST_F(SkeletonTest, ACompletionMayPlayTheNextClipOrDestroyTheFigure) {
    chest.PlayClip("a").OnComplete(Always([&] {
        // Runs in the middle of the step that completes "a", so the track is given a new play
        // while it is being stepped.
        chest.PlayClip("b").OnComplete(Always([&] {
            Say("b")();
            object.Destroy();
        }));
    }));
    for (int i = 0; i < 9; ++i) Frame(0.1);
    EXPECT_EQ(Said(), "b");
}

TEST_F(SkeletonTest, WaitsWhileInactiveOrFrozenAndFollowsItsSpeed) {
    object.SetActive(false);
    auto play = chest.PlayClip("a").OnComplete(Say("end"));
    Frame(0.3);
    // An inactive object accepts the clip but its time stands still.
    EXPECT_EQ(play.GetTime(), 0);
    object.SetActive(true);
    chest.Freeze(true);
    Frame(0.3);
    EXPECT_EQ(play.GetTime(), 0);
    chest.Freeze(false);
    chest.SetSpeed(2);
    Frame(0.1);
    EXPECT_NEAR(play.GetTime(), 0.2, 1e-5);
    chest.GoToLastFrame();
    // Going to the last frame sends nothing by itself, and the completion comes with the next
    // step.
    EXPECT_EQ(Said(), "");
    Frame(0.01);
    EXPECT_EQ(Said(), "end");
}

TEST_F(SkeletonTest, AFigureThatComesLateTakesOverWhatPlays) {
    auto play = chest.PlayClip("open").OnComplete(Say("end"));
    Frame(0.2);
    chest.SetData(Read(Chest));
    Frame(0.3);
    // 0.5 s have passed, more than the 0.3 s without a figure. The play has kept its time and
    // taken on the real length of 1 s, so the body is halfway up.
    EXPECT_EQ(Said(), "");
    EXPECT_NEAR(chest.FindPart("body")->place.ty, 50, 1e-3);
    for (int i = 0; i < 5; ++i) Frame(0.1);
    EXPECT_EQ(Said(), "end");
}

struct Fault {
    const char* line;
    const char* says;
};
class SkeletonTextTest : public ::testing::TestWithParam<Fault> {};

TEST_P(SkeletonTextTest, TellsWhatIsWrongAndKeepsTheRest) {
    // The line under test is the third, inside "clip idle", with a valid clip after it to show
    // that reading goes on.
    const std::string text = "part body A[b]\nclip idle 1\n" + std::string(GetParam().line) +
                             "\nclip last 1\n  body turn 0=1\n";
    std::vector<SkeletonData::Fault> faults;
    const auto data = SkeletonData::Read(text, faults);
    ASSERT_EQ(faults.size(), 1u);
    // Lines are counted from 1.
    EXPECT_EQ(faults[0].line, 3);
    EXPECT_NE(faults[0].text.find(GetParam().says), std::string::npos) << faults[0].text;
    EXPECT_EQ(data->FindClip("last")->channels.size(), 1u);
}
INSTANTIATE_TEST_SUITE_P(
    Lines, SkeletonTextTest,
    ::testing::Values(Fault{"head turn 0=1", "no part head"},
                      Fault{"body trun 0=1", "can move, turn"}, Fault{"body turn", "no keys"},
                      Fault{"body turn 0=ten", "no number"},
                      Fault{"body turn 1=0 0.5=1", "must rise"},
                      Fault{"body turn Outback 0=1", "no ease"},
                      Fault{"part hat in=head", "no part head"},
                      Fault{"part hat att=1,2", "has no att"}, Fault{"part body", "two parts"},
                      Fault{"clip idle 2", "two clips"}, Fault{"clip idle2 = idel", "no clip idel"},
                      Fault{"figure 0x10", "size"}, Fault{"event now", "event NAME"}));
TEST_F(SkeletonTest, AReplacedPlayKnowsItsClipAlsoOnceTheFigureIsGone) {
    chest.SetData(Read(Chest));
    const Skeleton::Play open = chest.PlayClip("open");
    chest.PlayClip("nod");
    chest.SetData(nullptr);
    // May come to lie in the memory of the figure let go above. A play that merely pointed there
    // could then read 5 or 6 instead of 1.
    const auto whereTheFigureLay = Read("figure 1x1\nclip a 5\nclip b 6");
    EXPECT_EQ(open.GetDuration(), 1);
}
}  // namespace
