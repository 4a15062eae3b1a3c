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

    // A widget as it is without a layout: with all of its parts.
    template <class T>
    static T& Make(SceneObject* parent = nullptr) {
        SceneObject& made = *Layout::Build("<" + ShortTypeName<T>() + "/>", "test", parent);
        return *made.Find<T>();
    }
};
