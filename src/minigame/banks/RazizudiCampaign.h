// Joins the campaign's table and its bank: from a level's number to its board and its given cat.
#pragma once

#include "minigame/rules/RazizudiPuzzleLevel.h"

struct RazizudiCampaignLevel {
    int CampaignLevel = 0;
    RazizudiPuzzleLevel Puzzle;
    int PrefillCellIndex = -1;  // -1: none
};

namespace RazizudiCampaign {
inline constexpr int MaxCampaignLevel = 500;  // assumed while the table is not loaded

// Throws when the bank is not ready, or the level has no row or no sound board.
RazizudiCampaignLevel ResolveLevel(int campaignLevel);
// Levels 1 to 6 give away the topmost cat of a region of several cells, 7 to 10 the topmost one
// that is alone in its region; later ones none.
int ComputePrefillCellIndex(int campaignLevel, const RazizudiPuzzleLevel& puzzle);
int ResolvePrefillCellIndex(int campaignLevel, const RazizudiPuzzleLevel& puzzle, int prefillMode);

int GetSize(int campaignLevel);             // 0 while the bank is not ready
int GetUnlockAnimLevel(int campaignLevel);  // the largest int for a level without a row
int GetMaxConfiguredLevel();
}  // namespace RazizudiCampaign
