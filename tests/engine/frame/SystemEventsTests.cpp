/*
 * Pushes mouse events through SDL into Input and checks which become touches when the window is
 * wider than the picture. Each event is pumped and followed by a new frame before the touches are
 * counted.
 */
#include "engine/frame/SystemEvents.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/draw/Renderer.h"
#include "engine/frame/Engine.h"
#include "engine/frame/Input.h"

namespace {
struct WideWindow : testing::Test {
    WideWindow() {
        // Must be set before the window opens, so that SDL needs no real screen.
        setenv("SDL_VIDEODRIVER", "dummy", 1);
        Renderer::Open("test", Display::Window, {800, 600});  // the picture is 450 wide
        SystemEvents::Open();
        Input::Clear();
    }
    ~WideWindow() override {
        Input::Clear();
        SystemEvents::Close();
        Renderer::Close();
        unsetenv("SDL_VIDEODRIVER");
    }
    // How many touches the game then knows of.
    static int Send(SDL_EventType type, int x) {
        SDL_Event event{};
        event.type = type;
        if (type == SDL_MOUSEMOTION) {
            event.motion.state = SDL_BUTTON_LMASK;
            event.motion.x = x;
        } else {
            event.button.button = SDL_BUTTON_LEFT;
            event.button.x = x;
        }
        SDL_PushEvent(&event);
        SystemEvents::Pump();
        Input::BeginFrame();
        return Input::TouchCount();
    }
};

TEST_F(WideWindow, ItsDarkBarsPressNothing) {
    // The picture lies between 175 and 625, so these are one point in each bar.
    for (const int bar : {100, 700}) {
        EXPECT_EQ(Send(SDL_MOUSEBUTTONDOWN, bar), 0) << bar;
        EXPECT_EQ(Send(SDL_MOUSEMOTION, 400), 0) << "it comes in from there";
        EXPECT_EQ(Send(SDL_MOUSEBUTTONUP, 400), 0);
    }
}

TEST_F(WideWindow, APressMayEndInItsDarkBars) {
    EXPECT_EQ(Send(SDL_MOUSEBUTTONDOWN, 400), 1);
    EXPECT_EQ(Send(SDL_MOUSEMOTION, 100), 1);
    // A touch that has ended still counts for this one frame, and its phase can be read.
    ASSERT_EQ(Send(SDL_MOUSEBUTTONUP, 100), 1);
    EXPECT_EQ(Input::GetTouch(0).phase, TouchPhase::Ended);
}
}  // namespace
