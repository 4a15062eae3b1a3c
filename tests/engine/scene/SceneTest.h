// A running scene with clocks moved by hand, for tests of what lives in it.
#pragma once

#include <gtest/gtest.h>

#include "engine/base/EngineLog.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

class SceneTest : public ::testing::Test {
protected:
    SceneTest() {
        Screen::Resize({1080, 1920});
        Clock::Start(clock);
        Scene::Start();
        EngineLog::PrintFrom(LogLevel::Error);
        EngineLog::Heard().Add(On(logOwner, [this](LogLevel level, std::string line) {
            if (level != LogLevel::Info) log.push_back(std::move(line));
        }));
    }
    ~SceneTest() override { Scene::Stop(); }

    // The scene's part of a frame, in its order.
    void Frame(double seconds = 1.0 / 60) {
        clock->Advance(seconds);
        Clock::BeginFrame();
        Scene::RunFrameHooks();
        Scene::RunRoutines();
        Scene::RunLateHooks();
        Scene::RunEndOfFrame();
        Scene::FreeDestroyed();
    }
    bool LogSays(std::string_view part) const {
        return std::any_of(log.begin(), log.end(), [&](const std::string& line) {
            return line.find(part) != std::string::npos;
        });
    }

    std::shared_ptr<HandClock> clock = std::make_shared<HandClock>(DateTime::Of(2026, 5, 1));
    std::vector<std::string> log;  // warnings and errors

private:
    Living logOwner;
};
