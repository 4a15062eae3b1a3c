#include "merge/ui/routes/PropFacts.h"
#include "merge/ui/routes/RouteGrid.h"
#include "merge/ui/routes/page/FindTargets.h"
#include "merge/ui/routes/page/RouteHistory.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tests/merge/PlayTest.h"

namespace {
using Ids = std::vector<int>;

TEST(RouteGrid, ChainsStandInLinesOfFour) {
    const struct {
        int count;
        Vector2 first, last;
        std::string arrows;
        float height;
    } cases[] = {
        {1, {433, -89}, {433, -89}, ".", 202},
        {2, {325, -89}, {541, -89}, ">.", 202},
        {4, {109, -89}, {757, -89}, ">>>.", 202},
        {5, {109, -89}, {109, -280}, ">>>..", 393},
        {10, {109, -89}, {325, -471}, ">>>.>>>.>.", 584},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.count);
        EXPECT_EQ(RouteGrid::PlaceOf(0, each.count), each.first);
        EXPECT_EQ(RouteGrid::PlaceOf(each.count - 1, each.count), each.last);
        std::string arrows;
        for (int i = 0; i < each.count; ++i)
            arrows += RouteGrid::HasArrow(i, each.count) ? '>' : '.';
        EXPECT_EQ(arrows, each.arrows);
        EXPECT_EQ(RouteGrid::ChainHeight(each.count), each.height);
    }
}

// Each line adds 190 up to the fourth, which holds slot 16. With slot 17 the first two sizes stay
// at 860 and 796, while the third grows from 780 to 970 and scrolling is switched on.
TEST(RouteGrid, AShelfScrollsFromItsFifthLineOn) {
    const std::pair<int, RouteGrid::ShelfSize> cases[] = {
        {4, {290, 226, 210, false}},
        {5, {480, 416, 400, false}},
        {16, {860, 796, 780, false}},
        {17, {860, 796, 970, true}},
    };
    for (const auto& [count, size] : cases) EXPECT_EQ(RouteGrid::ShelfFor(count), size) << count;
}

// Props are digits. "o1": an order opens the page, "p1": something else does, "i2": a tap on a slot
// with a badge, "c2": one in the chain. Returns what the close button shows until it closes.
std::string WayBack(std::string_view steps) {
    RouteHistory history;
    // A step is two signs and a space, hence the 3. Props have to be single digits.
    for (std::size_t i = 0; i < steps.size(); i += 3) {
        const int prop = steps[i + 1] - '0';
        if (steps[i] == 'o' || steps[i] == 'p') history.Open(prop, steps[i] == 'o');
        if (steps[i] == 'i') history.StepInto(prop);
        if (steps[i] == 'c') history.Browse(prop);
    }
    std::string pages;
    do {
        pages += Format("{0}{1}", history.GetPropId(), history.IsOnOrderedProp() ? "!" : "");
    } while (history.StepBack());
    return pages;
}

// Besides the current page, two earlier ones are kept, so "p1 i2 i3 i4" forgets 1. An ordered prop
// is kept in addition: "o1 i2 i3 i4 i5" loses 2 but still ends at 1. Browsing a chain adds no page
// to go back to, and on the ordered prop itself it changes nothing.
TEST(RouteHistory, TheCloseButtonGoesBack) {
    const std::pair<const char*, const char*> cases[] = {
        {"p1", "1"},
        {"p1 c2", "2"},
        {"p1 c2 i3", "31"},
        {"p1 i2 i3 i4", "432"},
        {"o1 c2", "1!"},
        {"o1 i2 c3", "31!"},
        {"o1 i2 i3 i4 i5", "5431!"},
        {"o1 i2 p3", "3"},  // a page that was left halfway is forgotten
        {"p1 i2 o3", "3!"},
    };
    for (const auto& [steps, pages] : cases) EXPECT_EQ(WayBack(steps), pages) << steps;
}

// With the game's tables.
struct RouteRules : testing::Test {
    GameRun game{PlayTest::OnTheMap()};
    // The row is used without a check, so the id has to be in the table.
    static const MergePropData& Row(int id) { return *TableOf<DTMergePropData>()->GetDataRow(id); }
};

// A player who has had none of the sources is still shown 101554. Once 101556 is known it replaces
// that one and does not join it.
TEST_F(RouteRules, TheSourceIsTheBestThatThePlayerHasHad) {
    EXPECT_EQ(PropFacts::Sources(Row(101583)), Ids{101554});
    GameManager::PlayerData->SetPropHasGenerated(101556);
    EXPECT_EQ(PropFacts::Sources(Row(101583)), Ids{101556});
}

TEST_F(RouteRules, AParcelShowsOnlyWhatThePlayerKnows) {
    const MergePropData& parcel = Row(100620);
    // What the player has not had is gathered into one Undiscovered at the front. When the three
    // breads are known, the mark goes and the breads are named.
    EXPECT_EQ(PropFacts::Contents(parcel),
              (Ids{PropFacts::Undiscovered, 100501, 100502, 100511, 100512, 100520, 100521}));
    EXPECT_EQ(PropFacts::Products(parcel), Ids{});
    for (int bread : {101580, 101581, 101582}) GameManager::PlayerData->SetPropHasGenerated(bread);
    EXPECT_THAT(PropFacts::Contents(parcel),
                testing::AllOf(testing::Contains(101581),
                               testing::Not(testing::Contains(PropFacts::Undiscovered))));
}

struct Whereabouts : PropWhereabouts {
    Ids board, stored;
    std::vector<FindTargetInfo> OnBoard(int propId) const override {
        // Gives one target for each copy on the board, while PutAway below gives at most one,
        // however many are stored.
        return std::vector<FindTargetInfo>(std::ranges::count(board, propId), {.propId = propId});
    }
    std::optional<FindTargetInfo> PutAway(int propId) const override {
        if (!std::ranges::count(stored, propId)) return {};
        return {{FindTargetInfo::Where::Storage, propId}};
    }
};

TEST_F(RouteRules, WhatGivesAtATapIsFoundBeforeItsParts) {
    enum {
        Part = 101552,
        Basket = 101554,
        Large = 101556,
        Hen = 101613,
        Bread = 101583,
        Egg = 101630
    };
    // The search stops at the first group that has something: givers on the board, the best stored
    // giver, parts on the board, then a stored part. For eggs, hens come before the baskets that
    // give hens, on the board or stored. Two parts at hand with Basket and Large stored thus give
    // Large alone.
    const struct {
        const char* what;
        int wanted;
        Ids board, stored, found;
    } cases[] = {
        {"nothing", Bread, {Hen}, {}, {}},
        {"the best first, and no parts", Bread, {Part, Basket, Large}, {Large}, {Large, Basket}},
        {"five at most", Bread, Ids(7, Basket), {}, Ids(5, Basket)},
        {"one stored before parts", Bread, {Part, Part}, {Basket, Large}, {Large}},
        {"parts at hand before stored ones", Bread, {Part, Part}, {101553}, {Part, Part}},
        {"a stored part at last", Bread, {}, {Part}, {Part}},
        {"a hen", Egg, {Large, Hen}, {}, {Hen}},
        {"what gives hens", Egg, {Large}, {Basket}, {Large}},
        {"a stored hen before that", Egg, {Large}, {Hen}, {Hen}},
        {"what gives hens, stored", Egg, {}, {Large}, {Large}},
    };
    for (const auto& each : cases) {
        Whereabouts props;
        props.board = each.board;
        props.stored = each.stored;
        Ids found;
        for (auto& target : CollectFindTargets(Row(each.wanted).SourceIntList(), props))
            found.push_back(target.propId);
        EXPECT_EQ(found, each.found) << each.what;
    }
}
}  // namespace
