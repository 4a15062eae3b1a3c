/*
 * Loads scenes that are on disk, offered for download or unknown, and follows the loading bar and
 * the scene root through it.
 */
#include "tests/framework/assets/AssetWorld.h"
#include "ui/bars/MenuLoadingBarManager.h"

namespace {
struct LoadingBar : AssetWorld {
    MenuLoadingBarManager* bar = nullptr;

    // Builds the bar from bare objects and lets one frame pass, so that it has started before a
    // load begins.
    void ShowBar() {
        auto& object = SceneObject::Create("bar");
        bar = &object.Add<MenuLoadingBarManager>();
        bar->loadingFill = &SceneObject::Create("fill", &object).Add<Image>();
        bar->progressText = &SceneObject::Create("text", &object).Add<Text>();
        Frame();
    }
    // The answer is written to a local variable, so it has to come within the ten frames. An empty
    // result means that none came.
    std::string Load(const char* scene) {
        std::string answer;
        GameManager::Scene->LoadSceneAsync(
            scene, On(&hearer, [&](bool loaded) { answer = loaded ? "loaded" : "failed"; }));
        Frames(10);
        return answer;
    }
};

TEST_F(LoadingBar, FillsAsASceneIsDownloadedAndTakesTheFormerOnesPlace) {
    Write("assets/layout/Village.xml", "<Image name=\"barn\"/>");
    Offer("layout/Town.xml", "<Image name=\"tower\"/>");
    Start();
    ShowBar();
    EXPECT_EQ(bar->progressText->GetText(), "Loading...0%");
    EXPECT_EQ(Load("Village"), "loaded");
    EXPECT_TRUE(Scene::Root().FindChild("barn"));
    EXPECT_EQ(Load("Town"), "loaded");
    EXPECT_EQ(bar->progressText->GetText(), "Loading...100%");
    EXPECT_EQ(bar->loadingFill->GetFill(), 1);
    EXPECT_FALSE(Scene::Root().FindChild("barn"));
    EXPECT_TRUE(Scene::Root().FindChild("tower"));
    // A failed load must not remove the scene that stands, so the tower is still there.
    EXPECT_EQ(Load("Nowhere"), "failed");
    EXPECT_TRUE(Scene::Root().FindChild("tower"));
}
}  // namespace
