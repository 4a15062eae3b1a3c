// Widgets in a game that runs without pictures.
#pragma once

#include "engine/assets/Layout.h"
#include "engine/draw/Text.h"
#include "services/language/LocalizationComponent.h"
#include "tests/ui/UITest.h"

struct WidgetsTest : UITest {
    Living hearer;
    LocalizationComponent& words = SceneObject::Create("words").Add<LocalizationComponent>();
    WidgetsTest() { words.TakeSlot(); }

    // A widget with the parts that a layout names; all others are made.
    template <class T>
    static T& Make(const std::string& parts = "") {
        const std::string& name = ShortTypeName<T>();
        return *Layout::Build("<" + name + ">" + parts + "</" + name + ">", "test", nullptr)
                    ->template Find<T>();
    }
};
