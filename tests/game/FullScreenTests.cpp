// The screens that fill the display, built from their layouts.
#include <filesystem>
#include <fstream>
#include <functional>
#include <optional>

#include "engine/assets/Layout.h"
#include "engine/frame/Device.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "tests/harness/GameRun.h"
#include "ui/widgets/screen/OpaqueArea.h"

namespace {
struct FullScreens : testing::Test {
    GameRun::Settings with;
    // Optional because the asset folder has to be in the settings before the game is built from
    // them.
    std::optional<GameRun> game;

    FullScreens() {
        with.assets = Device::AssetFolder();
        game.emplace(with);
    }
    // Builds each matching layout beneath the scene's root, hands it over and destroys it before
    // the next, so screens never overlap. The visitor must not keep the reference.
    void Visit(const std::function<void(const std::string& name, const SceneObject&)>& visit) {
        for (const auto& entry : std::filesystem::directory_iterator(with.assets + "/layout")) {
            const std::string name = entry.path().stem();
            std::ifstream file(entry.path());
            const std::string text{std::istreambuf_iterator<char>(file), {}};
            // A file MergeMainBoard counts if its text has an element of that very name with the
            // full anchor as its first attribute. Others are skipped.
            if (text.find("<" + name + " anchor=\"full\"") == std::string::npos) continue;
            SceneObject& screen = *Layout::Build(text, name, &Scene::Root());
            visit(name, screen);
            screen.Destroy();
        }
    }
    void Resize(Vector2Int pixels, float notch = 0) {
        Screen::Resize(pixels);
        const auto width = static_cast<float>(pixels.x), height = static_cast<float>(pixels.y);
        // The notch is taken from the height, with y counted from the bottom: 2340 pixels and a
        // notch of 130 leave a safe area of 2210. The frame after it lets the layout follow.
        Screen::SetSafeArea({0, 0, width, height - notch});
        game->Frame();
    }
};

// Strips of the map would show beside a smaller one.
TEST_F(FullScreens, WhatHidesAllBehindItReachesTheCornersOfTallAndOfNearlySquareDisplays) {
    int found = 0;
    Visit([&](const std::string& name, const SceneObject& screen) {
        for (const OpaqueArea* area : screen.FindAllBeneath<OpaqueArea>(true)) {
            if (area->GetTransform().GetWidth() < 1080) continue;  // a title's ribbon
            ++found;
            // The widths are about 0.41 and 0.83 of the heights.
            for (const Vector2Int pixels : {Vector2Int{1080, 2640}, {1812, 2176}}) {
                Resize(pixels);
                const Vector2 edge{static_cast<float>(pixels.x), static_cast<float>(pixels.y)};
                // Two opposite corners are enough for an upright rectangle. They lie one pixel
                // inside, at 1,1 and 1079,2639 on the tall display.
                for (const Vector2 corner : {Vector2{1, 1}, edge - Vector2{1, 1}})
                    EXPECT_TRUE(area->GetTransform().ContainsScreenPoint(corner))
                        << name << " on " << pixels.x << "x" << pixels.y;
            }
        }
    });
    // Without a lower bound the test would also pass if no screen were found.
    EXPECT_GT(found, 8);
}

TEST_F(FullScreens, TheirButtonsLieBelowTheNotch) {
    constexpr float Notch = 130;
    Resize({1080, 2340}, Notch);
    const float top = 2340 - Notch;
    int found = 0;
    Visit([&](const std::string& name, const SceneObject& screen) {
        if (name == "MergeMainBoard") return;  // puts its parts in place once it is shown
        game->Frame();
        for (const Button* button : screen.FindAllBeneath<Button>()) {
            const Transform& place = button->GetTransform();
            // Buttons in a scrolled list move with it, so where they stand at first says nothing.
            if (button->GetObject().FindAbove<ScrollView>() || place.GetHeight() > 400) continue;
            ++found;
            Vector2 corners[4];
            place.GetWorldCorners(corners);
            // Corner 0 is at the bottom and corner 1 at the top. A button whose lower edge is
            // above 2340 is wholly outside the display; any other must have its upper edge at 2210
            // or lower.
            const bool waitsOutside = Screen::FromWorld(corners[0]).y > 2340;
            EXPECT_TRUE(waitsOutside || Screen::FromWorld(corners[1]).y <= top)
                << name << ": " << button->GetName();
        }
    });
    EXPECT_GT(found, 50);
}
}  // namespace
