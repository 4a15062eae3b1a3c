// What becomes of a prop that is dropped on another one.
#include "framework/core/TimeUtil.h"
#include "merge/board/ActivityBoards.h"
#include "merge/board/BoardEvents.h"
#include "merge/fronts/CakeBoardDog.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/tools/ToolConfirmScreens.h"
#include "tables/props/DTLevelItemEffect.h"
#include "tables/props/DTMergeLevelGoodsCollect.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/props/PropTest.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/UIGroup.h"

namespace {
// KeyId equals DogKey, 982: that is the key the dog takes, while Key, 971, merely swaps places
// with it.
struct SleepingDog : CakeBoardDog, Singleton<SleepingDog> {
    int KeyId() const override { return 982; }
};

// Besides bread and flour: a generator, a box and a pot that makes 103 of 101 and 201; a form that
// is used up by 104; and these.
enum Tool { Uses = 901, UsesForOthers, Scissors, WildCard, Potion, Camera, Accelerator };
// Tables and expected texts spell these as figures, so the values must stay: Key 971, Chest 972,
// OtherChest 973, Milk 975, Churn 976, Dog 981, DogKey 982. The tools above run from Uses, 901, to
// Accelerator, 907.
enum Lock { Key = 971, Chest, OtherChest, Milk = 975, Churn, Dog = 981, DogKey };

struct Dropping : PropTest {
    std::string heard;
    // Declared after heard, so it is destroyed first and the handlers bound to it do not outlive
    // the string they write to.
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
            // 302 starts with 4 of 6, a figure the test of inheritance counts on. 301 regains 6
            // after 600 seconds, the same number the Accelerator is given.
            row.initialCapacity = id == 302 ? 4 : 6, row.maxCapacity = 6;
            if (id == 301) row.RestorePropSeconds = 600, row.restorePropNum = 6;
            generators.mergePropGenerateData.push_back(row);
        }
        AddKitchen();
        AddTools();
        Begin();
        SetToolTables();
        CakeBoardDog::Install<SleepingDog>();
        GameManager::Event->Subscribe<PropPutIntoInstrumentEventArgs>(
            On(&hearer, [this](const PropPutIntoInstrumentEventArgs& event) {
                heard += Format("{0} into {1} ", event.PropID, event.InstrumentID);
            }));
        GameManager::Event->Subscribe<PropChangeEventArgs>(
            On(&hearer, [this](const PropChangeEventArgs& event) {
                heard += (event.propChangeType == PropChangeType::Generate ? "+" : "-") +
                         std::to_string(event.PropID) + " ";
            }));
    }
    void AddKitchen() {
        props.mergePropData.push_back(Prop(801, 8, 1, PropType::OneTimeCookingInstrument_13));
        // Bread and flour make 103 in a pot of series 5 and 104 in the form of series 8. The
        // recipe for 105 lets an empty pot take 202, but not beside 101, as no recipe has both.
        for (auto [dish, series, materials] :
             {std::tuple(103, 5, "101|1;201|1"), std::tuple(104, 8, "101|1;201|1"),
              std::tuple(105, 5, "202|1")}) {
            auto& recipe = recipes.mergeLevelGoodsCooking.emplace_back();
            recipe.goodsID = dish, recipe.instrumentType = series, recipe.materials = materials;
        }
        times.mergeLevelInstrumentMaking = {{103, 5, "501", "60"}, {104, 8, "801", "60"}};
    }
    void AddTools() {
        const auto add = [this](int id, PropType type, const char* text = "") {
            props.mergePropData.push_back(Prop(id, id, 1, type));
            props.mergePropData.back().customString = text;
        };
        // Index 1 has to be the row of 102: it is the prop that the case
        // ScissorsWhereTheyAreBanned tries to split.
        props.mergePropData[1].banSplit = 1;
        add(Uses, PropType::AddTimesProp_15);
        add(UsesForOthers, PropType::AddTimesProp_15);
        add(Scissors, PropType::Scissors_16);
        add(WildCard, PropType::WildCard_30);
        add(Potion, PropType::RestorationPotion_34);
        add(Camera, PropType::Duiplicate_23);
        add(Accelerator, PropType::SingleAccelerator_24);
        // A key names what it opens, 972 for Chest, and a converter what it takes, 975 for Milk.
        // OtherChest, 973, is named by no key and stays shut.
        add(Key, PropType::Key_29, "972");
        add(Chest, PropType::LockedChest_28, "2|101|1");
        add(OtherChest, PropType::LockedChest_28, "2|101|1");
        add(Milk, PropType::Convertable_33, "2|201|1");
        add(Churn, PropType::Converter_32, "975");
        add(Dog, PropType::CakeBoardDog_35);
        add(DogKey, PropType::Key_29, "981");
    }
    static void SetToolTables() {
        DTMergeLevelGoodsCollect strengths;
        // The middle figure ties a tool to a series: with 0 it fits the generator 301, with 7 it
        // does not, as that one belongs to series 3.
        strengths.levelGoodsCollectData = {
            {Uses, 0, 8}, {UsesForOthers, 7, 8}, {Accelerator, 0, 600}};
        GiveTable(strengths);
        DTLevelItemEffect effects;
        // The last figure separates the camera's cases: 101 with 1 can be copied, 102 with 2 is
        // too much for it.
        effects.levelItemEffectData = {{101, 0, 0, 1}, {102, 0, 0, 2}};
        GiveTable(effects);
    }
    // Null when there is no popup group, and also when the current popup is some other form, so
    // callers can use it to test for an open question.
    static ToolConfirmMenu* Question() {
        const UIGroup* popups = GameManager::UI->GetUIGroup(UIFormType::PopupUI);
        return popups ? dynamic_cast<ToolConfirmMenu*>(popups->CurrentUIForm()) : nullptr;
    }
    void Answer(DelayButton& button) {
        PointerEvent tap;
        button.PointerClick(tap);
        Settle();
        EXPECT_FALSE(Question());
    }
    // As a board's input does it.
    void Drop(const Ref<PropLogic>& dragged, PropLogic& onto) {
        // OnPutOn decides what happens and returns the square for the dragged prop, or null. It
        // may also use the dragged prop up; the Ref then reads as empty, and OnDragEnd must be
        // skipped.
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
// Less than the 6 that boxes start with, so the box counts as opened.
const Mood Opened = [](PropLogic& prop) { prop.curManualCapacity = 3; };
const Mood Empty = [](PropLogic& prop) { prop.curManualCapacity = 0; };
const Mood EmptyInIce = [](PropLogic& prop) { Empty(prop), InIce(prop); };
const Mood Gliding = [](PropLogic& prop) {
    prop.GetProp()->SetMovementState(PropMovementState::Moveing);
};
const Mood Filled = [](PropLogic& prop) { prop.Load(PropSavedData("CML|101")); };
// CML lists the materials inside and SCTS the second the cooking began. A start at second 1 is
// long past the 60 seconds that 103 and 104 take, so the dish is done.
const Mood Cooked = [](PropLogic& prop) { prop.Load(PropSavedData("CML|101;201_SCTS|1")); };
const Mood Cooking = [](PropLogic& prop) {
    Cooked(prop);
    // Moves the start to now, which leaves the full 60 seconds, so the dish is not ready yet when
    // the drop comes.
    prop.startCookingTimeStampInSeconds = TimeUtil::GetRecentTimeStampInSeconds();
};

// Where the two are afterwards. The dragged one comes from 0,0; the other lies on 0,1.
enum Outcome { GoesBack, Swap, UsedUp, Merged, UsedUpForANewProp };

struct DropCase {
    const char* name;
    int dragged, onto;
    Mood draggedIs, ontoIs;
    Outcome outcome;
    const char* told = "";  // a hint, or the board after a confirmation
    const char* events = "";
    int made = 0;

    std::string Board() const {
        // Outcome is the index, so these texts must keep the order of the enum. {0} is the dragged
        // prop, {1} the other and {2} the made one: MaterialPushesOutTheDish, with 202 onto 501
        // and 103 made, reads 501 at 0,1; 103 at 0,2.
        const char* const Boards[] = {"{0} at 0,0; {1} at 0,1", "{1} at 0,0; {0} at 0,1",
                                      "{1} at 0,1", "{2} at 0,1", "{1} at 0,1; {2} at 0,2"};
        return Format(Boards[outcome], dragged, onto, made);
    }
};
// GoogleTest finds this by the argument's type and prints the name of a failing case instead of
// its bytes.
void PrintTo(const DropCase& each, std::ostream* out) {
    *out << each.name;
}

constexpr const char* TwinsStay = "101 at 0,0; 101 at 0,1";
// The merge of two breads is heard as four removals before the new prop, and the cases hold the
// code to that count.
constexpr const char* BreadMerges = "-101 -101 -101 -101 +102 ";
constexpr const char* NotEmpty = "T_NotEmpty_unable_merge";

// A row gives the two props, their moods, the outcome, then hint, events and made prop. A hint or
// event left out is checked as empty, so a plain Swap also claims that neither came. Where told
// begins with "yes: ", the outcome is the board while the question is open and the rest is the
// board after the yes: WildCard on 101 first goes back, then 102 lies on 0,1.
const DropCase DropCases[] = {
    {"Twins", 101, 101, Plain, Plain, Merged, "", BreadMerges, 102},
    {"Others", 101, 201, Plain, Plain, Swap},
    {"TheLastOfARoute", 105, 105, Plain, Plain, Swap},

    // Covered, held or on its way
    {"OntoAWebbedTwin", 101, 101, Plain, Webbed, Merged, "", BreadMerges, 102},
    {"OntoAnotherInAWeb", 101, 201, Plain, Webbed, GoesBack},
    {"OntoOneThatIsHeld", 101, 101, Plain, Held, GoesBack},
    {"OntoOneForALaterLevel", 101, 101, Plain, TooHigh, GoesBack},
    {"OntoOneThatGlides", 101, 101, Plain, Gliding, GoesBack},

    // Ice, bubbles, the generator storage
    {"TwinInIce", 101, 101, InIce, Plain, Merged, "", BreadMerges, 102},
    {"OntoATwinInIce", 101, 101, Plain, InIce, Merged, "", BreadMerges, 102},
    {"OntoAnotherInIce", 101, 201, Plain, InIce, Swap},
    {"TwinInABubble", 101, 101, InBubble, Plain, Swap},
    {"OntoATwinInABubble", 101, 101, Plain, InBubble, Swap},
    {"TwinsOfTheGeneratorStorage", 101, 101, Stored, Stored, Swap},

    // Boxes
    {"FullBoxes", 401, 401, Plain, Plain, Merged, "", "-401 -401 -401 -401 +402 ", 402},
    {"AnOpenedBoxUnderneath", 401, 401, Plain, Opened, Swap, "WeakHint.ChestCannotMerge"},
    {"AnOpenedBoxOnTop", 401, 401, Opened, Plain, Swap, "WeakHint.ChestCannotMerge"},

    // Instruments
    {"EmptyInstruments", 501, 501, Plain, Plain, Merged, "", "-501 -501 -501 -501 +502 ", 502},
    {"AnInstrumentWithAMaterial", 501, 501, Plain, Filled, Swap, NotEmpty},
    {"AnInstrumentThatCooks", 501, 501, Cooking, Plain, Swap, "T_working_unable_merge"},
    {"AnInstrumentWithADish", 501, 501, Cooking, Cooked, Swap, NotEmpty},

    // Materials
    {"Material", 101, 501, Plain, Plain, UsedUp, "", "-101 101 into 501 "},
    {"AFurtherMaterial", 201, 501, Plain, Filled, UsedUp, "", "-201 201 into 501 "},
    {"TheSameMaterialAgain", 101, 501, Plain, Filled, Swap},
    {"AMaterialOfAnotherRecipe", 202, 501, Plain, Filled, Swap},
    {"NoMaterial", 102, 501, Plain, Plain, Swap},
    {"MaterialWhileItCooks", 202, 501, Plain, Cooking, Swap},
    {"MaterialPushesOutTheDish", 202, 501, Plain, Cooked, UsedUpForANewProp, "",
     "-202 +103 202 into 501 ", 103},
    {"MaterialIntoAOneTimeInstrument", 101, 801, Plain, Plain, UsedUp, "", "-101 101 into 801 "},
    {"MaterialOntoAOneTimeDish", 101, 801, Plain, Cooked, Swap},
    {"MaterialInIce", 101, 501, InIce, Plain, Swap},
    {"MaterialInABubble", 101, 501, InBubble, Plain, Swap},
    {"MaterialOntoAnInstrumentInABubble", 101, 501, Plain, InBubble, Swap},
    {"MaterialOntoAnInstrumentInAWeb", 101, 501, Plain, Webbed, GoesBack},
    {"AnInstrumentOntoItsMaterial", 501, 101, Plain, Plain, Swap},

    // Tools
    {"UsesForAGenerator", Uses, 301, Plain, Plain, UsedUp, "", "-901 "},
    {"UsesForAGeneratorInAWeb", Uses, 301, Plain, Webbed, UsedUp, "", "-901 "},
    {"UsesInABubble", Uses, 301, InBubble, Plain, Swap},
    {"UsesForAnotherSeries", UsesForOthers, 301, Plain, Plain, Swap},
    {"UsesForBread", Uses, 101, Plain, Plain, Swap},
    {"Scissors", Scissors, 103, Plain, Plain, GoesBack, "yes: 102 at 0,1; 102 at 0,2"},
    {"ScissorsOnScissors", Scissors, Scissors, Plain, Plain, UsedUp, "", "-903 "},
    {"ScissorsOnTheFirst", Scissors, 101, Plain, Plain, Swap},
    {"ScissorsWhereTheyAreBanned", Scissors, 102, Plain, Plain, Swap},
    {"ScissorsOnAWeb", Scissors, 103, Plain, Webbed, GoesBack},
    {"ScissorsOnIce", Scissors, 103, Plain, InIce, Swap},
    {"WildCard", WildCard, 101, Plain, Plain, GoesBack, "yes: 102 at 0,1"},
    {"WildCardOnIce", WildCard, 101, Plain, InIce, GoesBack, "yes: 102 at 0,1"},
    {"WildCardOnABubble", WildCard, 101, Plain, InBubble, Swap},
    {"WildCardOnAWeb", WildCard, 101, Plain, Webbed, GoesBack},
    {"WildCardOnTheLast", WildCard, 105, Plain, Plain, Swap},
    {"WildCardOnAGenerator", WildCard, 301, Plain, Plain, Swap},
    {"Potion", Potion, 103, Plain, Plain, GoesBack, "yes: 101 at 0,1; 201 at 0,2"},
    {"PotionOnAWeb", Potion, 103, Plain, Webbed, GoesBack},
    {"PotionOnWhatIsNotMade", Potion, 101, Plain, Plain, Swap},
    {"Camera", Camera, 101, Plain, Plain, UsedUpForANewProp, "", "-906 +101 ", 101},
    {"CameraTooWeak", Camera, 102, Plain, Plain, Swap},
    {"CameraOnABubble", Camera, 101, Plain, InBubble, Swap},
    {"AcceleratorOnAnEmptyOne", Accelerator, 301, Plain, Empty, UsedUp, "", "-907 "},
    {"AcceleratorOnAFullOne", Accelerator, 301, Plain, Plain, Swap},
    {"AcceleratorOnIce", Accelerator, 301, Plain, EmptyInIce, Swap},

    // Keys
    {"Key", Key, Chest, Plain, Plain, UsedUp, "", "-971 "},
    {"KeyOnAnotherChest", Key, OtherChest, Plain, Plain, Swap},
    {"KeyOnAChestInAWeb", Key, Chest, Plain, Webbed, GoesBack},
    {"Converter", Milk, Churn, Plain, Plain, UsedUp, "", "-975 "},
    {"KeyOnAConverter", Key, Churn, Plain, Plain, Swap},
    {"TheKeyOfTheDog", DogKey, Dog, Plain, Plain, UsedUp, "", "-982 "},
    {"AnotherKeyOnTheDog", Key, Dog, Plain, Plain, Swap},
};
struct DropOrder : Dropping, testing::WithParamInterface<DropCase> {};
TEST_P(DropOrder, DropDoesTheFirstThingThatFitsBothProps) {
    AllowErrors("Not Found In DTMergeLevelGoodsCollect");
    const DropCase& with = GetParam();
    const Ref<PropLogic> dragged = PutReady(with.dragged, 0, 0), onto = PutReady(with.onto, 0, 1);
    TakeHint();
    with.draggedIs(*dragged);
    with.ontoIs(*onto);
    // Emptied after the props are placed and their moods set, so that only events of the drop
    // itself are compared.
    heard.clear();
    Drop(dragged, *onto);
    EXPECT_EQ(Text(), with.Board());
    // Twins look the same whether they swapped or not.
    if (dragged) EXPECT_EQ(dragged->GetSquare()->col, with.outcome == Swap ? 1 : 0);
    EXPECT_EQ(heard, with.events);
    // No question came, so told must be the hint. A case that expects a confirmation fails here,
    // since its told starts with "yes: ".
    if (!Question()) {
        EXPECT_EQ(TakeHint(), with.told);
        return;
    }
    // Saying no first shows that asking alone changes nothing. Both props are still there for the
    // second drop, which is answered with yes.
    Answer(*Question()->cancelButton);
    EXPECT_EQ(Text(), with.Board());
    Drop(dragged, *onto);
    Answer(*Question()->confirmButton);
    EXPECT_EQ("yes: " + Text(), with.told);
}
// GoogleTest wants these names unique and made of letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(All, DropOrder, testing::ValuesIn(DropCases),
                         [](const auto& info) { return std::string(info.param.name); });

TEST_F(Dropping, AYesComesTooLateForATargetThatIsGone) {
    for (const int tool : {Scissors, WildCard, Potion}) {
        const Ref<PropLogic> used = PutReady(tool, 0, 0), target = PutReady(103, 0, 1);
        Drop(used, *target);
        Board().ReleaseProp(target.Get(), true);
        PutReady(202, 0, 1);  // the same object, out of the pool again
        // The question was asked about 103, but the pooled object is now 202. The yes must notice
        // this, leave 202 alone and not use up the tool.
        Answer(*Question()->confirmButton);
        EXPECT_EQ(Text(), Format("{0} at 0,0; 202 at 0,1", tool));
        for (auto& prop : Board().GetAllProps()) Board().ReleaseProp(prop.Get(), true);
    }
}

TEST_F(Dropping, TheNewPropInheritsWhatBothHadLeft) {
    const Ref<PropLogic> dragged = PutReady(301, 0, 0), onto = PutReady(301, 0, 1);
    dragged->curManualCapacity = 3, onto->curManualCapacity = 5;
    dragged->extraManualCapacity = 1, onto->extraManualCapacity = 2;
    dragged->notYetGetRewardList = {MergeItemData(1, 1002, 7)};
    onto->notYetGetRewardList = {MergeItemData(1, 1001, 8)};
    Drop(dragged, *onto);
    const Ref<PropLogic> made = PropAt(0, 1);
    ASSERT_EQ(made->propId, 302);
    // 302 brings its own 4 and adds the 3 and 5 left in the others: 12, which is above its maximum
    // of 6, so the sum is not cut.
    EXPECT_EQ(made->curManualCapacity, 4 + 3 + 5);
    EXPECT_EQ(made->extraManualCapacity, 3);
    EXPECT_EQ(made->notYetGetRewardList,
              (std::vector{MergeItemData(1, 1002, 7), MergeItemData(1, 1001, 8)}));
    EXPECT_EQ(Touches().GetSelectedProp(), made.Get());
}

TEST_F(Dropping, NothingIsGivenAwayForAPropThatDoesNotExist) {
    ExpectError("Not Found In DTMergePropData");
    PropMergeData bread;
    // By this route 101 would become 999, which has no prop row. The merge has to find that out
    // before it removes the twins.
    bread.ID = 1, bread.PropIdString = "101|999|103|104|105";
    DTMergePropMergeData routes;
    routes.propMergeData = {bread};
    GiveTable(routes);
    const Ref<PropLogic> dragged = PutReady(101, 0, 0), onto = PutReady(101, 0, 1);
    Drop(dragged, *onto);
    EXPECT_EQ(Text(), TwinsStay);
}

TEST_F(Dropping, UntilAMergeIsDoneNothingIsLostOrDoubled) {
    const Ref<PropLogic> dragged = PutReady(101, 0, 0), onto = PutReady(101, 0, 1);
    // Without Settle() the merge is still under way, and until it ends the target can be neither
    // sold nor given a third bread.
    dragged->OnDragEnd(onto->OnPutOn(*dragged));
    EXPECT_EQ(Touches().SellProp(*onto), std::nullopt);
    EXPECT_EQ(onto->OnPutOn(*PutReady(101, 1, 1)), nullptr);
    // The player goes to the board of an event, and comes back.
    Board().RecentType = MergeComponentType::WishBoard_6;
    Settle();
    Board().RecentType = MergeComponentType::MainBoard_1;
    // Leaving the board broke the merge off with both twins kept, and the same two can be merged
    // afterwards.
    EXPECT_EQ(Text(), "101 at 0,0; 101 at 0,1; 101 at 1,1");
    ASSERT_TRUE(dragged && onto);
    Drop(dragged, *onto);
    EXPECT_EQ(Text(), "102 at 0,1; 101 at 1,1");

    // The device stops the game in the middle.
    PropAt(0, 1)->OnPutOn(*PutReady(102, 2, 2));
    // One frame leaves the merge unfinished, and Begin() starts over: both 102 must be there again
    // and no prop made of them.
    Frame();
    Begin();
    EXPECT_EQ(Text(), "102 at 0,1; 101 at 1,1; 102 at 2,2");
}

// ---- On the board of an event

std::string refusal, merged;
struct EventDrops : Dropping {
    EventDrops() {
        refusal = merged = "";
        ActivityBoardKind farm;
        farm.type = MergeComponentType::FarmBoard_8;
        // Two saved cells, parted by $: 101 on 0,0 and 101 on 0,1, which the tests below merge.
        farm.read = [] { return std::string("0#0#101#0#ID|101$0#1#101#0#ID|101"); };
        farm.write = [](const std::string&) {};
        // An empty text lets the merge pass; any other refuses it and is shown as the hint.
        farm.refuseMerge = [](int) { return refusal; };
        farm.merged = [](int newPropId) { merged += std::to_string(newPropId); };
        // Only making 102 brings a reward, 9 of item 1002; other props answer nullopt.
        farm.mergeRewards = [](int propId) -> std::optional<std::vector<MergeItemData>> {
            if (propId != 102) return std::nullopt;
            return std::vector{MergeItemData(1, 1002, 9)};
        };
        EventBoards() = {farm};
        Open(farm.type);
        Touches().mergeType = farm.type;
        Board().LoadActivityLevel(MergeComponentType::FarmBoard_8);
        Frame();
        Frame();
    }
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
    // The reward waits on the new prop itself, in the same list that carries leftover rewards
    // through an ordinary merge.
    EXPECT_EQ(PropAt(0, 1)->notYetGetRewardList, std::vector{MergeItemData(1, 1002, 9)});
}
}  // namespace
