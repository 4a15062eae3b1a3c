// The screens that fill the display, built from their layouts.
#include <filesystem>
#include <fstream>

#include "engine/assets/Layout.h"
#include "engine/frame/Device.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "tests/harness/GameRun.h"
#include "ui/widgets/screen/OpaqueArea.h"

namespace {
// What claims to hide all behind it: strips of the map would show beside a smaller one.
TEST(FullScreens, TheirBackgroundsReachAllEdgesOfTallAndOfNearlySquareDisplays) {
    GameRun::Settings with;
    with.assets = Device::AssetFolder();
    GameRun game(with);
    int found = 0;
    for (const auto& entry : std::filesystem::directory_iterator(with.assets + "/layout")) {
        const std::string name = entry.path().stem();
        std::ifstream file(entry.path());
        const std::string text{std::istreambuf_iterator<char>(file), {}};
        if (text.find("<" + name + " anchor=\"full\"") == std::string::npos) continue;
        SceneObject& screen = *Layout::Build(text, name, &Scene::Root());
        for (const OpaqueArea* area : screen.FindAllBeneath<OpaqueArea>(true)) {
            if (area->GetTransform().GetWidth() < 1080) continue;  // a title's ribbon
            ++found;
            for (const Vector2Int pixels : {Vector2Int{1080, 2640}, {1812, 2176}}) {
                Screen::Resize(pixels);
                game.Frame();
                const Vector2 edge{static_cast<float>(pixels.x), static_cast<float>(pixels.y)};
                for (const Vector2 corner : {Vector2{1, 1}, edge - Vector2{1, 1}})
                    EXPECT_TRUE(area->GetTransform().ContainsScreenPoint(corner))
                        << name << " on " << pixels.x << "x" << pixels.y;
            }
        }
        screen.Destroy();
    }
    EXPECT_GT(found, 8);
}
}  // namespace
