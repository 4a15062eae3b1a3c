// Every level that the content compiler has made, checked by means that the maker does not use.
#include <gtest/gtest.h>

#include <set>

#include "minigame/hints/RazizudiHintEngine.h"
#include "minigame/rules/RazizudiGame.h"
#include "tests/minigame/Boards.h"

namespace {
using Entry = RazizudiLevelEntryDto;

// Every call unpacks the bank anew and returns a copy of its own.
RazizudiCampaignBankDto Campaign() {
    return *RazizudiCampaignBankCodec::Unpack(ShippedBank("RazizudiCampaignBank"));
}

// Each board of both banks, once.
std::vector<Entry> AllLevels() {
    const RazizudiCampaignBankDto bank = Campaign();
    const auto older = RazizudiLevelBankCodec::Unpack(ShippedBank("RazizudiLevelBank"));
    std::vector<Entry> all;
    // The region map alone tells boards apart, so one that several lists share is kept from the
    // first list that has it.
    std::set<std::vector<std::uint8_t>> seen;
    const auto add = [&](const auto& entries) {
        for (const Entry& entry : entries)
            if (seen.insert(entry.regionMap).second) all.push_back(entry);
    };
    add(bank.spLevels);
    add(bank.campaignLevels);
    for (const auto& tier : bank.tierBanks) add(tier.levels);
    add(older->levels);
    return all;
}

// Gives the region with the fewest free cells its cat, in every possible way.
void Solve(const Entry& board, const std::vector<int>& freeCells, std::set<int> cats,
           std::vector<std::set<int>>& solutions) {
    const int n = board.size;
    // Every cat uses up one region, so as many cats as rows make a full solution.
    if (std::ssize(cats) == n) return solutions.push_back(cats);
    std::map<int, std::vector<int>> byRegion;
    // Regions that have their cat own no free cell any more, so they are not in this map, and
    // neither are regions that have run out of room.
    for (const int cell : freeCells) byRegion[board.regionMap[cell]].push_back(cell);
    // Some region has no cell left for its cat: with n = 4, one cat placed and two regions still
    // open, 2 + 1 < 4. Past this line the map is not empty, so the minimum below exists.
    if (std::ssize(byRegion) + std::ssize(cats) < n) return;
    const auto tightest = std::min_element(byRegion.begin(), byRegion.end(), [](auto& a, auto& b) {
        return a.second.size() < b.second.size();
    });
    // All branches share one region and differ in its cell, so no solution is found twice. The
    // test counts on that when it expects a list of one.
    for (const int cat : tightest->second) {
        std::vector<int> left;
        for (const int cell : freeCells) {
            const int down = std::abs(cell / n - cat / n), across = std::abs(cell % n - cat % n);
            // The sum shuts out the corner neighbours: one down and one across make 2, while one
            // down and two across make 3 and are allowed.
            if (down > 0 && across > 0 && down + across > 2 &&
                board.regionMap[cell] != tightest->first)
                left.push_back(cell);
        }
        cats.insert(cat);
        Solve(board, left, cats, solutions);
        cats.erase(cat);
    }
}

void Flood(std::vector<int>& regions, int n, int row, int col, int region) {
    // The bounds come first, as the index would otherwise leave the board.
    if (row < 0 || row >= n || col < 0 || col >= n || regions[row * n + col] != region) return;
    // Must precede the calls below, or neighbouring cells would call each other without end.
    regions[row * n + col] = -1;
    for (const int step : {-1, 1}) {
        Flood(regions, n, row + step, col, region);
        Flood(regions, n, row, col + step, region);
    }
}

TEST(PuzzleShippedLevels, EachHasConnectedRegionsAndExactlyItsStoredSolution) {
    for (const Entry& board : AllLevels()) {
        SCOPED_TRACE(board.seed);
        const int n = board.size;
        std::set<int> stored;
        std::vector<int> regions(board.regionMap.begin(), board.regionMap.end());
        for (int row = 0; row < n; ++row) {
            const int cat = row * n + board.solution[row];
            stored.insert(cat);
            Flood(regions, n, row, cat % n, board.regionMap[cat]);
        }
        // Only the cells reached from a cat are -1. A second, separate part of a region keeps its
        // number, and so does a region that holds no cat.
        EXPECT_EQ(regions, std::vector(n * n, -1));

        std::vector<int> cells;
        for (int cell = 0; cell < n * n; ++cell) cells.push_back(cell);
        std::vector<std::set<int>> solutions;
        Solve(board, cells, {}, solutions);
        // Fails on a second solution as well as on a wrong one.
        EXPECT_EQ(solutions, std::vector<std::set<int>>{stored});
    }
}

TEST(PuzzleShippedLevels, FollowingTheHintsWinsEachWithAllHearts) {
    for (const Entry& board : AllLevels()) {
        SCOPED_TRACE(board.seed);
        RazizudiGame game;
        game.LoadCampaignLevel(1, board.Build(""), -1);
        while (!game.IsOver()) {
            // A copy, because the marks have to be worked out from the board that the hint saw,
            // not from the one with the new cat on it.
            const RazizudiCells before = game.GetCells();
            const auto hint = RazizudiHintEngine::FindBestHint(game.GetLevel(), before);
            ASSERT_FALSE(hint.WrongMark) << "an earlier hint marked a cat's cell";
            // A cat on the wrong cell would cost a heart, which the check after the loop would
            // show.
            if (hint.PlacesCat()) game.TryPlaceCat(hint.CellIndex);
            game.TryMarkIndices(
                RazizudiHintEngine::CollectMarkIndices(game.GetLevel(), before, hint));
            // A hint that changes nothing would come again for ever, so the test stops here.
            ASSERT_NE(game.GetCells(), before);
        }
        EXPECT_EQ(game.GetHearts(), RazizudiGame::MaxHearts);
    }
}

TEST(PuzzleShippedLevels, NoColourCoversHalfABoard) {
    for (const Entry& board : AllLevels()) {
        for (int region = 0; region < board.size; ++region) {
            // Exactly half is already too much: on 16 cells a region may have 7, since 2 * 8 is
            // not below 16.
            EXPECT_LT(2 * std::ranges::count(board.regionMap, region), board.size * board.size)
                << "in the board with the seed " << board.seed;
        }
    }
}

TEST(PuzzleShippedLevels, CampaignRisesInSizeAndDifficulty) {
    const auto levels = Campaign().campaignLevels;
    ASSERT_GE(levels.size(), 200u);
    // This holds when no campaign board repeats and all the other lists together add just one
    // board.
    EXPECT_EQ(AllLevels().size(), levels.size() + 1) << "a board comes twice";
    EXPECT_TRUE(std::is_sorted(levels.begin(), levels.end(),
                               [](auto& a, auto& b) { return a.size < b.size; }));
    // Sums the tiers per quarter, so a single easier level may follow a harder one. With 200
    // levels, index 49 falls into quarter 0 and index 50 into quarter 1.
    std::vector<int> ranksByQuarter(4);
    for (std::size_t i = 0; i < levels.size(); ++i)
        ranksByQuarter[i * 4 / levels.size()] += levels[i].tier;
    EXPECT_TRUE(std::is_sorted(ranksByQuarter.begin(), ranksByQuarter.end()))
        << testing::PrintToString(ranksByQuarter);
}
}  // namespace
