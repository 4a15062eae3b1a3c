// What a board points at while the player does nothing.
#include "tests/merge/inventory/KitchenTest.h"

namespace {
using Ids = std::vector<int>;

// Low generators are 401 and 402. Eggs, 901 and 902, come of a nest, 100152, which 100151 merges
// into.
struct Hints : KitchenTest {
    // The rows and the mill, which makes 303 yield 201, must be in the tables before the kitchen
    // opens. The level is raised because new players see no wiggling.
    Hints() {
        for (auto& row : {Prop(401, 1001, 1), Prop(402, 1001, 2), Prop(901, 1012, 1),
                          Prop(902, 1012, 2), Prop(100151, 10, 1), Prop(100152, 10, 2)})
            props.mergePropData.push_back(row);
        MergePropGenerateData mill;
        mill.ID = 303, mill.GeneratePropString = "201|1";
        generators.mergePropGenerateData.push_back(mill);
        OpenKitchen();
        GameManager::PlayerData->SetAnimLevel(5);
    }
    // Row by row; below 0: in a web.
    void Lay(const Ids& ids) {
        int place = 0;
        for (int id : ids) {
            Put(std::abs(id), place / columns, place % columns)->SetImmovable(id < 0);
            ++place;
        }
        Frame();
        Frame();
    }
    // The places of the props that grow within so many seconds.
    Ids Wiggling(int seconds) {
        // Sixty frames make a second. Every frame is sampled, since a wiggling prop is large only
        // for moments, and the set returns each place once, in ascending order.
        std::set<int> places;
        for (int frame = 0; frame < seconds * 60; ++frame) {
            Frame();
            for (auto& prop : Board().GetAllProps())
                if (prop->GetProp()->GetTransform().GetScale().x > 1.1f)
                    places.insert(prop->GetSquare()->row * columns + prop->GetSquare()->col);
        }
        return {places.begin(), places.end()};
    }
};

// The sequence matters: the test compares priorities with <=, and Never lies beyond the last limit
// tried.
enum Priority { High, MidHigh, Mid, Low, Never };
struct HintCase {
    const char* name;
    Ids board, ordered;
    int hinted;
    Priority priority;
};
// GoogleTest finds this by its name and prints the case's name on failure instead of its raw
// bytes.
void PrintTo(const HintCase& each, std::ostream* out) {
    *out << each.name;
}
// Negative ids lie in webs, and a hint of 0 means none. In the nearest-to-an-order case 103 is
// ordered: two 102s make it in one merge, two 101s need more, and 104 is already past it.
const HintCase HintCases[] = {
    {"AWebComesFirst", {401, 401, 103, -103}, {}, 103, High},
    {"TwoWebsCannotMerge", {-103, -103}, {}, 0, Never},
    {"ThenLowGenerators", {101, 101, 401, 401}, {103}, 401, High},
    {"ThenWhatLeadsToAnIngredient", {601, 601, 201, 201}, {603, 701}, 201, High},
    {"ThenTheNearestToAnOrder", {101, 101, 102, 102, 104, 104}, {103}, 102, High},
    {"NotWhatAnOrderAsksFor", {102, 102}, {102, 103}, 0, Never},
    {"NotAnIngredient", {102, -102}, {701}, 0, Never},
    {"ThenTowardWhatTurnsIntoIt", {101, 101, 100151, 100151}, {902}, 100151, MidHigh},
    {"ThenItsGeneratorsTheHighestFirst", {101, 101, 301, 301, 302, 302}, {202}, 302, Mid},
    {"ElseTheLowest", {103, 103, 602, 602, 102, 102}, {}, 602, Low},
    {"NeverTheLastOfARoute", {105, 105, 303, 303}, {202}, 0, Never},
};
struct HintPriority : Hints, testing::WithParamInterface<HintCase> {};
TEST_P(HintPriority, HintOfTheHighestPriorityComesFirst) {
    const HintCase& with = GetParam();
    for (int propId : with.ordered) Order({{propId, 1}});
    Lay(with.board);
    // Each flag stops the search after its priority, and with none set it runs to the end. A Mid
    // case must therefore give nothing for High and MidHigh, then its prop for Mid and Low.
    for (Priority last : {High, MidHigh, Mid, Low}) {
        const PropList group =
            Touches().GetNeedShowMergeHintProps(last == High, last == MidHigh, last == Mid);
        EXPECT_EQ(group.empty() ? 0 : group.front()->propId,
                  with.priority <= last ? with.hinted : 0)
            << "up to priority " << last;
    }
}
INSTANTIATE_TEST_SUITE_P(All, HintPriority, testing::ValuesIn(HintCases),
                         [](const auto& info) { return std::string(info.param.name); });

TEST_F(Hints, TheSelectedPropIsPreferredAmongEquals) {
    Lay({101, 101, 103, 103});
    // Without the selection the lower pair, the 101s, would come first.
    PropAt(0, 2)->Select();
    EXPECT_EQ(Touches().GetNeedShowMergeHintProps(false, false, false).front()->propId, 103);
}

TEST_F(Hints, APropThatFliesToAnOrderIsNoPartner) {
    Lay({101, 101});
    PropAt(0, 0)->ShowAcquiredByMergeTaskAnim({}, {});
    EXPECT_TRUE(Touches().GetNeedShowMergeHintProps(false, false, false).empty());
}

TEST_F(Hints, APairThatCanBeMergedWigglesAfterAWhile) {
    Lay({201, -102, -102, 201, 102});
    EXPECT_EQ(Wiggling(1), Ids{});
    // The webbed 102 at place 1 pairs with the free one at place 4, ahead of the two 201s. The
    // second web stays still, as one free prop frees one web.
    EXPECT_EQ(Wiggling(2), (Ids{1, 4}));
    // A new prop on the board starts the wait again, so the next second shows nothing.
    Put(105, 2, 2);
    Frame();
    EXPECT_EQ(Wiggling(1), Ids{});
}

TEST_F(Hints, NewPlayersAndThoseWhoSwitchedThemOffGetNone) {
    Lay({101, 101});
    GameManager::PlayerData->SetIsHintDisabled(true);
    EXPECT_EQ(Wiggling(3), Ids{});
    // An empty store makes a new player, and the level is not raised this time. The pair is still
    // found, as the last check shows; only the wiggle is withheld.
    store = std::make_shared<PreferenceStore>();
    OpenKitchen();
    Lay({101, 101});
    EXPECT_EQ(Wiggling(3), Ids{});
    EXPECT_EQ(Touches().GetShowMergeHintProps().size(), 2u);
}

TEST_F(Hints, AFullBoardPointsAtWhatCouldBeStored) {
    Order({{105, 1}});
    // Nine different props fill the board and none can merge. The 603 at place 5 is pointed at,
    // while 101 to 104 lead to the ordered 105.
    Lay({101, 102, 103, 104, 201, 603, 301, 601, 602});
    EXPECT_EQ(Wiggling(3), Ids{5});
    // Once the storage is full there is nowhere to put a prop, so none is suggested.
    while (GameManager::PlayerData->GetStorageRecentNum() <
           GameManager::PlayerData->GetStorageCapacity())
        Store("ID|105");
    EXPECT_EQ(Touches().FindPropLogicForPuttingIntoStorage(false), nullptr);
}
}  // namespace
