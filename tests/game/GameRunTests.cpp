/*
 * Tries out the harness that the game tests run on. Taps and drags are aimed at plates placed in
 * the scene and must reach the objects under those points. Restarts must keep the saved
 * preferences and the clock, and a run must reach the map even without an asset folder. Scripted
 * services must answer late, on release or with a failure. Tests with settings of their own fill
 * them in before they build the game, which takes them in its constructor.
 */
#include "tests/harness/GameRun.h"

#include <gtest/gtest.h>

#include "engine/draw/Image.h"
#include "engine/frame/Clock.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "engine/services/Services.h"
#include "engine/services/Stores.h"
#include "engine/ui/Button.h"
#include "tests/harness/ScriptedServices.h"
#include "ui/GameUIComponent.h"

namespace {
struct GameRunTest : testing::Test {
    GameRun game;
    Living hearer;
    static SceneObject& Plate(const char* name, Vector2 place) {
        auto& object = SceneObject::Create(name);
        object.GetTransform().SetLocalPosition(place);
        object.Add<Image>();
        return object;
    }
};

TEST_F(GameRunTest, TapsAndDragsReachWhatAPlayerWouldTouch) {
    auto& plate = Plate("plate", {200, -300});
    // The middle of the scene is the point 540,960 and y grows downwards here, so 540 + 200 gives
    // 740 and 960 + 300 gives 1260.
    EXPECT_EQ(GameRun::PointOf(plate), Vector2(740, 1260));
    std::string heard;
    plate.Add<Button>().Bind(On(&hearer, [&] { heard += "click "; }));
    game.TapOn("plate");
    // 30 below the middle still hits the plate, and 70 below misses it. With the tap by name that
    // makes two clicks.
    game.Tap({740, 1290});
    game.Tap({740, 1330});
    EXPECT_EQ(heard, "click click ");
    EXPECT_THROW(game.TapOn("no such plate"), std::runtime_error);

    auto& relay = Plate("cake", {0, 0}).Add<PointerRelay>();
    relay.dragged.Add(
        On(&hearer, [&](const PointerEvent& event) { heard = std::to_string(event.position.x); }));
    // Each drag event overwrites the text, so what remains is the last position, the middle of the
    // plate at 740.
    game.Drag(relay.GetObject(), plate);
    EXPECT_EQ(std::stof(heard), 740);
}

TEST_F(GameRunTest, ARestartKeepsWhatWasSavedAndTheTime) {
    Preferences::SetInt("coins", 5);
    game.Sleep(3600);
    game.Restart();
    EXPECT_EQ(Preferences::GetInt("coins"), 5);
    // The run's clock starts in the hour of 12, and the hour slept must survive the restart.
    EXPECT_EQ(Clock::UtcNow().Hour(), 13);
}

TEST(WholeRun, BeginsOnTheMapAlsoWithoutAssets) {
    GameRun::Settings with;
    with.begin = GameRun::Begin::Map;
    GameRun game(with);
    EXPECT_TRUE(GameManager::UI->IsInMapTopPanel());
    game.Restart();
    EXPECT_TRUE(GameManager::UI->IsInMapTopPanel());
}

TEST(ScriptedRun, ServicesObeyTheirScript) {
    GameRun::Settings with;
    ServiceScript& script = *with.script;
    script.Delay("documents.Write", 3);
    script.Hold("documents.Read");
    script.Fail("documents.Delete");
    GameRun game(with);
    Living hearer;
    std::string heard;
    const auto note = [&](const char* what) {
        return On(&hearer, [&heard, what](const ServiceAnswer& answer) {
            heard += answer.IsDone() ? what : "failed ";
        });
    };
    auto& documents = *Services::Get().documents;
    documents.Read("a", On(&hearer, [&] { heard += "read "; }));
    documents.Write("a", {{"coins", 1}}, note("written "));
    documents.Delete("a", note("deleted "));
    // The failure comes at once, the write is due after 3 seconds and so falls into the second
    // pass, and the read waits for its release. The answers therefore arrive in the opposite order
    // of the calls.
    game.Pass(2);
    EXPECT_EQ(heard, "failed ");
    game.Pass(2);
    EXPECT_EQ(heard, "failed written ");
    script.Release("documents.Read");
    game.Pass(0.1);
    EXPECT_EQ(heard, "failed written read ");
}
}  // namespace
