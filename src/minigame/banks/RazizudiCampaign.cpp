/*
 * Looks up a campaign level's row in the table and its board in the bank, and picks the cat that
 * is given at the start. ResolveLevel needs both sources and throws without them, while the
 * smaller queries fall back to a default value. The bank must have finished loading before a level
 * is resolved.
 */
#include "minigame/banks/RazizudiCampaign.h"

#include <limits>

#include "engine/base/Format.h"
#include "framework/core/FrameworkError.h"
#include "minigame/banks/DTRazizudiLevel.h"
#include "minigame/banks/RazizudiCampaignBank.h"
#include "tables/DataTableComponent.h"

namespace {
constexpr int LastLevelWithHelpfulCat = 6, LastLevelWithCat = 10;

const RazizudiLevelConfig* FindRow(int campaignLevel) {
    const auto* table = TableOf<DTRazizudiLevel>();
    return table ? table->GetLevelConfig(campaignLevel) : nullptr;
}
}  // namespace

RazizudiCampaignLevel RazizudiCampaign::ResolveLevel(int campaignLevel) {
    RazizudiCampaignBank& bank = RazizudiCampaignBank::Instance();
    // This may only start the load and does not wait for it, so RequireReady throws when the bank
    // is still on its way.
    bank.EnsureLoaded();
    bank.RequireReady();
    const RazizudiLevelConfig* row = FindRow(campaignLevel);
    if (!row)
        throw FrameworkError(
            Format("Razizudi campaign level {0} is not configured.", campaignLevel));
    RazizudiPuzzleLevel puzzle = bank.GetCampaignLevel(campaignLevel);
    const int prefill = ResolvePrefillCellIndex(campaignLevel, puzzle, row->prefillMode);
    return {campaignLevel, std::move(puzzle), prefill};
}

int RazizudiCampaign::ComputePrefillCellIndex(int campaignLevel,
                                              const RazizudiPuzzleLevel& puzzle) {
    if (campaignLevel < 1 || campaignLevel > LastLevelWithCat || puzzle.Solution.empty()) return -1;
    const bool wantsLoneCat = campaignLevel > LastLevelWithHelpfulCat;
    for (const int cat : puzzle.Solution) {
        // Level 3 skips cats that are alone in their region, and level 8 skips the others. The
        // solution runs from the top row down, so the first match is the topmost.
        const bool isAlone = puzzle.CountCellsOfRegion(puzzle.RegionOf(cat)) == 1;
        if (isAlone == wantsLoneCat) return cat;
    }
    // No cat is of the wanted kind, so the topmost one is given instead.
    return puzzle.Solution.front();
}

int RazizudiCampaign::ResolvePrefillCellIndex(int campaignLevel, const RazizudiPuzzleLevel& puzzle,
                                              int prefillMode) {
    // Zero and positive modes both follow the rule by level number; only a negative one turns the
    // cat off.
    return prefillMode < 0 ? -1 : ComputePrefillCellIndex(campaignLevel, puzzle);
}

int RazizudiCampaign::GetSize(int campaignLevel) {
    RazizudiCampaignBank& bank = RazizudiCampaignBank::Instance();
    bank.EnsureLoaded();
    return bank.IsReady() ? bank.GetCampaignLevelSize(campaignLevel) : 0;
}

int RazizudiCampaign::GetUnlockAnimLevel(int campaignLevel) {
    const RazizudiLevelConfig* row = FindRow(campaignLevel);
    // Without a row the level asks for a player level that is out of reach, so it stays closed and
    // does not open by accident.
    return row ? row->unlockAnimLevel : std::numeric_limits<int>::max();
}

int RazizudiCampaign::GetMaxConfiguredLevel() {
    const auto* table = TableOf<DTRazizudiLevel>();
    return table ? table->GetMaxCampaignLevel() : MaxCampaignLevel;
}
