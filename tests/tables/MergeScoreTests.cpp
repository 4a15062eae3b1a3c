/*
 * Builds a board of props with known series, levels and sources and checks the score each one
 * earns when merged. A prop whose series has a route is looked up by level and series; one without
 * is followed back through its source. Both the prop table and the route table must be given
 * before the first score is asked.
 */
#include <gtest/gtest.h>

#include "engine/scene/Scene.h"
#include "framework/core/Log.h"
#include "tables/props/DTGeneralMergeScore.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GiveTable.h"

namespace {
struct MergeScore : testing::Test {
    MergeScore() {
        Scene::Start();
        // Level, series and score. Levels without a row, such as level 4 of series 1, score 0.
        scores.activityMergeScoreDatas = {{3, 1, 5}, {5, 1, 11}, {4, 2, 8}};
        DTMergePropData table;
        // The helper writes into the local table, so it may be called only until that table is
        // moved away below.
        const auto add = [&table](int id, int series, int level, const char* source = "",
                                  PropType type = PropType::DefaultProp_1) {
            MergePropData row;
            row.ID = id;
            row.Series = series;
            row.Level = level;
            row.Source = source;
            row.propType = type;
            table.mergePropData.push_back(row);
        };
        for (int series : {1, 2, 3, 9}) {
            for (int level = 1; level <= 5; ++level) add(series * 10 + level, series, level);
        }
        add(101, 10, 1, "12");     // from bread of level 2
        add(102, 10, 2, "101");    // from that in turn
        add(103, 10, 3, "12;13");  // from either
        add(104, 10, 4, "91");     // from a prop that comes from nowhere
        add(105, 10, 5, "106");    // these two give each other
        add(106, 10, 6, "105");
        // The same series and level as 13, which is what raises the duplicate error the test
        // expects. Being a generator it scores 0, although 13 scores 5.
        add(107, 1, 3, "", PropType::Generator_2);
        add(108, 0, 3);
        props = &GiveTable(std::move(table));

        DTMergePropMergeData routes;
        // Series 9 and 10 get no route, so their props cannot be scored by their own series.
        for (int type : {1, 2, 3}) {
            PropMergeData route;
            route.ID = route.SeriesType = type;
            routes.propMergeData.push_back(route);
        }
        GiveTable(std::move(routes));
    }
    ~MergeScore() override { Scene::Stop(); }
    // The prop must be in the table, as the row is dereferenced unchecked.
    int Of(int prop) const { return scores.GetMergeScore(*props->GetDataRow(prop)); }

    const DTMergePropData* props;
    DTGeneralMergeScore scores;
};
}  // namespace

TEST_F(MergeScore, GoesByLevelAndSeriesOrByWhatLeadsToTheProp) {
    Log::SetLogHelper(std::make_unique<DefaultLogHelper>());
    ExpectError("EpicFail PrepareData Duplicate MergeSeries-Level");
    ExpectError("MergePropData");
    // Levels add up along the sources: 101 is level 1 made from 12, so 2 + 1 = 3 and the score is
    // 5; 102 adds its own 2 to that 3 and gets the 11 of level 5. Two sources (103), a source
    // without a route (104) and a circle (105) give 0. 33 shows that series 3 takes the score of
    // series 1.
    for (auto [prop, score] : std::map<int, int>{{13, 5},
                                                 {33, 5},
                                                 {24, 8},
                                                 {15, 11},
                                                 {101, 5},
                                                 {102, 11},
                                                 {14, 0},
                                                 {103, 0},
                                                 {104, 0},
                                                 {105, 0},
                                                 {107, 0},
                                                 {108, 0}}) {
        EXPECT_EQ(Of(prop), score) << prop;
        // The second question must give the same score, whatever was kept from the first, the
        // circle included.
        EXPECT_EQ(Of(prop), score) << prop << ", asked again";
    }
}
