/*
 * Runs a particle emitter in small frames and checks how many sparks live at a given moment and
 * what they draw. The fixture gives rate, life and burst round numbers, so the expected counts
 * follow from them: after the burst has died, about 100 a second times 0.2 s are alive.
 */
#include "engine/motion/Particles.h"

#include "engine/draw/output/Batches.h"
#include "engine/draw/output/Texture.h"
#include "tests/engine/scene/SceneTest.h"

namespace {
class ParticlesTest : public SceneTest {
protected:
    ParticlesTest() {
        Frame();
        sparks.rate = 100;
        sparks.duration = 0.5f;
        sparks.life = 0.2f;
        sparks.burst = 10;
    }
    void Pass(double seconds) {
        // Rounded, since a product just under a whole number would otherwise lose its last frame.
        for (int i = 0; i < std::lround(seconds * 100); ++i) Frame(0.01);
    }
    SceneObject& object = SceneObject::Create("sparks");
    Particles& sparks = object.Add<Particles>();
};

TEST_F(ParticlesTest, ComeForAWhileThenTheLastOnesFinish) {
    sparks.Play();
    EXPECT_EQ(sparks.GetCount(), 10);
    Pass(0.4);
    EXPECT_GT(sparks.GetCount(), 10);
    EXPECT_LT(sparks.GetCount(), 30);  // a fifth of a second's worth
    // Now at 0.52 s: nothing new comes after 0.5 s, but the latest sparks live until about 0.7 s.
    Pass(0.12);
    EXPECT_GT(sparks.GetCount(), 0);
    Pass(0.3);
    EXPECT_FALSE(sparks.IsPlaying());
}

TEST_F(ParticlesTest, StopLetsTheLivingFinishAndSwitchingOffAndOnStartsAnew) {
    sparks.loops = true;
    sparks.Play();
    Pass(2);
    EXPECT_TRUE(sparks.IsPlaying());
    sparks.Stop();
    EXPECT_GT(sparks.GetCount(), 0);
    Pass(0.3);
    EXPECT_EQ(sparks.GetCount(), 0);
    object.SetActive(false);
    object.SetActive(true);
    // No Play is needed here, and the count is the fresh burst alone.
    EXPECT_EQ(sparks.GetCount(), 10);
}

TEST_F(ParticlesTest, KeepTheirDetailWhileSomeVanish) {
    sparks.loops = true;
    sparks.startSize = 128;
    sparks.Play();
    Pass(1);
    Batches batches;
    batches.Clear({1000, 1000});
    sparks.Draw(batches, {.toScreen = {1, 0, 0, 1, 500, 500}});
    ASSERT_EQ(batches.All().size(), 1u);
    EXPECT_EQ(batches.All()[0].texture->GetSize(), (Vector2Int{128, 128}));
}
}  // namespace
