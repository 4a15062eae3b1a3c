/*
 * Answers lookups in the crayon tables and turns the text cells of an info row into numbers and
 * items. Thresholds are parsed on first use and kept in the row, while schedules and rows are
 * found through indexes. Choosing an info row goes through the player's tier and the experiment
 * manager.
 */
#include "events/crayon/DTCrayonActivity.h"

#include "framework/core/Log.h"
#include "framework/util/Split.h"
#include "framework/util/WholeNumber.h"
#include "services/experiments/ABTestManager.h"
#include "tables/DataTableComponent.h"
#include "tables/items/LazyItems.h"
#include "tables/tiers/DTPlayerActivityTier.h"

namespace {
// Zero, a negative number or unreadable text becomes Unreachable, so a bad entry cannot give its
// stage away for nothing.
int ReadThreshold(std::string_view text) {
    const int threshold = ReadWholeNumberOr(text, 0);
    return threshold >= 1 ? threshold : CrayonActivityInfo::Unreachable;
}
}  // namespace

int CrayonActivityInfo::GetStageThreshold(int stageIndex) const {
    if (stageIndex < 0 || stageIndex >= StageThresholdCount) return Unreachable;
    // A failed parse is kept as well, so its error is logged once for a row and not at each call.
    if (!thresholds) thresholds = ParseThresholds();
    return (*thresholds)[stageIndex];
}

CrayonActivityInfo::Thresholds CrayonActivityInfo::ParseThresholds() const {
    Thresholds parsed;
    // Stays in force when the count is wrong: with nine entries all ten stages are Unreachable,
    // whereas one bad entry among ten spoils only its own stage.
    parsed.fill(Unreachable);
    const std::vector<std::string_view> parts = SplitAll(stageThresholdsString, '|');
    if (stageThresholdsString.empty()) {
        Log::Error("CrayonActivityInfo infoID={0} stageThresholdsString empty", infoID);
    } else if (parts.size() != parsed.size()) {
        Log::Error("CrayonActivityInfo infoID={0} expected {1} thresholds, got {2}", infoID,
                   StageThresholdCount, parts.size());
    } else {
        std::ranges::transform(parts, parsed.begin(), ReadThreshold);
    }
    return parsed;
}

std::vector<MergeItemData> CrayonActivityInfo::Rewards() const {
    return ItemsOf(rewardString);
}

const CrayonActivityInfo* DTCrayonActivity::GetCrayonActivityInfo(int infoID) const {
    return infos.Find(crayonActivityInfos, infoID,
                      [](const CrayonActivityInfo& row) { return row.infoID; });
}

int DTCrayonActivity::GetInfoID(int group, int rewardConfigIndex) const {
    const PlayerActivityTier* tier = TableOf<DTPlayerActivityTier>()->GetTier();
    if (!tier) return -1;
    return ABTestManager::ResolvePlayerActivityTierDictionaryEntry(
        tier->CrayonActivityInfoDictionary(), group, rewardConfigIndex);
}
