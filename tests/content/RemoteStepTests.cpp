/*
 * Compiles small content folders and checks what the rules for remote content make of them. The
 * first test marks an atlas for download, starts an engine on the compiled folder and waits for
 * the asset; the second checks a service's JSON.
 */
#include "ContentFolder.h"
#include "engine/assets/Assets.h"
#include "engine/frame/Engine.h"

namespace {

class RemoteContent : public ContentFolder {};

TEST_F(RemoteContent, ADesignerMarksWhatIsDownloadedFirst) {
    Write("art/a.art", "atlas Area3Atlas\ntree = plate\natlas HomeAtlas\ntree = plate\n");
    Write("remote.txt", "server .\ngroup Area3 atlas/Area3*\n");
    Compile();
    ASSERT_TRUE(succeeded);

    EngineSettings settings{.display = Display::None, .threads = false};
    settings.assetFolder = root / "assets";
    settings.dataFolder = root / "data";
    Engine engine(settings);
    EXPECT_TRUE(Assets::IsReady("HomeAtlas[tree]"));
    EXPECT_FALSE(Assets::IsReady("Area3Atlas[tree]"));
    DownloadProgress progress;
    Living asker;
    Assets::Download({"Area3Atlas[tree]"},
                     On(&asker, [&](DownloadProgress now) { progress = now; }));
    // Ten frames are the most it waits; a download that isn't done by then shows up in the IsReady
    // check below.
    for (int i = 0; i < 10 && !progress.done; ++i) engine.Frame();
    EXPECT_FALSE(progress.failed) << progress.error;
    EXPECT_TRUE(Assets::IsReady("Area3Atlas[tree]"));

    Write("remote.txt", "group Area3 atlas/Area4*\n");
    EXPECT_EQ(Compile().back(), "content/remote.txt:1: no asset is called atlas/Area4*");
}

TEST_F(RemoteContent, RemoteValuesOfTheBuiltInServicesAreChecked) {
    Write("service/remote-config.json", "{\"Round\": 30}");
    Compile();
    EXPECT_TRUE(succeeded);
    EXPECT_TRUE(std::filesystem::exists(Asset("service/remote-config.json")));
    Write("service/remote-config.json", "{\"Round\": }");
    // Only the beginning is fixed, so the parser's own wording may change.
    EXPECT_TRUE(Compile().back().starts_with("content/service/remote-config.json: "));
    EXPECT_FALSE(succeeded);
}

}  // namespace
