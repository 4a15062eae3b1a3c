/*
 * Reads a plan of wanted puzzle levels, searches for boards that fit it, and writes them into two
 * banks. CompilePuzzles parses the plan at once and hands the costly part to the compiler as a
 * job. In that job, WriteBanks lets MakeStretch draw boards for all lines of the plan in parallel,
 * then gathers the results in the order of the plan. The seeds come from the plan, so the same
 * plan leads to the same levels.
 */
#include "PuzzleStep.h"

#include <algorithm>
#include <numeric>
#include <sstream>

#include "../Compiler.h"
#include "BankCode.h"
#include "HintCode.h"
#include "PuzzleCode.h"
#include "PuzzleMaker.h"

namespace content {

namespace {

using Entry = RazizudiLevelEntryDto;
constexpr int SmallestSize = 4, LargestSize = 12, HardestRank = 5, MostLevels = 1000;
constexpr int DrawsPerLevel = 300;  // before a line of the plan counts as impossible

// One line of the plan: some levels of one size.
struct Stretch {
    Place place;
    // `loneCats` is the largest number of one-cell regions that a board may have.
    int count = 0, size = 0, easiest = 0, hardest = 0, loneCats = 0, seed = 0;

    // The bound on `count` also keeps the draws of a line within its own range of seeds in
    // MakeStretch.
    bool IsSound() const {
        return count >= 1 && count <= MostLevels && size >= SmallestSize && size <= LargestSize &&
               easiest >= 1 && easiest <= hardest && hardest <= HardestRank;
    }
};

std::vector<Stretch> ReadPlan(const std::string& text, const std::string& file, Report& report) {
    std::vector<Stretch> plan;
    std::istringstream lines(text);
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        // Everything after a "#" is a remark. A line with nothing else is skipped but still
        // counted, so that errors name the right line.
        std::istringstream words(line.substr(0, line.find('#')));
        if ((words >> std::ws).eof()) continue;
        Stretch stretch{{file, number, {}}};
        words >> stretch.count >> stretch.size >> stretch.easiest >> stretch.hardest >>
            stretch.loneCats >> stretch.seed;
        // A missing or unreadable number leaves the stream failed, and the line is refused as a
        // whole.
        if (words && stretch.IsSound()) {
            plan.push_back(stretch);
        } else {
            report.Error(stretch.place,
                         "expected levels, size (4 to 12), easiest and hardest rank (1 to 5), "
                         "lone cats and seed");
        }
    }
    return plan;
}

// The number of cells of each region.
std::vector<int> RegionSizes(const Entry& entry) {
    std::vector<int> sizes(entry.size);
    for (const int region : entry.regionMap) ++sizes[region];
    return sizes;
}

// A board that is mostly one colour is dull to look at.
bool IsColourful(const Entry& entry) {
    constexpr double LargestShare = 0.45;
    // On a board of 4 the limit is 7.2 of 16 cells, so a region of 7 passes and one of 8 does not.
    return std::ranges::max(RegionSizes(entry)) <= LargestShare * entry.regionMap.size();
}

// The easiest first.
std::vector<Entry> MakeStretch(const Stretch& stretch, Report& report) {
    std::vector<Entry> levels;
    for (int draw = 0; std::ssize(levels) < stretch.count; ++draw) {
        // A line for 10 levels may use 3000 draws. When they are spent, the levels found so far
        // are still returned.
        if (draw == stretch.count * DrawsPerLevel) {
            report.Error(stretch.place, "too few such boards were found; widen the ranks");
            break;
        }
        // Each plan seed has a range of 300000 board seeds: seed 2 starts at 600000, and its last
        // possible draw is 899999. Lines with different seeds thus draw different boards, until
        // the product wraps around; it is unsigned so that wrapping is well defined.
        const unsigned seed =
            static_cast<unsigned>(stretch.seed) * MostLevels * DrawsPerLevel + draw;
        const auto entry = MakePuzzle(stretch.size, static_cast<int>(seed));
        if (!entry || entry->tier < stretch.easiest || entry->tier > stretch.hardest) continue;
        // A region of a single cell gives its cat away at once, so the plan limits how many there
        // may be.
        if (std::ranges::count(RegionSizes(*entry), 1) > stretch.loneCats) continue;
        if (!IsColourful(*entry)) continue;
        levels.push_back(*entry);
    }
    // Boards equal in tier and steps keep the order in which they were drawn, so the result does
    // not depend on the library's sort.
    std::stable_sort(levels.begin(), levels.end(), [](const Entry& a, const Entry& b) {
        return std::pair(a.tier, a.steps) < std::pair(b.tier, b.steps);
    });
    return levels;
}

// The steps of RazizudiTutorialGuide are written for exactly this board.
RazizudiSpLevelEntryDto GuideLevel() {
    // The solution lists the column of the cat in each row: column 2 of the first row lies in
    // region 2, then column 0 in region 0, column 3 in region 1 and column 1 in region 3.
    RazizudiSpLevelEntryDto guide;
    guide.id = 1;
    guide.pattern = RazizudiSpLevelEntryDto::GuidePattern;
    guide.size = 4;
    guide.tier = 1;
    // clang-format off
    guide.regionMap = {0, 2, 2, 2,
                       0, 2, 2, 2,
                       0, 0, 3, 1,
                       0, 3, 3, 1};
    // clang-format on
    guide.solution = {2, 0, 3, 1};
    return guide;
}

// There is one bank for each pair of size and tier, opened when its first level arrives, so the
// banks follow the order of the plan.
void AddToTier(std::vector<RazizudiTierBankDto>& tiers, const Entry& entry) {
    for (RazizudiTierBankDto& tier : tiers)
        if (tier.size == entry.size && tier.rank == entry.tier) return tier.levels.push_back(entry);
    tiers.push_back({entry.size, entry.tier, {entry}});
}

// The older bank holds the first level of each stretch.
void WriteBanks(const std::vector<Stretch>& plan, Output& output, Report& report) {
    // The list has its full size before the work starts, so each task writes only to its own
    // place. Gathering happens afterwards, and the order in which tasks finish does not show in
    // the banks.
    std::vector<std::vector<Entry>> stretches(plan.size());
    InParallel(plan.size(), [&](std::size_t i) { stretches[i] = MakeStretch(plan[i], report); });

    RazizudiCampaignBankDto campaign{1, {GuideLevel()}, {}, {}};
    RazizudiLevelBankDto older{1, 0, {}};
    for (const std::vector<Entry>& levels : stretches) {
        // The levels are sorted, so this is the easiest one. A line for which nothing was found
        // has no first level to take.
        if (!levels.empty()) older.levels.push_back(levels.front());
        for (const Entry& entry : levels) {
            campaign.campaignLevels.push_back({entry, {}});
            AddToTier(campaign.tierBanks, entry);
        }
    }
    older.levelCount = static_cast<int>(older.levels.size());
    output.Write(std::string(campaign.AssetName) + ".bytes",
                 RazizudiCampaignBankCodec::Pack(campaign));
    output.Write(std::string(older.AssetName) + ".bytes", RazizudiLevelBankCodec::Pack(older));
}

}  // namespace

void CompilePuzzles(Compiler& compiler) {
    const std::filesystem::path file = compiler.Source() / "puzzles.txt";
    if (!std::filesystem::exists(file)) return;
    Report& report = compiler.Errors();
    // The plan is read outside the job, so its errors are reported whether or not the job has to
    // run.
    const std::string text = ReadWhole(file);
    const std::vector<Stretch> plan = ReadPlan(text, compiler.NameOf(file), report);
    // The fingerprint covers the plan and the three code values, so a change to any of them alters
    // it. The job refers to `plan` and `report` by reference and must be done before this function
    // returns.
    compiler.Run(
        {{"puzzles", Fingerprint().Add(text).Add(PUZZLE_CODE).Add(HINT_CODE).Add(BANK_CODE),
          [&](Output& output) { WriteBanks(plan, output, report); }}});
}

}  // namespace content
