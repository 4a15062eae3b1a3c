// The entrances of all features in a column of the map, built from their layouts.
#include <filesystem>
#include <fstream>

#include "engine/assets/Layout.h"
#include "engine/draw/Image.h"
#include "engine/draw/RectMask.h"
#include "engine/frame/Device.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "map/top/EntranceColumn.h"
#include "tests/harness/GameRun.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/entrance/EntranceFlyObject.h"

namespace {
std::string Read(const std::filesystem::path& path) {
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
}

TEST(MapEntrances, AreButtonsFromTheirClockToTheirNameAndWhollyInTheColumn) {
    GameRun::Settings with;
    with.assets = Device::AssetFolder();
    with.features = Features::Choice::Everything();
    GameRun game(with);
    const std::filesystem::path layouts = with.assets + "/layout";
    SceneObject& map =
        *Layout::Build(Read(layouts / "MapTopPanelManager.xml"), "map", &Scene::Root());
    SceneObject& root = *map.FindNamed("Right_Root");
    const Transform& window = root.FindAbove<RectMask>()->GetTransform();
    Vector2 low, high, corners[4];

    int found = 0;
    for (const auto& entry : std::filesystem::directory_iterator(layouts)) {
        const std::string name = entry.path().stem(), text = Read(entry.path());
        if (text.find("title=\"UI.Map.Way.") == std::string::npos) continue;
        ++found;
        SceneObject& entrance = *Layout::Build(text, name, &root);
        root.FindAbove<EntranceColumn>()->Apply(false);
        game.Frame();
        window.GetWorldCorners(corners);
        low = corners[0], high = corners[2];
        for (const float height : {-80.0f, -62.0f, 0.0f, 60.0f, 80.0f}) {
            const Vector2 touched = entrance.GetTransform().ToWorld({-40, height});
            const auto graphics = Scene::GraphicsAt(Screen::FromWorld(touched));
            EXPECT_TRUE(!graphics.empty() && graphics.front()->GetObject().FindAbove<DelayButton>())
                << name << " is no button at the height of " << height;
        }
        for (const Image* image : entrance.FindAllBeneath<Image>()) {
            if (image->GetObject().FindAbove<EntranceFlyObject>()) continue;  // ignores the mask
            image->GetTransform().GetWorldCorners(corners);
            EXPECT_TRUE(low.x <= corners[0].x && corners[2].x <= high.x && corners[2].y <= high.y)
                << name << ": " << image->GetName();
        }
        entrance.Destroy();
    }
    EXPECT_GT(found, 40);
}
}  // namespace
