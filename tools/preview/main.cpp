// preview LAYOUT.xml OUT.png [WIDTH HEIGHT]: draws one layout, as its file and all styles stand at
// this moment, with the assets of the last build. In place of a file it takes the name of a
// component class and draws the layout that is generated for it, which it also prints.
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <pugixml.hpp>
#include <sstream>
#include <string>

#include "engine/assets/Layout.h"
#include "engine/draw/Image.h"
#include "engine/draw/Renderer.h"
#include "engine/frame/Engine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "game/Components.h"

namespace {
std::string Read(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

// A feature's screen takes styles from the general styles.xml, from its own folder's and from those
// of other features, as the game does.
void ReadStyles() {
    pugi::xml_document all;
    pugi::xml_node styles = all.append_child("styles");
    for (auto& each : std::filesystem::recursive_directory_iterator("content/layouts")) {
        if (each.path().filename() != "styles.xml") continue;
        const std::string text = Read(each.path());
        for (auto& problem : Layout::SetStyles(text, each.path().string()))
            std::printf("%s:%d: %s\n", problem.file.c_str(), problem.line, problem.text.c_str());
        pugi::xml_document one;
        one.load_string(text.c_str());
        for (const pugi::xml_node style : one.document_element()) styles.append_copy(style);
    }
    std::ostringstream text;
    all.save(text);
    Layout::SetStyles(text.str(), "styles.xml");
}
}  // namespace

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
    ReadStyles();
    auto& background = SceneObject::Create("background").Add<Image>();
    background.GetTransform().FillParent();
    background.SetColour(Colour::Hex(0x6d6b58));

    const std::string wanted = words[1];
    if (const ComponentKind* kind = Scene::FindKind(wanted)) {
        std::puts(Layout::Draft(*kind).c_str());
        Layout::Generate(*kind, nullptr);
    } else if (!std::filesystem::exists(wanted)) {
        std::printf("%s: there is no such file\n", wanted.c_str());
        return 1;
    } else {
        Layout::Build(Read(wanted), wanted, nullptr);
    }
    engine.Frame();
    engine.Frame();
    return Renderer::SavePicture(words[2]) ? 0 : 1;
}
