// preview LAYOUT.xml OUT.png [WIDTH HEIGHT]: draws one layout, as its file and styles.xml stand at
// this moment, with the assets of the last build. In place of a file it takes the name of a
// component class and draws the layout that is generated for it, which it also prints.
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
    if (count < 3) {
        std::puts("preview LAYOUT.xml|CLASS OUT.png [WIDTH HEIGHT]");
        return 2;
    }
    EngineSettings settings;
    settings.assetFolder = "build/assets";
    settings.display = Display::Offscreen;
    if (count > 4) settings.pixels = {std::atoi(words[3]), std::atoi(words[4])};
    Engine engine(settings);
    RegisterComponents();
    Layout::ReadStyles("content/layouts/styles.xml");
    auto& background = SceneObject::Create("background").Add<Image>();
    background.GetTransform().FillParent();
    background.SetColour(Colour::Hex(0x6d6b58));

    const std::string wanted = words[1];
    if (const ComponentKind* kind = Scene::FindKind(wanted)) {
        std::puts(Layout::Draft(*kind).c_str());
        Layout::Generate(*kind, nullptr);
    } else {
        std::ifstream file(wanted, std::ios::binary);
        Layout::Build(std::string{std::istreambuf_iterator<char>(file), {}}, wanted, nullptr);
    }
    engine.Frame();
    engine.Frame();
    return Renderer::SavePicture(words[2]) ? 0 : 1;
}
