/*
 * Puts ImGui windows over a game scene and feeds both through the engine's own input. The first
 * case taps once on a window and once beside it, and counts who hears the tap. The second types
 * into a text field with letters and single keys. Whole frames run between the inputs, since ImGui
 * notices presses and keys only from one frame to the next.
 */
#include "engine/ui/DeveloperWindows.h"

#include <SDL_keycode.h>
#include <gtest/gtest.h>
#include <imgui.h>

#include "engine/draw/Image.h"
#include "engine/frame/Engine.h"
#include "engine/frame/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"

namespace {
TEST(DeveloperWindowsTest, TheirButtonsWorkAndTheGameBeneathHearsNothing) {
    Engine engine({.display = Display::None, .threads = false});
    Living hearer;
    int coins = 0, clicks = 0;
    auto& plate = SceneObject::Create("plate");
    // The game's button fills the whole screen, so it also lies beneath the window. Only the
    // window can keep the first tap from it.
    plate.GetTransform().FillParent();
    plate.Add<Image>();
    plate.Add<Button>().Bind(On(&hearer, [&] { ++clicks; }));

    auto& windows = DeveloperWindows::Open();
    EXPECT_EQ(&DeveloperWindows::Open(), &windows);
    windows.draw.Add(On(&hearer, [&] {
        // Position and size apply to the next Begin, so they have to come before it in each frame.
        ImGui::SetNextWindowPos({0, 0});
        ImGui::SetNextWindowSize({200, 200});
        ImGui::Begin("Coins");
        if (ImGui::Button("+100", {180, 150})) coins += 100;
        ImGui::End();
    }));
    // The first three frames let the windows appear and settle. Press and release are then kept
    // frames apart, as an ImGui button reports its click at the release of a press that it has
    // seen.
    const auto tap = [&](Vector2 at) {
        for (int i = 0; i < 3; ++i) engine.Frame();
        Input::FeedPress(0, at);
        engine.Frame();
        engine.Frame();
        Input::FeedRelease(0, at);
        engine.Frame();
        engine.Frame();
    };
    // Input counts its height from the bottom and ImGui from the top, so this is 200 below the
    // upper edge.
    tap({200, 1920 - 200});
    EXPECT_EQ(coins, 100);
    EXPECT_EQ(clicks, 0);
    tap({900, 500});
    EXPECT_EQ(coins, 100);
    EXPECT_EQ(clicks, 1);
}

TEST(DeveloperWindowsTest, AFieldTakesLettersAndKeys) {
    Engine engine({.display = Display::None, .threads = false});
    Living hearer;
    char text[16] = "";
    bool entered = false;
    DeveloperWindows::Open().draw.Add(On(&hearer, [&] {
        ImGui::Begin("Name");
        // Taking the focus in each frame would start the editing anew, so it is taken only when
        // the window appears.
        if (ImGui::IsWindowAppearing()) ImGui::SetKeyboardFocusHere();
        // With this flag the field returns true at Enter and not at each change.
        if (ImGui::InputText("##name", text, sizeof text, ImGuiInputTextFlags_EnterReturnsTrue))
            entered = true;
        ImGui::End();
    }));
    const auto pass = [&] {
        for (int i = 0; i < 3; ++i) engine.Frame();
    };
    pass();
    Input::FeedText("Mia");
    pass();
    // The cursor goes from behind the a to before it, Backspace takes the i, and Return ends the
    // entry. The check before each key shows that neither of the first two counts as Enter.
    for (const int key : {SDLK_LEFT, SDLK_BACKSPACE, SDLK_RETURN}) {
        EXPECT_FALSE(entered);
        Input::FeedKey(key);
        pass();
    }
    EXPECT_STREQ(text, "Ma");
    EXPECT_TRUE(entered);
}
}  // namespace
