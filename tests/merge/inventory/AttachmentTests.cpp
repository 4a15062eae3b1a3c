// What covers props: when it breaks, and what it leaves.
#include "merge/board/ActivityBoards.h"
#include "merge/inventory/attachments/AttachmentKinds.h"
#include "merge/inventory/attachments/PropAttachment.h"
#include "merge/inventory/attachments/PropAttachmentLogic.h"
#include "merge/props/Prop.h"
#include "tables/props/DTMergeAttachmentData.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/props/PropTest.h"

namespace {
// Event callbacks add to this text. It outlives a single test, so the fixture's constructor
// empties it first.
std::string found;

struct Attachments : PropTest {
    static constexpr int Box = 1001, Web = 2001;

    Attachments() {
        found = "";
        SetKinds({{Box, "PackingboxLogic"}, {Web, "WebLogic"}});
    }

    // Builds a table with just these rows, so a test that leaves a kind out also leaves out its
    // id. "Merge." is put before each name here, and callers pass the bare one.
    static void SetKinds(const std::vector<std::pair<int, std::string>>& kinds) {
        DTMergeAttachmentData table;
        for (auto& [id, kind] : kinds)
            table.mergeAttachmentData.push_back({.ID = id, .LogicTypeName = "Merge." + kind});
        GiveTable(table);
    }
    Ref<PropLogic> Cover(int propId, int row, int column, int attachment) {
        MergeComponent::NewProp prop;
        prop.propId = propId;
        prop.attachmentId = attachment;
        prop.square = &At(row, column);
        return Board().GenerateProp(prop);
    }
    void Run(double seconds) {
        // Each frame counts as 1/60 of a second, so Run(0.1) is about six frames.
        for (double passed = 0; passed < seconds; passed += 1.0 / 60) Frame();
    }
    // No props merge here: only the news of a merge is sent out from that square, which may be
    // empty.
    static void MergeAt(int row, int column) {
        PropLogic::TriggerMergeOccurAround(At(row, column));
    }
};

// The prop is at 1,1. A merge at 0,0 touches it only at a corner and does nothing, while 0,1 and
// 1,0 share a side with it.
TEST_F(Attachments, ABoxOpensToAWebWhenPropsMergeBesideIt) {
    const Ref<PropLogic> prop = Cover(101, 1, 1, Box);
    Run(0.1);
    EXPECT_FALSE(prop->GetProp()->body->IsActive());
    MergeAt(0, 0);
    Run(0.5);
    EXPECT_EQ(prop->attachmentId, Box);

    MergeAt(0, 1);
    Run(0.1);
    EXPECT_TRUE(prop->IsPetrified());  // it shakes
    // This merge falls into the shake. It must not count a second time and take the web away as
    // well, so the web is still there afterwards.
    MergeAt(1, 0);
    Run(0.4);
    EXPECT_EQ(prop->attachmentId, Web);
    EXPECT_TRUE(prop->GetProp()->body->IsActive());
    EXPECT_TRUE(prop->IsImmovable());
    EXPECT_FALSE(prop->IsPetrified());
    // A web, unlike a box, does not give way to merges beside it.
    MergeAt(0, 1);
    Run(0.5);
    EXPECT_EQ(prop->attachmentId, Web);
}

TEST_F(Attachments, ScissorsAreFreedByThoseDroppedOntoThem) {
    constexpr int Scissors = 903;
    props.mergePropData.push_back(Prop(Scissors, 92, 1, PropType::Scissors_16));
    Begin();
    SetKinds({{Web, "WebLogic"}});
    const Ref<PropLogic> held = Cover(Scissors, 1, 1, Web), free = PutReady(Scissors, 0, 0);
    Run(0.1);
    ASSERT_TRUE(held->IsImmovable());
    // The free scissors are used up, so the Ref to them turns false. The held ones lose their web
    // and gain one extra use.
    held->OnPutOn(*free);
    Run(0.1);
    EXPECT_FALSE(free);
    EXPECT_EQ(held->extraManualCapacity, 1);
    EXPECT_EQ(held->attachmentId, 0);
    EXPECT_FALSE(held->IsImmovable());
}

TEST_F(Attachments, CoversTakeTheScaleOfTheBoard) {
    Transform& layer = SceneObject::Create("props", &Touches().GetObject()).GetTransform();
    layer.SetScale(0.9f);
    // The scaled layer is set before the prop is made, so that the prop and its cover are put
    // under it. The cover's own scale then stays 1, and the 0.9 comes from the layer alone.
    Touches().normalPropRoot = &layer;
    const Ref<PropLogic> prop = Cover(101, 1, 1, Box);
    Run(0.1);
    const auto* cover = prop->GetProp()->GetObject().FindBeneath<PropAttachment>(true);
    ASSERT_TRUE(cover);
    EXPECT_NEAR(cover->GetTransform().GetScale().x, 1, 0.001f);
}

TEST_F(Attachments, ABoxThatBrokeStaysOpenAfterARestart) {
    ExpectError("Attachment Id");
    Cover(101, 1, 1, Box);
    Run(0.1);
    MergeAt(0, 1);
    Run(0.5);
    // Begin builds the board again from the save, so the prop is looked up anew by its square
    // instead of through an older Ref.
    Begin();
    EXPECT_EQ(PropAt(1, 1)->attachmentId, Web);
}

TEST_F(Attachments, ABoxIsSavedAsOpenWhileItStillShakes) {
    ExpectError("Attachment Id");
    const Ref<PropLogic> boxed = Cover(103, 1, 1, Box);
    // A real merge this time: two 101 become a 102 at 0,1, right beside the box.
    PutReady(101, 0, 1)->TryMergeProp(*PutReady(101, 0, 0));
    // Waits for the 102 for at most 60 frames, so that a merge that never happens fails the checks
    // below instead of hanging the test.
    for (int i = 0; i < 60 && PropAt(0, 1)->propId != 102; ++i) Frame();
    Frame();
    // The box is still shaking when the board restarts, yet the save must already have the web, or
    // the player would lose the opened box.
    EXPECT_TRUE(boxed->IsPetrified());
    Begin();
    EXPECT_EQ(Text(), "102 at 0,1; 103 at 1,1");
    EXPECT_EQ(PropAt(1, 1)->attachmentId, Web);
}

TEST_F(Attachments, ABoxOfALaterLevelStaysShut) {
    const Ref<PropLogic> prop = Cover(101, 1, 1, Box);
    // The same merge at 0,1 that opens a box in the tests above has no effect under this
    // restriction.
    prop->levelRestrict = 7;
    Run(0.1);
    MergeAt(0, 1);
    Run(0.5);
    EXPECT_EQ(prop->attachmentId, Box);
}

TEST_F(Attachments, ABoxThatBreaksBeforeItIsSeenHoldsNothingUp) {
    const Ref<PropLogic> prop = Cover(101, 1, 1, Box);
    // No frame has run since the prop was made, so there is no shake to wait for and the id
    // changes at once. Loading must still finish, because the board's own check waits for every
    // prop.
    MergeAt(0, 1);
    EXPECT_EQ(prop->attachmentId, Web);
    Run(0.1);
    EXPECT_TRUE(prop->IsLoadedFinished());
    EXPECT_TRUE(Board().CheckAllPropLogicIsLoadedFinished());
    EXPECT_TRUE(prop->GetProp()->body->IsActive());
}

TEST_F(Attachments, APropThatLeavesTakesItsBoxAlong) {
    // The prop is released in the very frame in which it was made, before its box can have
    // appeared. Doing it twice on one square shows that the square is free again, and the last
    // second gives anything late the time to turn up.
    Board().ReleaseProp(Cover(101, 1, 1, Box).Get(), true);
    Run(0.1);
    Board().ReleaseProp(Cover(101, 1, 1, Box).Get(), true);
    Run(1);
    EXPECT_EQ(Text(), "");
}

TEST_F(Attachments, UnknownOnesLeaveThePropFree) {
    ExpectError("Attachment Id");
    ExpectError("there is no kind Merge.NoSuchLogic");
    SetKinds({{5, "NoSuchLogic"}});
    // Id 5 has a row whose kind does not exist, and id 6 has no row at all. Either way the prop
    // must finish loading and must not stay petrified.
    for (int id : {5, 6}) {
        const Ref<PropLogic> prop = Cover(101, id - 5, 0, id);
        Run(0.1);
        EXPECT_TRUE(prop->IsLoadedFinished());
        EXPECT_FALSE(prop->IsPetrified());
    }
}

// ---- Boxes and clouds of events

struct CoverCase {
    const char* kind;
    int id;
    PropType prop;
    const char* after;  // the attachments that it leaves, and what was found
    // A cloud ignores merges beside it and goes only when it is released directly.
    bool isCloud = false;
};
// GoogleTest finds this by the type of its argument and prints the kind when a case fails.
void PrintTo(const CoverCase& each, std::ostream* out) {
    *out << each.kind;
}
struct EventCovers : Attachments, testing::WithParamInterface<CoverCase> {
    static constexpr auto Farm = MergeComponentType::FarmBoard_8;
    EventCovers() {
        ActivityBoardKind event;
        event.type = Farm;
        event.read = [] { return std::string(); };
        event.write = [](const std::string&) {};
        // The callbacks write in the order in which they are called, so "found key" also proves
        // that the uncovering is told before the key.
        event.propUncovered = [](int) { found += "found"; };
        event.keyAppeared = [](PropLogic&) { found += " key"; };
        EventBoards() = {event};
        Board().RecentType = Farm;
        Open(Farm);
    }
};
// The last text is the attachment id, a space, and what was found: "2002 " leaves a web and
// reports nothing, "0 found" leaves a bare prop. The same Colossal box leaves 8002 on a plain prop
// but nothing on a chest. "gone" means that the prop left together with its cloud.
constexpr CoverCase CoverCases[] = {
    {"ActivityPackingboxLogic", 1004, PropType::DefaultProp_1, "2002 "},
    {"GateboardCatPackingboxLogic", 1300, PropType::DefaultProp_1, "2311 "},
    {"GateboardCatPackingboxType2Logic", 1301, PropType::DefaultProp_1, "0 found"},
    {"ColossalBoardPackingboxLogic", 8001, PropType::DefaultProp_1, "8002 "},
    {"ColossalBoardPackingboxLogic", 8001, PropType::LockedChest_28, "0 found"},
    {"CakeBoardPackingboxLogic", 5003, PropType::DefaultProp_1, "5801 "},
    {"FarmBoardPackingboxLogic", 6003, PropType::DefaultProp_1, "6501 "},
    {"CakeBoardPackingboxType2Logic", 5004, PropType::Key_29, "0 found key"},
    {"WishBoardCloud", 7101, PropType::DefaultProp_1, "7201 ", true},
    {"FarmBoardEmptyCloud", 6900, PropType::DefaultProp_1, "0 found", true},
    {"CakeBoardEmptyCloud", 5900, PropType::DefaultProp_1, "gone found", true},
};
TEST_P(EventCovers, LeaveWhatTheTableSays) {
    const CoverCase& with = GetParam();
    props.mergePropData[0].propType = with.prop;
    GiveTable(props);
    std::vector<std::pair<int, std::string>> kinds{{with.id, with.kind}};
    // Each web that a box may leave needs a row too, or its id would be unknown.
    for (int next : {2002, 2311, 8002, 5801, 6501, 7201}) kinds.emplace_back(next, "WebLogic");
    SetKinds(kinds);
    const Ref<PropLogic> prop = Cover(101, 1, 1, with.id);
    Run(0.1);
    EXPECT_TRUE(prop->HaveAttachmentOfType(with.kind));
    MergeAt(0, 1);
    // No frame runs after the merge: these boxes change at once, without the shake of the plain
    // one.
    EXPECT_EQ(prop->attachmentId == with.id, with.isCloud);
    if (with.isCloud) prop->ReleaseAttachment();
    EXPECT_EQ((prop ? std::to_string(prop->attachmentId) : "gone") + " " + found, with.after);
}
INSTANTIATE_TEST_SUITE_P(All, EventCovers, testing::ValuesIn(CoverCases));

TEST_F(EventCovers, StageBoxesLeaveNothingWhileTheBoardMovesOn) {
    SetKinds({{5003, "CakeBoardPackingboxLogic"}, {5801, "WebLogic"}});
    const Ref<PropLogic> prop = Cover(101, 1, 1, 5003);
    // Works for as long as it is in scope. Without it this box would leave 5801, as in the table
    // above.
    const StageBoxesLeaveNothing movingOn;
    prop->ReleaseAttachment();
    EXPECT_EQ(prop->attachmentId, 0);
}

TEST_F(EventCovers, AnAreaOfTheExcavationOpensAtOnceUpToItsMinerals) {
    props.mergePropData[1].propType = PropType::Mineral_27;  // 102
    GiveTable(props);
    SetKinds({{9, "ExcavationBoardPackingboxLogicNoWeb"}});
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 2; ++column) Cover(row == 1 ? 102 : 101, row, column, 9);
    // The merge touches only the box at 0,1. From there the opening spreads to 0,0 and to the
    // minerals in row 1, which open but do not pass it on, so row 2 stays shut: "....##".
    MergeAt(0, 2);
    std::string open;
    for (const Square* square : Board().GetSquares().All())
        if (const PropLogic* prop = square->GetFilledProp()) open += prop->attachmentId ? "#" : ".";
    EXPECT_EQ(open, "....##");
}
}  // namespace
