// The real game on the main board, with the tutorial awake and its main steps finished.
#pragma once

#include "guide/MergeGuide.h"
#include "tests/merge/PlayTest.h"

struct GuideTest : PlayTest {
    static GameRun::Settings WithGuide() {
        GameRun::Settings settings = OnTheMap();
        settings.features.names = {"Guide"};
        return settings;
    }
    explicit GuideTest(GameRun::Settings settings = WithGuide()) : PlayTest(std::move(settings)) {}

    static MergeGuide& Tutorial() { return MergeGuide::Instance(); }
    static MergeGuideBase& Layer() { return Tutorial().Layer(); }
};
