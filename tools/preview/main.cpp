// preview ASSET_DIR STYLES.xml LAYOUT.xml OUT.png [WIDTH HEIGHT]: draws one layout over a dimmed
// background. In place of a layout file it takes the name of a component class and draws its draft.
#include <cstdio>
#include <fstream>
#include <iterator>
#include <string>

#include "engine/assets/Layout.h"
#include "engine/draw/Image.h"
#include "engine/draw/Renderer.h"
#include "engine/frame/Engine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "game/Components.h"

int main(int count, char** words) {
    if (count < 5) {
        std::puts("preview ASSET_DIR STYLES.xml LAYOUT.xml|CLASS OUT.png [WIDTH HEIGHT]");
        return 2;
    }
    EngineSettings settings;
    settings.assetFolder = words[1];
    settings.display = Display::Offscreen;
    if (count > 6) settings.pixels = {std::atoi(words[5]), std::atoi(words[6])};
    Engine engine(settings);
    RegisterComponents();
    Layout::ReadStyles(words[2]);
    auto& background = SceneObject::Create("background").Add<Image>();
    background.GetTransform().FillParent();
    background.SetColour(Colour::Hex(0x6d6b58));

    const std::string wanted = words[3];
    if (const ComponentKind* kind = Scene::FindKind(wanted)) {
        std::puts(Layout::Draft(*kind).c_str());
        Layout::Generate(*kind, nullptr);
    } else {
        std::ifstream file(wanted, std::ios::binary);
        Layout::Build(std::string{std::istreambuf_iterator<char>(file), {}}, wanted, nullptr);
    }
    engine.Frame();
    engine.Frame();
    return Renderer::SavePicture(words[4]) ? 0 : 1;
}
