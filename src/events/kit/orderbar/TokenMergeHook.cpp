/*
 * Turns a merge's score into tokens, credits them, reports the score, and only then lets the unit
 * show the flight, so the payment does not depend on a unit being there.
 */
#include "events/kit/orderbar/TokenMergeHook.h"

#include "merge/props/PropsManager.h"
#include "plugins/popups/PopupStep.h"
#include "rewards/RewardManager.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTGeneralMergeScore.h"

void TokenMergeHook::OnPropMerged(const MergedProp& merged) {
    // Held until the function returns, early returns included.
    const StepLease step = PopupStep::Begin(row.type);
    if (!PropsManager::Instance || !PropsManager::Instance->isMainBoardPropsManager) return;
    const int score = TableOf<DTGeneralMergeScore>()->GetMergeScore(*merged.propData);
    if (score == 0) return;

    const MergeItemData tokens = row.tokens(score);
    RewardManager::Instance().AddRewardsWithoutAnim({tokens}, "Prop Merge");
    row.onCredited(score);
    if (row.unit && merged.place) row.unit->OnGetRewardFromMainBoard(tokens, *merged.place);
}
