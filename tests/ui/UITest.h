// The form system in an engine without pictures, with forms that say what happens to them.
#pragma once

#include <gtest/gtest.h>

#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/steps/TaskComponent.h"
#include "game/Components.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/CenterForm.h"
#include "ui/popups/PopupMenuForm.h"

// Base of the UI tests: a game without display or threads, whose time moves only when a test says
// so.
struct UITest : testing::Test {
    std::shared_ptr<HandClock> clock = std::make_shared<HandClock>(DateTime::Of(2026, 5, 4, 12));
    std::unique_ptr<Engine> engine;

    explicit UITest(Vector2Int screen = {1080, 1920}) {
        EngineSettings settings;
        settings.display = Display::None;
        settings.pixels = screen;
        settings.time = clock;
        settings.threads = false;
        engine = std::make_unique<Engine>(settings);
        RegisterComponents();
        // The components need the engine and their registration first. The frame after it lets
        // them start before a test begins.
        GameManager::Build({&KindOf<EventComponent>(), &KindOf<TaskComponent>(),
                            &KindOf<ProcessComponent>(), &KindOf<GameUIComponent>()});
        Frame();
    }
    // Members of a derived fixture are already gone here, so nothing that ends with the engine may
    // call back into them.
    ~UITest() override { engine = nullptr; }

    void Frame(double seconds = 1.0 / 64) {
        clock->Advance(seconds);
        engine->Frame();
    }
    // Rounds up to whole frames: 0.1 seconds are 7 frames, or 0.109. A 64th is exact in binary, so
    // the sum does not drift.
    void Pass(double seconds) {
        for (double passed = 0; passed < seconds; passed += 1.0 / 64) Frame();
    }
    static GameUIComponent& UI() { return *GameManager::UI; }
};
