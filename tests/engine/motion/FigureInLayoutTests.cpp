// Figures as a game meets them: named in a layout, loaded while the game runs.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/assets/Assets.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"

namespace fs = std::filesystem;

TEST(FigureInLayoutTest, PlaysOnceItIsLoadedAndAStandInAnswersForAMissingOne) {
    // The process number keeps test runs at the same time out of each other's files.
    const fs::path folder =
        fs::temp_directory_path() / ("murmelvale-figure-" + std::to_string(::getpid()));
    fs::create_directories(folder / "skeleton");
    fs::create_directories(folder / "layout");
    // A clip of one second that moves the part evenly from 0 to 10.
    std::ofstream(folder / "skeleton/box.skeleton")
        << "figure 300x200\npart box\nclip idle 1\n  box move Linear 0=0,0 1=10,0\n";
    std::ofstream(folder / "layout/Shelf.xml")
        << "<Node><Skeleton name='box' of='box' startingClip='idle'/><Skeleton name='gone' "
           "of='gone'/>"
           "<Particles name='sparks' of='GeneralAtlas[star]'/></Node>";
    {
        // The inner block ends the engine before its folder is deleted.
        const auto clock = std::make_shared<HandClock>(DateTime::Of(2026, 5, 1));
        Engine engine(
            {.assetFolder = folder, .display = Display::None, .time = clock, .threads = false});
        SceneObject& shelf = *Assets::InstantiateNow("Shelf", nullptr).GetObject();
        Skeleton& box = *shelf.FindNamed("box")->Find<Skeleton>();
        int ended = 0;
        // No file exists for this figure, yet whoever waits for the end of its clip must hear of
        // it exactly once, or a game would wait forever.
        shelf.FindNamed("gone")->Find<Skeleton>()->PlayClip("open").OnComplete(
            Always([&] { ++ended; }));
        // Loading takes place while frames run, so the figure is not asked for its data before
        // these.
        for (int i = 0; i < 5; ++i) {
            clock->Advance(0.1);
            engine.Frame();
        }
        ASSERT_TRUE(box.GetData());
        EXPECT_EQ(box.GetTransform().GetSize(), Vector2(300, 200));
        // At 0.4 seconds the part has to stand at 4.
        EXPECT_NEAR(box.FindPart("box")->place.tx, 10 * box.GetCurrent().GetTime(), 1e-4);
        EXPECT_GT(box.GetCurrent().GetTime(), 0.3f);
        EXPECT_EQ(ended, 1);
        EXPECT_EQ(shelf.FindNamed("sparks")->Find<Particles>()->picture, "GeneralAtlas[star]");
        // The atlas is not in the folder, and still there are particles.
        EXPECT_GT(shelf.FindNamed("sparks")->Find<Particles>()->GetCount(), 0);
    }
    fs::remove_all(folder);
}
