// What becomes of a prop that is dropped on another one.
#include "merge/board/ActivityBoards.h"
#include "merge/board/BoardEvents.h"
#include "merge/props/PropLogic.h"
#include "tests/merge/props/PropTest.h"

namespace {
struct Dropping : PropTest {
    std::string heard;
    Living hearer;

    Dropping() {
        props.mergePropData.push_back(Prop(401, 4, 1, PropType::Box_10));
        props.mergePropData.push_back(Prop(402, 4, 2, PropType::Box_10));
        props.mergePropData.push_back(Prop(501, 5, 1, PropType::CookingInstrument_8));
        props.mergePropData.push_back(Prop(502, 5, 2, PropType::CookingInstrument_8));
        props.mergePropData.push_back(Prop(302, 3, 2, PropType::Generator_2));
        for (int id : {301, 302, 401, 402}) {
            MergePropGenerateData row;
            row.ID = id;
            row.initialCapacity = id == 302 ? 4 : 6, row.maxCapacity = 6;
            generators.mergePropGenerateData.push_back(row);
        }
        Begin();
        GameManager::Event->Subscribe<PropChangeEventArgs>(
            On(&hearer, [this](const PropChangeEventArgs& event) {
                heard += (event.propChangeType == PropChangeType::Generate ? "+" : "-") +
                         std::to_string(event.PropID) + " ";
            }));
    }
    // As a board's input does it.
    void Drop(const Ref<PropLogic>& dragged, PropLogic& onto) {
        Square* to = onto.OnPutOn(*dragged);
        if (dragged) dragged->OnDragEnd(to);
        Settle();
    }
};

// How a prop is, besides what it is.
using Mood = void (*)(PropLogic&);
const Mood Plain = [](PropLogic&) {};
const Mood Webbed = [](PropLogic& prop) { prop.SetImmovable(true); };
const Mood Held = [](PropLogic& prop) { prop.SetPetrified(true); };
const Mood InIce = [](PropLogic& prop) { prop.frozenPropBreakTimestamp = 99999999999; };
const Mood InBubble = [](PropLogic& prop) { prop.SetIsInBubble(); };
const Mood Stored = [](PropLogic& prop) { prop.isGeneratorStorageMaterial = true; };
const Mood TooHigh = [](PropLogic& prop) { prop.levelRestrict = 50; };
const Mood Opened = [](PropLogic& prop) { prop.curManualCapacity = 3; };
const Mood Filled = [](PropLogic& prop) { prop.containingMaterialList = {101}; };

struct DropCase {
    const char* name;
    int dragged, onto;
    Mood draggedIs, ontoIs;
    const char* board;  // the dragged one comes from 0,0; the other lies on 0,1
    const char* hint = "";
    const char* events = "";
};
void PrintTo(const DropCase& each, std::ostream* out) {
    *out << each.name;
}

constexpr const char* Swapped = "201 at 0,0; 101 at 0,1";
constexpr const char* Back = "101 at 0,0; 201 at 0,1";
constexpr const char* TwinsStay = "101 at 0,0; 101 at 0,1";
constexpr const char* MergeEvents = "-101 -101 -101 -101 +102 ";

const DropCase DropCases[] = {
    {"Twins", 101, 101, Plain, Plain, "102 at 0,1", "", MergeEvents},
    {"Others", 101, 201, Plain, Plain, Swapped},
    {"TheLastOfARoute", 105, 105, Plain, Plain, "105 at 0,0; 105 at 0,1"},
    {"OntoAWebbedTwin", 101, 101, Plain, Webbed, "102 at 0,1", "", MergeEvents},
    {"OntoAnotherInAWeb", 101, 201, Plain, Webbed, Back},
    {"OntoOneThatIsHeld", 101, 101, Plain, Held, TwinsStay},
    {"OntoOneForALaterLevel", 101, 101, Plain, TooHigh, TwinsStay},
    {"TwinInIce", 101, 101, InIce, Plain, "102 at 0,1", "", MergeEvents},
    {"OntoATwinInIce", 101, 101, Plain, InIce, "102 at 0,1", "", MergeEvents},
    {"OntoAnotherInIce", 101, 201, Plain, InIce, Swapped},
    {"OntoATwinInABubble", 101, 101, Plain, InBubble, TwinsStay},
    {"TwinsOfTheGeneratorStorage", 101, 101, Stored, Stored, TwinsStay},
    {"FullBoxes", 401, 401, Plain, Plain, "402 at 0,1", "", "-401 -401 -401 -401 +402 "},
    {"AnOpenedBoxUnderneath", 401, 401, Plain, Opened, "401 at 0,0; 401 at 0,1",
     "WeakHint.ChestCannotMerge"},
    {"AnOpenedBoxOnTop", 401, 401, Opened, Plain, "401 at 0,0; 401 at 0,1",
     "WeakHint.ChestCannotMerge"},
    {"EmptyInstruments", 501, 501, Plain, Plain, "502 at 0,1", "", "-501 -501 -501 -501 +502 "},
    {"AnInstrumentWithAMaterial", 501, 501, Plain, Filled, "501 at 0,0; 501 at 0,1",
     "T_NotEmpty_unable_merge"},
};
struct DropOrder : Dropping, testing::WithParamInterface<DropCase> {};
TEST_P(DropOrder, IsAsTheTableSays) {
    const DropCase& with = GetParam();
    const Ref<PropLogic> dragged = PutReady(with.dragged, 0, 0), onto = PutReady(with.onto, 0, 1);
    TakeHint();
    with.draggedIs(*dragged);
    with.ontoIs(*onto);
    heard.clear();
    Drop(dragged, *onto);
    EXPECT_EQ(Text(), with.board);
    EXPECT_EQ(heard, with.events);
    EXPECT_EQ(TakeHint(), with.hint);
}
INSTANTIATE_TEST_SUITE_P(All, DropOrder, testing::ValuesIn(DropCases),
                         [](const auto& info) { return std::string(info.param.name); });

TEST_F(Dropping, TheNewPropInheritsWhatBothHadLeft) {
    const Ref<PropLogic> dragged = PutReady(301, 0, 0), onto = PutReady(301, 0, 1);
    dragged->curManualCapacity = 3, onto->curManualCapacity = 5;
    dragged->extraManualCapacity = 1, onto->extraManualCapacity = 2;
    dragged->notYetGetRewardList = {MergeItemData(1, 1002, 7)};
    onto->notYetGetRewardList = {MergeItemData(1, 1001, 8)};
    Drop(dragged, *onto);
    const Ref<PropLogic> made = PropAt(0, 1);
    ASSERT_EQ(made->propId, 302);
    EXPECT_EQ(made->curManualCapacity, 4 + 3 + 5);
    EXPECT_EQ(made->extraManualCapacity, 3);
    EXPECT_EQ(made->notYetGetRewardList,
              (std::vector{MergeItemData(1, 1002, 7), MergeItemData(1, 1001, 8)}));
    EXPECT_EQ(Touches().GetSelectedProp(), made.Get());
}

TEST_F(Dropping, NothingIsGivenAwayForAPropThatDoesNotExist) {
    PropMergeData bread;
    bread.ID = 1, bread.PropIdString = "101|999|103|104|105";
    DTMergePropMergeData routes;
    routes.propMergeData = {bread};
    SetTable(routes);
    const Ref<PropLogic> dragged = PutReady(101, 0, 0), onto = PutReady(101, 0, 1);
    Drop(dragged, *onto);
    EXPECT_EQ(Text(), TwinsStay);
}

TEST_F(Dropping, UntilAMergeIsDoneNothingIsLostOrDoubled) {
    const Ref<PropLogic> dragged = PutReady(101, 0, 0), onto = PutReady(101, 0, 1);
    dragged->OnDragEnd(onto->OnPutOn(*dragged));
    EXPECT_EQ(Touches().SellProp(*onto), std::nullopt);
    EXPECT_EQ(onto->OnPutOn(*PutReady(101, 1, 1)), nullptr);
    // The player goes to the board of an event, and comes back.
    Board().RecentType = MergeComponentType::WishBoard_6;
    Settle();
    Board().RecentType = MergeComponentType::MainBoard_1;
    EXPECT_EQ(Text(), "101 at 0,0; 101 at 0,1; 101 at 1,1");
    ASSERT_TRUE(dragged && onto);
    Drop(dragged, *onto);
    EXPECT_EQ(Text(), "102 at 0,1; 101 at 1,1");

    // The device stops the game in the middle.
    PropAt(0, 1)->OnPutOn(*PutReady(102, 2, 2));
    Frame();
    Begin();
    EXPECT_EQ(Text(), "102 at 0,1; 101 at 1,1; 102 at 2,2");
}

// ---- On the board of an event

std::string refusal, merged;
struct EventDrops : Dropping {
    static std::vector<ActivityBoardKind>& Kinds() {
        return const_cast<std::vector<ActivityBoardKind>&>(AllActivityBoards());
    }
    EventDrops() {
        refusal = merged = "";
        ActivityBoardKind farm;
        farm.type = MergeComponentType::FarmBoard_8;
        farm.read = [] { return std::string("0#0#101#0#ID|101$0#1#101#0#ID|101"); };
        farm.write = [](const std::string&) {};
        farm.refuseMerge = [](int) { return refusal; };
        farm.merged = [](int newPropId) { merged += std::to_string(newPropId); };
        farm.mergeRewards = [](int propId) -> std::optional<std::vector<MergeItemData>> {
            if (propId != 102) return std::nullopt;
            return std::vector{MergeItemData(1, 1002, 9)};
        };
        Kinds() = {farm};
        Open(farm.type);
        Touches().mergeType = farm.type;
        Board().LoadActivityLevel_FarmBoard();
        Frame();
        Frame();
    }
    ~EventDrops() override { Kinds().clear(); }
};

TEST_F(EventDrops, TheEventMayRefuseAMerge) {
    refusal = "WeakHint.EnterNextStageFirst";
    Drop(PropAt(0, 0), *PropAt(0, 1));
    EXPECT_EQ(Text(), TwinsStay);
    EXPECT_EQ(TakeHint(), refusal);
    EXPECT_EQ(merged, "");
}

TEST_F(EventDrops, TheNewPropHoldsWhatTheEventGivesForIt) {
    Drop(PropAt(0, 0), *PropAt(0, 1));
    EXPECT_EQ(merged, "102");
    EXPECT_EQ(PropAt(0, 1)->notYetGetRewardList, std::vector{MergeItemData(1, 1002, 9)});
}
}  // namespace
