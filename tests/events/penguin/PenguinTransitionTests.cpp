/*
 * Drives the contest transition through its timeline and logs when its two callbacks run. The
 * fixture gives the overlay the scene objects it refers to, Play starts a run under a name, and
 * the tests let time pass and read the log for the order of the callbacks.
 */
#include <gtest/gtest.h>

#include "engine/draw/Image.h"
#include "engine/scene/SceneObject.h"
#include "events/penguin/screens/PenguinContestTransition.h"
#include "tests/ui/UITest.h"

namespace {
struct PenguinTransition : UITest {
    PenguinTransition() {
        const auto part = [this](const char* name) -> SceneObject& {
            return SceneObject::Create(name, &overlay.GetObject());
        };
        overlay.bg = &part("bg").Add<Image>();
        overlay.moveRoot = &part("figure").GetTransform();
        overlay.startRef = &part("start").GetTransform();
        overlay.endRef = &part("end").GetTransform();
        overlay.endRef->SetLocalPosition({500, 0});
    }
    void Play(const std::string& name) {
        overlay.PlayOnThis(Always([=, this] { log += name + " covered; "; }),
                           Always([=, this] { log += name + " done; "; }));
    }

    std::string log;
    PenguinContestTransition& overlay =
        SceneObject::Create("overlay").Add<PenguinContestTransition>();
};

TEST_F(PenguinTransition, ReportsTheCoverHalfwayAndHidesAtTheEnd) {
    Play("a");
    Pass(0.7);
    EXPECT_EQ(log, "");
    Pass(0.2);
    EXPECT_EQ(log, "a covered; ");
    Pass(0.8);
    EXPECT_EQ(log, "a covered; a done; ");
    EXPECT_NEAR(overlay.moveRoot->GetLocalPosition().x, 500, 0.1);
    EXPECT_FALSE(overlay.GetObject().IsActiveSelf());
}

TEST_F(PenguinTransition, ReplacedOrDestroyedPlayRunsEachActionOnce) {
    Play("a");
    Pass(1);
    // After one second run a has been covered but is not done, so starting b has to finish a at
    // once.
    Play("b");
    EXPECT_EQ(log, "a covered; a done; ");
    // No time has passed for run b, so both of its callbacks are still owed when its object goes.
    overlay.GetObject().Destroy();
    Pass(2);
    EXPECT_EQ(log, "a covered; a done; b covered; b done; ");
}
}  // namespace
