// The small pieces that the screens of features share.
#include "engine/motion/Particles.h"
#include "engine/scene/SceneObject.h"
#include "framework/util/LoadGate.h"
#include "tests/harness/GameRun.h"
#include "ui/effects/TimedEffect.h"
#include "ui/effects/loops/ShakeController.h"

// An action counts once however often it is called, and dropping its last copy counts as an answer
// too. So a load that is cancelled cannot keep the gate shut.
TEST(LoadGate, OpensWhenEachLoadHasAnsweredOrWasGivenUp) {
    LoadGate gate;
    const Action<> answered = gate.Add();
    Action<> givenUp = gate.Add();
    answered();
    answered();
    EXPECT_FALSE(gate.IsOpen());
    givenUp = nullptr;
    EXPECT_TRUE(gate.IsOpen());

    const Action<> late = gate.Add();
    gate.Reset();
    // Kept in a variable, for a dropped action would open the gate. The late answer belongs to the
    // time before Reset and must not count for this one.
    const Action<> ofTheNextShowing = gate.Add();
    late();
    EXPECT_FALSE(gate.IsOpen());
}

TEST(TimedEffect, ASecondPlayGetsItsWholeTime) {
    GameRun game;
    SceneObject& sparkle = SceneObject::Create("sparkle");
    TimedEffect effect;
    effect.Play(sparkle, 1);
    game.Pass(0.8);
    // 1.6 seconds after the first play the effect is still on, so its first timer must not end the
    // second showing.
    effect.Play(sparkle, 1);
    game.Pass(0.8);
    EXPECT_TRUE(sparkle.IsActive());
    game.Pass(0.4);
    EXPECT_FALSE(sparkle.IsActive());
}

TEST(TimedEffect, StartsParticlesThatDoNotStartByThemselves) {
    GameRun game;
    SceneObject& effect = SceneObject::Create("effect");
    auto& sparks = SceneObject::Create("sparks", &effect).Add<Particles>();
    sparks.playsAtStart = false;
    sparks.burst = 5;
    effect.SetActive(false);
    TimedEffect timed;
    timed.Play(effect, 1);
    EXPECT_EQ(sparks.GetCount(), 5);
    // Now both the activation and Play could start the burst, which would give 10.
    sparks.playsAtStart = true;
    timed.Play(effect, 1);
    EXPECT_EQ(sparks.GetCount(), 5) << "not twice";
}

TEST(ShakeController, MovesItsObjectAndPutsItBack) {
    GameRun game;
    auto& shaker = SceneObject::Create("screen").Add<ShakeController>();
    shaker.StartShake();
    game.Pass(0.05);
    // Measured early, while the shake is strong; by 0.2 seconds the object has to be back at its
    // origin.
    EXPECT_GT(shaker.GetTransform().GetAnchoredPosition().Length(), 5);
    game.Pass(0.15);
    EXPECT_NEAR(shaker.GetTransform().GetAnchoredPosition().Length(), 0, 0.01);
}
