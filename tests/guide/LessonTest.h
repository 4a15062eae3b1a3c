// Steps that come long after the first evening, each forgotten again and then followed by touch.
#pragma once

#include <initializer_list>
#include <string>
#include <vector>

#include "merge/board/model/MergeModel.h"
#include "tests/guide/GuideTest.h"
#include "tests/harness/Pupil.h"
#include "tests/harness/Visitor.h"

struct LessonTest : GuideTest {
    static void Forget(std::initializer_list<MergeGuideType> steps) {
        for (const MergeGuideType step : steps)
            Tutorial().RestartTargetGuide(static_cast<int>(step));
    }
    // These come one after another for a player who follows the finger, and are stored at last.
    void ExpectLessons(std::initializer_list<MergeGuideType> steps) {
        for (const MergeGuideType step : steps) {
            ASSERT_TRUE(game.Until([&] { return Tutorial().IsIn(step); })) << EnumName(step);
            for (int tries = 0; tries < 3 && Tutorial().IsIn(step); ++tries) {
                Pupil::Follow(game);
                game.Pass(0.4);
            }
            ASSERT_FALSE(Tutorial().IsIn(step)) << EnumName(step);
        }
        for (const MergeGuideType step : steps)
            EXPECT_TRUE(Tutorial().IsFinished(step)) << EnumName(step);
        EXPECT_TRUE(missing.Lines().empty());
    }
    void TakeFromRewardArea(int propId) {
        visitor.Credit(MergeItemData::FromSinglePropID(propId));
        MergeModel::Instance().SetForcePutOnTopProp(propId);
        game.Pass(2);
        visitor.Tap("AdditionalPropUnit");
    }
    // As a player of this level who comes back to the map, with these features beside the tutorial.
    void ComeBackWith(std::vector<std::string> features, int level, int wave = 3) {
        visitor.BecomePlayer(level, wave);
        features.push_back("Guide");
        game.WakeAtNextStart({.names = features});
        visitor.ComeBackAt(DateTime::Of(2026, 5, 4, 12));
        visitor.Settle();
    }

    Visitor visitor{game};
};
