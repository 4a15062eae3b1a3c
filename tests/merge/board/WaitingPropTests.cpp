// Props that wait to be put on the board.
#include "framework/events/GameEvents.h"
#include "merge/board/model/SetAsideProps.h"
#include "tables/props/DTLevelGoodsIllustrated.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/LoggedErrors.h"
#include "tests/merge/BoardTest.h"

namespace {
struct WaitingProps : BoardTest {
    WaitingProps() {
        // Generators 301 to 305.
        for (int level = 2; level <= 5; ++level)
            props.mergePropData.push_back(Prop(300 + level, 3, level, PropType::Generator_2));
        Restart();
        // All on one tab of the prop book, so that they are sorted by series and level.
        DTLevelGoodsIllustrated book;
        for (auto& prop : props.mergePropData) {
            auto& entry = book.levelGoodsIllustratedData.emplace_back();
            entry.goodsID = prop.ID;
            entry.label = 2;
            entry.CustomClassifyID = prop.Series;
            entry.CustomClassifyOrder = prop.Level;
        }
        GiveTable(book);
        Model().DEBUG_ClearWaitingPropIdList();
    }
    static MergeModel& Model() { return MergeModel::Instance(); }
    static void Add(std::vector<int> ids) {
        // Each id goes in front of the earlier ones, so while the props are unsorted the last one
        // added is offered first.
        for (const int id : ids) Model().AddAdditionalPropIdFirst(id);
    }
    // The level has to be raised first, since below it the call for the sorted list does nothing.
    static void StartSorting() {
        GameManager::PlayerData->SetAnimLevel(15);
        Model().TryStartUseNewWaitingPropListIfNot();
    }
    // As they are offered: "301 101x2".
    static std::string Offered() {
        // Without sorting counts stays empty, and twins are then listed one by one. Once sorted,
        // there is one entry for each id, with its number in the same place of counts.
        std::vector<int> counts;
        const std::vector<int> ids = Model().GetSortedWaitingPropList(counts);
        std::string text;
        for (std::size_t i = 0; i < ids.size(); ++i) {
            text += (i ? " " : "") + std::to_string(ids[i]);
            if (!counts.empty() && counts[i] > 1) text += "x" + std::to_string(counts[i]);
        }
        return text;
    }
};

TEST_F(WaitingProps, TheNewestComesFirstUntilTheyAreSorted) {
    ExpectError("Error RemoveFirstPropWithID : No Such ID");
    Add({102, 201, 102});
    EXPECT_EQ(Offered(), "102 201 102");
    Model().TryStartUseNewWaitingPropListIfNot();
    EXPECT_EQ(Offered(), "102 201 102") << "the player's level is too low";
    StartSorting();
    EXPECT_EQ(Offered(), "102x2 201");
    Add({101, 201});
    EXPECT_EQ(Offered(), "101 102x2 201x2");
    // The counts are spelled out again here: 102x2 becomes two entries.
    EXPECT_EQ(Model().GetAllAdditionalPropIds(), (std::vector{101, 102, 102, 201, 201}));
    // The third 102 finds none left. That logs the expected error and must not touch the others.
    for (const int id : {102, 102, 102, 101}) Model().RemoveFirstPropWithID(id);
    EXPECT_EQ(Offered(), "201x2");
    Frame();
    Restart();
    EXPECT_EQ(Offered(), "201x2");
}

TEST_F(WaitingProps, WhatLeadsToAnUnknownGeneratorComesFirst) {
    StartSorting();
    Add({101, 201, 301, 305});
    // By series alone the generators would come last. 303 and 304 are not known yet, so 301 and
    // 305 go ahead.
    EXPECT_EQ(Offered(), "301 305 101 201");
    // A prop that is forced to the top goes even before the generators, and clearing it brings
    // back the former order.
    Model().SetForcePutOnTopProp(201);
    EXPECT_EQ(Offered(), "201 301 305 101");
    Model().ClearForcePutOnTopProp();
    Model().SetPropHasGenerated(303);
    EXPECT_EQ(Offered(), "301 305 101 201");
    Model().SetPropHasGenerated(304);  // from the fourth on the player knows them
    EXPECT_EQ(Offered(), "101 201 301 305");
}

TEST_F(WaitingProps, JoinTheOthersWhenTheirIconLands) {
    Frame();
    int told = 0;
    Living hearer;
    GameManager::Event->Subscribe<AdditionalPropAddEventArgs>(
        On(&hearer, [&](const AdditionalPropAddEventArgs&) { ++told; }));
    for (const int id : {101, 102, 101, 101}) Model().AddExtraAdditionalPropID(id);
    // Gives how often the event came for this one landing. The count is read after a frame and set
    // back to 0, so that the calls do not add up.
    const auto land = [&](int id, int count) {
        GameManager::PlayerData->SyncSpecificExtraAdditionalPropID({2, id, count});
        Frame();
        return std::exchange(told, 0);
    };
    EXPECT_EQ(land(101, 2), 1);
    EXPECT_EQ(Offered(), "101 101");
    // Two of the three 101 have landed already. A count of 4 takes the one that is left and
    // invents no others.
    EXPECT_EQ(land(101, 4), 1) << "one was there, and must be shown";
    EXPECT_EQ(Offered(), "101 101 101");
    EXPECT_EQ(land(101, 1), 0);
    // Brings in the 102 that still flies. The second call finds nothing and says so.
    EXPECT_TRUE(Model().SyncAllExtraAdditionalPropIDs());
    EXPECT_FALSE(Model().SyncAllExtraAdditionalPropIDs());
    EXPECT_EQ(Offered(), "102 101 101 101");
}

TEST_F(WaitingProps, ALostCountCostsNoProp) {
    StartSorting();
    Add({101, 102, 102, 201});
    // There are three ids but only two counts, one of them negative. After loading, a missing or
    // impossible count stands for one prop, so no id is dropped.
    Model().Data.newWaitingPropNumList = {1, -3};
    Model().SaveToLocal(true);
    Restart();
    EXPECT_EQ(Offered(), "101 102 201");
}

TEST_F(WaitingProps, ThoseOfAnUnknownKindAreSetAsideWithOneLineHoweverManyThereAre) {
    ExpectError("The waiting prop 777 does not exist");
    StartSorting();
    Model().Data.newWaitingPropIDList = {101, 777, 201};
    Model().Data.newWaitingPropNumList = {100'000, 100'000, 100'000};
    // Has to exist before Update(), so that the lines logged there are gathered in it.
    const LoggedErrors errors;
    SetAsidePropsModel::Instance().Update();
    EXPECT_EQ(std::ranges::count(errors.text, '\n'), 1);
    // 777 is gone from the list with all its pieces, while the counts of the others are untouched.
    EXPECT_EQ(Offered(), "101x100000 201x100000");
}

TEST_F(WaitingProps, OneWhoseIconStillFliesIsNotLostEither) {
    ExpectError("The waiting prop 777 does not exist");
    Model().AddExtraAdditionalPropID(777);
    // Takes 777 from the props in flight, so that the call below finds nothing to bring in.
    SetAsidePropsModel::Instance().Update();
    EXPECT_FALSE(Model().SyncAllExtraAdditionalPropIDs());
    props.mergePropData.push_back(Prop(777, 7, 1));
    GiveTable(props);
    // The table has a row for 777 now, and this update puts the prop back among those that wait.
    SetAsidePropsModel::Instance().Update();
    EXPECT_EQ(Offered(), "777");
}
}  // namespace
